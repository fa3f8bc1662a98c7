using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace ContentBuilder.Configs;

/// <summary>Reads scripts as the game will. Every word must be known, and every object, state, location, quest, level and thing to own that they name must exist.</summary>
public sealed class ScriptCheck(IReadOnlyList<ConfigRecord> records)
{
    private const string Scripts = "configs/scripts/";
    private const string Objects = "configs/objects/";

    private static readonly string[] Folders = ["objects/", "location/", "quest_lines/", "quests/", "match3/levels/", "resources/", "craft_items/"];

    /// <summary>What these name without a path is a tag of objects, or one of the words below.</summary>
    private static readonly HashSet<string> ObjectWords = new(["Use", "Have", "Change", "Create", "Kill", "Move", "Select", "Show", "Talk"], StringComparer.OrdinalIgnoreCase);
    private static readonly string[] SpecialNames = ["avatar", "something", "nothing"];

    private readonly Places _places = new();

    private readonly HashSet<string> _records = [.. records.Select(record => record.Name)];

    private readonly HashSet<string> _tags =
        [.. records.Where(record => record.Name.StartsWith(Objects, StringComparison.Ordinal)).SelectMany(record => record.Read()["tags"]?.Values<string>() ?? []).OfType<string>()];

    private readonly Dictionary<string, JToken> _states =
        records.Where(record => record.Name.StartsWith(Objects, StringComparison.Ordinal)).ToDictionary(record => record.Name["configs/".Length..], record => record.Read()["state"] ?? new JObject());

    public IEnumerable<ContentError> Run(Assembly game)
    {
        var cases = game.GetType("Scripts.Scripting.MirelsScriptCase", throwOnError: true)!.MakeArrayType();
        return records.Where(record => record.Name.StartsWith(Scripts, StringComparison.Ordinal)).SelectMany(record => FindFaults(record.File, record.Read(), cases));
    }

    private IEnumerable<ContentError> FindFaults(string file, JToken json, Type cases)
    {
        try
        {
            json.ToObject(cases, JsonSerializer.Create(new() { ContractResolver = _places, MissingMemberHandling = MissingMemberHandling.Error }));
        }
        catch (Exception error)
        {
            // The classes' own code can throw anything.
            int line = (error as JsonSerializationException)?.LineNumber ?? (error as JsonReaderException)?.LineNumber ?? 0;
            return [new ContentError(file, line, error.Message)];
        }
        return from text in ((JContainer)json).Descendants().OfType<JValue>()
               where text.Type == JTokenType.String && !IsKnown(text, (string)text!)
               select new ContentError(file, ((IJsonLineInfo)text).LineNumber, $"There is no \"{text}\".");
    }

    private bool IsKnown(JValue text, string name)
    {
        if (Folders.Any(folder => name.StartsWith(folder, StringComparison.Ordinal)))
            return Has(_records, "configs/" + name);
        if (text.Parent is JProperty { Name: "ToState", Parent: { } change } && _states.TryGetValue((string?)change["Name"] ?? "", out var states))
            return RecordCheck.HasState(states, name);
        bool isObject = text.Parent is JProperty { Parent.Parent: JProperty word } own
            && own.Name.Equals("Name", StringComparison.OrdinalIgnoreCase) && ObjectWords.Contains(word.Name)
            && ((string?)word.Value["Mode"])?.EndsWith("_scene", StringComparison.Ordinal) != true;
        return !isObject || name.Contains('/') || name.StartsWith('_') || name == name.ToUpperInvariant() || SpecialNames.Contains(name) || Has(_tags, name);
    }

    private static bool Has(HashSet<string> names, string name) =>
        name.EndsWith('*') ? names.Any(known => known.StartsWith(name[..^1], StringComparison.Ordinal)) : names.Contains(name);

    private sealed class Places : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization) =>
            VectorForm.Check(base.CreateProperty(member, memberSerialization));
    }
}
