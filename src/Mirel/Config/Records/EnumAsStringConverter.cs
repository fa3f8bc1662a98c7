using System.Globalization;

namespace Kernova.Configs;

/// <summary>An enum by the names of its members, in any letter case. Unknown names read as the member 0.</summary>
public class EnumAsStringConverter<TEnum> : JsonConverter where TEnum : struct, Enum
{
    public override bool CanConvert(Type objectType) => objectType == typeof(TEnum);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.Value is null)
            throw new JsonSerializationException($"A name of {typeof(TEnum).FullName} is missing at {reader.Path}");
        string? text = Convert.ToString(reader.Value, CultureInfo.InvariantCulture);
        if (Enum.TryParse(text, ignoreCase: true, out TEnum value))
            return value;
        EngineLog.Warning($"Non-existent value '{text}' for type {typeof(TEnum).FullName}!");
        return default(TEnum);
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => writer.WriteValue(value?.ToString());
}
