using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Configs;

/// <summary>A record of the game with the source file that it comes from.</summary>
/// <param name="Name">Where the pack has it, such as "configs/rules/bank".</param>
/// <param name="Made">What the build made of the source; null when the file is the record.</param>
public sealed record ConfigRecord(string Name, string File, JToken? Made = null)
{
    private static readonly JsonLoadSettings Strict = new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error };

    /// <summary>Reads a source file whole, so that mistakes in its form are found before anything else.</summary>
    public static JToken Parse(string file)
    {
        try
        {
            using var reader = new JsonTextReader(System.IO.File.OpenText(file));
            var json = JToken.ReadFrom(reader, Strict);
            return reader.Read() ? throw new ContentError(file, reader.LineNumber, "There is more after the end of the record.") : json;
        }
        catch (JsonReaderException error)
        {
            throw new ContentError(file, error.LineNumber, error.Message);
        }
    }

    public JToken Read() => Made ?? Parse(File);

    public byte[] ToBytes()
    {
        if (Made is not null)
            return System.Text.Encoding.UTF8.GetBytes(Made.ToString(Formatting.None));
        var bytes = System.IO.File.ReadAllBytes(File);
        return bytes.AsSpan().StartsWith("\uFEFF"u8) ? bytes[3..] : bytes;
    }

    /// <summary>Knows the lines of the source.</summary>
    public JsonReader Open() => Made?.CreateReader() ?? new JsonTextReader(System.IO.File.OpenText(File));
}
