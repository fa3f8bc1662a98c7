using System.Text;
using Newtonsoft.Json;

namespace Kernova.Utils;

/// <summary>Records as JSON text. A failure is logged and gives null.</summary>
public static class JsonCoder
{
    private static readonly JsonSerializerSettings SaveWriteSettings = new() { NullValueHandling = NullValueHandling.Ignore };
    private static readonly JsonSerializerSettings SaveReadSettings = new() { DateParseHandling = DateParseHandling.None };

    public static string? Encode(object? token, bool isIndented)
    {
        try
        {
            return Write(token, isIndented);
        }
        catch (Exception e)
        {
            Log.Exception(e, "GameJson: Can't encode Object");
            return null;
        }
    }

    public static T? Decode<T>(string? content)
    {
        try
        {
            return Read<T>(content);
        }
        catch (Exception e)
        {
            Log.Exception(e, "GameJson: Can't decode content");
            return default;
        }
    }

    /// <summary>Compact JSON with line breaks and indents, for people to read.</summary>
    public static string PrettifyJson(string json)
    {
        var text = new StringBuilder(json.Length * 2);
        int depth = 0;
        bool inText = false;
        for (int i = 0; i < json.Length; i++)
        {
            char c = json[i];
            if (c == '"')
            {
                int before = i;
                while (before > 0 && json[before - 1] == '\\')
                    before--;
                inText ^= (i - before) % 2 == 0;
            }
            if (!inText && c is '}' or ']')
                Break(--depth);
            text.Append(c);
            if (inText)
                continue;
            if (c is '{' or '[')
                Break(++depth);
            else if (c == ',')
                Break(depth);
            else if (c == ':')
                text.Append(' ');
        }
        return text.ToString();

        void Break(int indents) => text.AppendLine().Append(' ', indents * 4);
    }

    internal static string Write(object? token, bool isIndented) =>
        JsonConvert.SerializeObject(token, isIndented ? Formatting.Indented : Formatting.None, SaveWriteSettings);

    public static T? Read<T>(string? content) => string.IsNullOrWhiteSpace(content)
        ? throw new JsonReaderException("There is no text to read.")
        : JsonConvert.DeserializeObject<T>(content, SaveReadSettings);
}
