using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Configs;

/// <summary>Reads scripts as the game will. Every word must be known, and every object, location, quest and level that they name must exist.</summary>
public sealed class ScriptCheck(Workshop workshop)
{
    private static readonly string[] Folders = ["objects/", "location/", "quest_lines/", "quests/", "match3/levels/"];

    /// <summary>What these name without a path is a tag of objects, or one of the words below.</summary>
    private static readonly HashSet<string> ObjectWords = new(["Use", "Have", "Change", "Create", "Kill", "Move", "Select", "Show", "Talk"], StringComparer.OrdinalIgnoreCase);
    private static readonly string[] SpecialNames = ["avatar", "something", "nothing"];

    private readonly HashSet<string> _records =
    [
        .. workshop.Files("configs", "*.json").Select(file => workshop.NameOf(file, "configs")),
        .. workshop.Files("objects", "*.json").Select(file => "objects/" + workshop.NameOf(file, "objects")),
        .. workshop.Files("places", "*.place").Select(file => "location/" + workshop.NameOf(file, "places")),
    ];

    private readonly HashSet<string> _tags =
        [.. workshop.Files("objects", "*.json").SelectMany(file => JToken.Parse(File.ReadAllText(file))["tags"]?.Values<string>() ?? []).OfType<string>()];

    public IEnumerable<ContentError> Run(Assembly game)
    {
        var cases = game.GetType("Scripts.Scripting.MirelsScriptCase", throwOnError: true)!.MakeArrayType();
        return workshop.Files("configs/scripts", "*.json").SelectMany(file => FindFaults(file, cases));
    }

    private IEnumerable<ContentError> FindFaults(string file, Type cases)
    {
        var json = JToken.Parse(File.ReadAllText(file));
        try
        {
            json.ToObject(cases, JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error }));
        }
        catch (JsonException error)
        {
            int line = (error as JsonSerializationException)?.LineNumber ?? (error as JsonReaderException)?.LineNumber ?? 0;
            return [new ContentError(file, line, error.Message)];
        }
        return from text in ((JContainer)json).Descendants().OfType<JValue>()
               where text.Type == JTokenType.String && !IsKnown(text, (string)text!)
               select new ContentError(file, ((IJsonLineInfo)text).LineNumber, $"There is no \"{text}\".");
    }

    private bool IsKnown(JValue text, string name)
    {
        if (Folders.Any(name.StartsWith))
            return Has(_records, name);
        bool isObject = text.Parent is JProperty { Parent.Parent: JProperty word } own
            && own.Name.Equals("Name", StringComparison.OrdinalIgnoreCase) && ObjectWords.Contains(word.Name);
        return !isObject || name.Contains('/') || name.StartsWith('_') || name == name.ToUpperInvariant() || SpecialNames.Contains(name) || Has(_tags, name);
    }

    private static bool Has(HashSet<string> names, string name) =>
        name.EndsWith('*') ? names.Any(known => known.StartsWith(name[..^1], StringComparison.Ordinal)) : names.Contains(name);
}
