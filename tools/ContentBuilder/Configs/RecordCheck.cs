using System.Reflection;
using System.Text.RegularExpressions;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace ContentBuilder.Configs;

/// <summary>
/// Reads records as the game will, and is stricter in three points: every key must be known, the records that a
/// <c>[NamesRecords]</c> member names must exist, and somebody must send the events that conditions wait for.
/// </summary>
public sealed class RecordCheck(IReadOnlyList<ConfigRecord> records) : DefaultContractResolver
{
    private static readonly Regex Quotation = new("'([^']+)'");

    private readonly HashSet<string> _names = [.. records.Select(record => record.Name)];

    /// <summary>Events that content sends by itself; they may have any name.</summary>
    private readonly Lazy<HashSet<string>> _ownEvents = new(() =>
    [
        .. records.Select(static record => record.Read()).OfType<JContainer>()
            .SelectMany(static json => json.Descendants().OfType<JProperty>())
            .Where(static property => property.Name == "dispatch")
            .SelectMany(static dispatch => dispatch.Value.SelectTokens("[*].event"))
            .Select(static name => (string)name!),
    ]);

    /// <summary>Records without a class pass.</summary>
    public IEnumerable<ContentError> Run(Assembly game)
    {
        var byName = records.ToDictionary(static record => record.Name);
        foreach (var (record, type) in RecordClasses.Find(game, _names))
        {
            foreach (var error in Read(byName[record], type))
                yield return error;
        }
        foreach (var error in CheckVisuals(game))
            yield return error;
    }

    /// <summary>How things look is told by one class for each "type"; that of a class is its constant.</summary>
    private IEnumerable<ContentError> CheckVisuals(Assembly game)
    {
        var classes = game.GetTypes()
            .Select(type => (Type: type, Kind: type.GetField("VISUAL_TYPE")?.GetRawConstantValue()))
            .Where(known => known.Kind != null)
            .ToDictionary(known => known.Kind!, known => known.Type);
        foreach (var record in records.Where(record => record.Name.StartsWith("visuals/")))
        {
            var kind = (string?)record.Read()["type"] ?? "STATIC";
            foreach (var error in classes.TryGetValue(kind, out var type) ? Read(record, type) : [])
                yield return error;
        }
    }

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (member.CustomAttributes.FirstOrDefault(attribute => attribute.AttributeType.Name == "NamesRecordsAttribute") is { } names)
            property.Converter = new NamesConverter((string)names.ConstructorArguments[0].Value!, path => _names.Contains($"configs/{path}"));
        if (member is { Name: "Event", DeclaringType.FullName: "Events.TokenActivationEvent" })
        {
            var conditions = member.DeclaringType.Assembly.GetType("Events.ChangeEventContext", throwOnError: true)!;
            var findMistake = conditions.GetMethod("TryFindMistake")!.CreateDelegate<Func<string, string?>>();
            property.Converter = new EventConverter(name => findMistake(name) is { } mistake && !_ownEvents.Value.Contains(name) ? mistake : null);
        }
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
