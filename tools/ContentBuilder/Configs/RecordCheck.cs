using System.Reflection;
using System.Text.RegularExpressions;
using ContentBuilder.Plans;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace ContentBuilder.Configs;

/// <summary>
/// Reads records as the game will, and is stricter: every key must be known, the pictures, recipes and records that are
/// named must exist, also the state of an object, somebody must send the events that conditions wait for, and somebody must
/// wait for those that are sent.
/// </summary>
public sealed class RecordCheck(IReadOnlyList<ConfigRecord> records, PictureSizes? pictures) : DefaultContractResolver
{
    private const string Objects = "configs/objects/";
    private const string Recipes = "configs/rules/balance/";

    /// <summary>What begins so is a record's path wherever it stands. Scripts have a check of their own.</summary>
    private static readonly string[] Folders = ["objects/", "quests/", "quest_lines/", "craft_items/", "cutscenes/", "match3/levels/"];

    private static readonly Regex Quotation = new("'([^']+)'");

    private readonly HashSet<string> _names = [.. records.Select(record => record.Name)];

    /// <summary>The events that content names: what it sends by itself may have any name.</summary>
    private readonly Lazy<ILookup<bool, (string Name, int Line, string File)>> _events = new(() =>
    (
        from record in records
        let json = record.Read() as JContainer
        where json is not null
        from member in json.Descendants().OfType<JProperty>()
        where member is { Name: "event", Value.Type: JTokenType.String }
        select (IsSent: member.Parent?.Parent?.Parent is JProperty { Name: "dispatch" }, Event: ((string)member.Value!, ((IJsonLineInfo)member.Value).LineNumber, record.File))
    ).ToLookup(static found => found.IsSent, static found => found.Event));

    /// <summary>Records without a class pass.</summary>
    public IEnumerable<ContentError> Run(Assembly game)
    {
        var byName = records.ToDictionary(static record => record.Name);
        ContentError[] errors =
        [
            .. RecordClasses.Find(game, _names).SelectMany(known => Read(byName[known.Record], known.Class)),
            .. CheckVisuals(game), .. CheckSentEvents(game), .. CheckRepairs(), .. CheckQuestCounts(byName),
        ];
        // Some classes tell of the same names.
        return errors.Concat(CheckPaths(byName).Concat(CheckConditions(byName)).ExceptBy(errors.Select(Place), Place));

        static (string, int) Place(ContentError error) => (error.File, error.Line);
    }

    /// <summary>Every thing can go for good, with a puff or without.</summary>
    internal static bool HasState(JToken? states, string name) => states?[name] is not null || name is "destroy" or "destroy_cloud";

    /// <summary>An object's path may have one of its states behind a '|'.</summary>
    private static IEnumerable<ContentError> CheckPaths(Dictionary<string, ConfigRecord> byName) =>
        from record in byName.Values
        where !record.Name.StartsWith("configs/scripts/", StringComparison.Ordinal)
        from token in (record.Read() as JContainer)?.Descendants() ?? []
        let text = token switch
        {
            { Type: JTokenType.String } => (string)token!,
            JProperty { Parent.Parent: JProperty { Name: "recipe" } } part => part.Name,
            // Prices and chances, these with a number behind the name.
            JProperty part when part.Name.StartsWith("craft_items/", StringComparison.Ordinal) => part.Name.Split(' ')[0],
            _ => "",
        }
        where Folders.Any(folder => text.StartsWith(folder, StringComparison.Ordinal))
        let path = text.Split('|')
        let named = byName.GetValueOrDefault("configs/" + path[0])
        where named is null || (named.Name.StartsWith(Objects, StringComparison.Ordinal) && path.Length > 1 && !HasState(named.Read()["state"], path[1]))
        select new ContentError(record.File, ((IJsonLineInfo)token).LineNumber, $"There is no \"{text}\".");

    /// <summary>Some conditions stand elsewhere, and are only named: one that nobody has never holds.</summary>
    private static IEnumerable<ContentError> CheckConditions(Dictionary<string, ConfigRecord> byName)
    {
        var conditions = byName.GetValueOrDefault("configs/rules/templates")?.Read()["events"];
        var periods = byName.GetValueOrDefault("configs/rules/time_periods")?.Read()["periods"];
        return from record in byName.Values
               from condition in (record.Read() as JContainer)?.Descendants().OfType<JObject>() ?? []
               let isPeriod = (string?)(condition["event"] as JValue) == "TimePeriod"
               let name = condition[isPeriod ? "item" : "template"] as JValue
               where name is not null && (isPeriod ? periods : conditions)?[(string)name!] is null
               select new ContentError(record.File, ((IJsonLineInfo)name).LineNumber, $"There is no {(isPeriod ? "period" : "condition")} \"{name}\".");
    }

    /// <summary>How things look is told by one class for each "type"; that of a class is its constant, and several are parted by '|'.</summary>
    private IEnumerable<ContentError> CheckVisuals(Assembly game)
    {
        var classes = game.GetTypes()
            .SelectMany(type => ((type.GetField("VISUAL_TYPE")?.GetRawConstantValue() as string)?.Split('|') ?? []).Select(kind => (Type: type, Kind: kind)))
            .ToDictionary(known => known.Kind, known => known.Type);
        foreach (var record in records.Where(record => record.Name.StartsWith("visuals/", StringComparison.Ordinal)))
        {
            var kind = (string?)record.Read()["type"] ?? "STATIC";
            foreach (var error in classes.TryGetValue(kind, out var type) ? Read(record, type) : [])
                yield return error;
        }
    }

    private IEnumerable<ContentError> CheckSentEvents(Assembly game)
    {
        var findMistake = FindsMistakes(game);
        return from sent in _events.Value[true]
               let mistake = findMistake(sent.Name)
               where mistake is not null && !_events.Value[false].Any(awaited => awaited.Name == sent.Name)
               select new ContentError(sent.File, sent.Line, mistake);
    }

    private IEnumerable<ContentError> CheckRepairs()
    {
        HashSet<string> recipes = [.. records.Where(static record => record.Name.StartsWith(Recipes, StringComparison.Ordinal)).SelectMany(static record => record.Read().SelectTokens("recipes.*"))
            .OfType<JObject>().SelectMany(static variant => variant.Properties()).Select(static recipe => recipe.Name)];
        return from record in records
               where record.Name.StartsWith(Objects, StringComparison.Ordinal)
               from state in (record.Read()["state"] as JObject)?.Properties() ?? []
               where (string?)state.Value.SelectToken("script.type") == "RepairWindow"
               let name = record.Name["configs/".Length..]
               where !recipes.Contains($"{name}|{state.Name}") && !(state.Name == "start" && recipes.Contains(name))
               select new ContentError(record.File, ((IJsonLineInfo)state).LineNumber, $"No balance has a recipe \"{name}|{state.Name}\".");
    }

    /// <summary>The bar of a story and the light over its place go by the number that its record tells; without one there is no bar.</summary>
    private static IEnumerable<ContentError> CheckQuestCounts(Dictionary<string, ConfigRecord> byName)
    {
        foreach (var story in byName.Values.Where(static record => record.Name.StartsWith("configs/quest_lines/", StringComparison.Ordinal)))
        {
            if (story.Read()["quests_count"] is not JValue { Value: long and > 0 and var told } count)
                continue;
            var quests = new HashSet<string>();
            Follow(story, quests);
            if (quests.Count != told)
                yield return new ContentError(story.File, ((IJsonLineInfo)count).LineNumber, $"It has {quests.Count} quests, not {told}.");
        }

        void Follow(ConfigRecord? record, HashSet<string> quests)
        {
            foreach (var quest in (record?.Read()["born"] as JArray)?.Values<string>() ?? [])
            {
                if (quests.Add(quest!))
                    Follow(byName.GetValueOrDefault($"configs/{quest}"), quests);
            }
        }
    }

    private static Func<string, string?> FindsMistakes(Assembly game) =>
        game.GetType("Events.ChangeEventContext", throwOnError: true)!.GetMethod("TryFindMistake")!.CreateDelegate<Func<string, string?>>();

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = VectorForm.Check(base.CreateProperty(member, memberSerialization));
        CheckNames(property, member.CustomAttributes);
        if (member is { Name: "Event", DeclaringType.FullName: "Events.TokenActivationEvent" })
        {
            var findMistake = FindsMistakes(member.DeclaringType.Assembly);
            property.Converter = new EventConverter(name => findMistake(name) is { } mistake && !_events.Value[true].Any(sent => sent.Name == name) ? mistake : null);
        }
        return CheckPicture(property);
    }

    protected override JsonProperty CreatePropertyFromConstructorParameter(JsonProperty? matchingMemberProperty, ParameterInfo parameterInfo)
    {
        var property = base.CreatePropertyFromConstructorParameter(matchingMemberProperty, parameterInfo);
        CheckNames(property, parameterInfo.CustomAttributes);
        return CheckPicture(property);
    }

    private void CheckNames(JsonProperty property, IEnumerable<CustomAttributeData> attributes)
    {
        if (attributes.FirstOrDefault(attribute => attribute.AttributeType.Name == "NamesRecordsAttribute") is { } names)
            property.Converter = new NamesConverter((string)names.ConstructorArguments[0].Value!, path => _names.Contains($"configs/{path}"));
    }

    private JsonProperty CheckPicture(JsonProperty property)
    {
        if (pictures is null || property.PropertyName is not { } name || !(name.EndsWith("icon", StringComparison.Ordinal) || name == "image") || property.Converter is PictureConverter)
            return property;
        if (property.PropertyType == typeof(string))
            property.Converter = new PictureConverter(property.Converter, static name => (string)name, pictures);
        else if (property.PropertyType?.GetMethod("GetPath", []) is { } getPath)
            property.Converter = new PictureConverter(property.Converter, picture => (string)getPath.Invoke(picture, null)!, pictures);
        return property;
    }

    private IEnumerable<ContentError> Read(ConfigRecord record, Type type)
    {
        using var reader = record.Open();
        try
        {
            var value = JsonSerializer.Create(new() { ContractResolver = this, MissingMemberHandling = MissingMemberHandling.Error }).Deserialize(reader, type);
            return value is IChecked known ? [.. known.FindFaults().Select(fault => new ContentError(record.File, LineOf(fault, record.File), fault))] : [];
        }
        catch (Exception error)
        {
            // The record's own code can throw anything.
            var line = error is JsonSerializationException { LineNumber: > 0 } placed ? placed.LineNumber : ((IJsonLineInfo)reader).LineNumber;
            return [new ContentError(record.File, line, $"{type.Name}: {error.Message}")];
        }
    }

    /// <summary>Where the file has what the fault quotes; the last quotation says most.</summary>
    private static int LineOf(string fault, string file)
    {
        var lines = File.ReadAllLines(file);
        return Quotation.Matches(fault).Reverse().Select(quoted => Array.FindIndex(lines, line => line.Contains($"\"{quoted.Groups[1].Value}\"")) + 1).FirstOrDefault(line => line > 0);
    }

    private sealed class EventConverter(Func<string, string?> findMistake) : JsonConverter<string>
    {
        public override string? ReadJson(JsonReader reader, Type objectType, string? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            reader.Value is string name && findMistake(name) is { } mistake
                ? throw new JsonSerializationException(mistake, reader.Path, ((IJsonLineInfo)reader).LineNumber, 0, null)
                : (string?)reader.Value;

        public override void WriteJson(JsonWriter writer, string? value, JsonSerializer serializer) => throw new NotSupportedException();
    }

    private sealed class PictureConverter(JsonConverter? usual, Func<object, string> getPath, PictureSizes pictures) : JsonConverter
    {
        public override bool CanConvert(Type objectType) => true;

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            var (path, line) = (reader.Path, ((IJsonLineInfo)reader).LineNumber);
            var picture = usual is null ? serializer.Deserialize(reader, objectType) : usual.ReadJson(reader, objectType, existingValue, serializer);
            return picture is null || getPath(picture) is var name && (name.EndsWith("/none", StringComparison.Ordinal) || pictures.Has(name))
                ? picture
                : throw new JsonSerializationException($"There is no picture \"{name}\".", path, line, 0, null);
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
    }

    private sealed class NamesConverter(string folder, Func<string, bool> exists) : JsonConverter
    {
        public override bool CanConvert(Type objectType) => true;

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            var json = JToken.Load(reader);
            foreach (var text in (json is JContainer all ? all.Descendants() : [json]).Where(token => token.Type == JTokenType.String))
            {
                var path = folder + ((string)text!).Split('|')[0];
                if (!exists(path))
                    throw new JsonSerializationException($"There is no record \"{path}\".", text.Path, ((IJsonLineInfo)text).LineNumber, 0, null);
            }
            return serializer.Deserialize(json.CreateReader(), objectType);
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
