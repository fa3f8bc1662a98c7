using System.Globalization;
using MessagePack;

namespace Kernova.Configs.Packed;

/// <summary>Where each record lies in the pack files: by folder, then by name.</summary>
[MessagePackObject]
public sealed class PackedConfigsIndex(Dictionary<string, Dictionary<string, PackedConfigMetaData>>? metaData)
{
    [Key(0)]
    public Dictionary<string, Dictionary<string, PackedConfigMetaData>> MetaData { get; } = metaData ?? [];

    public static PackedConfigsIndex? Create(string text) =>
        JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, PackedConfigMetaData>>>(text) is { } map
            ? new PackedConfigsIndex(map)
            : null;

    public static PackedConfigsIndex? Create(byte[] bytes) => MessagePackSerializer.Deserialize<PackedConfigsIndex?>(bytes);

    public PackedConfigMetaData? GetMetaData(string key)
    {
        var (folder, name) = Split(key);
        return MetaData.GetValueOrDefault(folder).GetValueOrDefault(name);
    }

    /// <exception cref="ArgumentException">The key is there already.</exception>
    public void Add(string key, PackedConfigMetaData entry)
    {
        var (folder, name) = Split(key);
        if (!MetaData.TryGetValue(folder, out var entries))
            MetaData[folder] = entries = [];
        entries.Add(name, entry);
    }

    public string SerializeToJson() => JsonConvert.SerializeObject(MetaData);

    public byte[] SerializeBinary() => MessagePackSerializer.Serialize(this);

    private static (string Folder, string Name) Split(string key)
    {
        int slash = key.LastIndexOf('/');
        return (slash < 0 ? "" : key[..slash], key[(slash + 1)..]);
    }
}

/// <summary>The place of one record: <paramref name="length"/> bytes from <paramref name="offset"/> on in a pack file.</summary>
[MessagePackObject, JsonConverter(typeof(PackedConfigMetaDataSerializer))]
public sealed class PackedConfigMetaData(int offset, int length, int packId)
{
    public const char DELIMETER = '_';

    [Key(0)]
    public int Offset { get; } = offset;

    [Key(1)]
    public int Length { get; } = length;

    [Key(2)]
    public int PackId { get; } = packId;

    /// <summary>"1532_740_0".</summary>
    public string SerializeCompact() => string.Create(CultureInfo.InvariantCulture, $"{Offset}{DELIMETER}{Length}{DELIMETER}{PackId}");

    /// <exception cref="FormatException">The text is no entry.</exception>
    public static PackedConfigMetaData DeserializeCompact(string text) =>
        text.Split(DELIMETER) is [var offset, var length, var packId, ..]
            ? new(Parse(offset), Parse(length), Parse(packId))
            : throw new FormatException($"'{text}' is no place in a pack.");

    private static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
}

public sealed class PackedConfigMetaDataSerializer : JsonConverter
{
    public override bool CanConvert(Type objectType) => typeof(PackedConfigMetaData).IsAssignableFrom(objectType);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        PackedConfigMetaData.DeserializeCompact(reader.Value as string ?? "");

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(((PackedConfigMetaData)value!).SerializeCompact());
}
