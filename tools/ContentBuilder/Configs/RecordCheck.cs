using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace ContentBuilder.Configs;

/// <summary>
/// Reads records as the game will, and is stricter in two points: every key must be known, and the records that a
/// <c>[NamesRecords]</c> member names must exist.
/// </summary>
/// <param name="root">Paths of records start here.</param>
public sealed class RecordCheck(string root) : DefaultContractResolver
{
    /// <summary>The class of a record is the one whose constant tells its path, or its folder with '/' at the end; several are parted by '|'. Records without a class pass.</summary>
    public IEnumerable<ContentError> Run(Assembly game)
    {
        foreach (var type in game.GetTypes().Where(type => type.GetInterface("IConfig") != null))
        {
            var constant = type.GetField("CONFIG_PATH") ?? type.GetField("CONFIG_NAME");
            foreach (var file in constant?.GetRawConstantValue() is string paths ? paths.Split('|').SelectMany(FilesOf) : [])
            {
                if (Read(file, type) is { } error)
                    yield return error;
            }
        }
    }

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (member.CustomAttributes.FirstOrDefault(attribute => attribute.AttributeType.Name == "NamesRecordsAttribute") is { } names)
            property.Converter = new NamesConverter((string)names.ConstructorArguments[0].Value!, path => File.Exists(FileOf(path)));
        return property;
    }

    private string FileOf(string path) => Path.Combine(root, path + ".json");

    private string[] FilesOf(string path)
    {
        if (!path.EndsWith('/'))
            return File.Exists(FileOf(path)) ? [FileOf(path)] : [];
        var folder = Path.Combine(root, path);
        return Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories) : [];
    }

    private ContentError? Read(string file, Type type)
    {
        using var reader = new JsonTextReader(File.OpenText(file));
        try
        {
            JsonSerializer.Create(new() { ContractResolver = this, MissingMemberHandling = MissingMemberHandling.Error }).Deserialize(reader, type);
            return null;
        }
        catch (Exception error)
        {
            // The record's own code can throw anything.
            var line = error is JsonSerializationException { LineNumber: > 0 } known ? known.LineNumber : reader.LineNumber;
            return new ContentError(file, line, $"{type.Name}: {error.Message}");
        }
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
