using System.Globalization;

namespace Kernova.Configs;

/// <summary>Whole seconds, written as 90, "2d", "1 h", "15m" or "08:30".</summary>
public class TimespanToSecondsConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(int) || objectType == typeof(string);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        Parse((Convert.ToString(reader.Value, CultureInfo.InvariantCulture) ?? "").Replace(" ", ""));

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => writer.WriteValue(value);

    private static int Parse(string text)
    {
        if (text.Contains(':') && TimeOnly.TryParseExact(text, "HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out var time))
            return time.Hour * 3600 + time.Minute * 60;
        if (TryParse(text, out int seconds))
            return seconds;
        int unit = text.LastOrDefault() switch
        {
            'd' => 86400,
            'h' => 3600,
            'm' => 60,
            's' => 1,
            _ => 0,
        };
        return unit > 0 && TryParse(text[..^1], out int count)
            ? checked(count * unit)
            : throw new FormatException($"Unknown timespan format: '{text}'");
    }

    private static bool TryParse(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
}
