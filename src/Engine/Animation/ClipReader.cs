/*
 * Turns the JSON of a clip into a Clip with its tracks and moments. The overloads lead from text
 * or an asset file through parsing to ReadChecked, and turn parse errors and the usual errors of a
 * wrong shape into FormatExceptions. ReadChecked settles the length before it reads the tracks,
 * because a track of a looping clip is round only if its last key lies at that length. Each key is
 * kept both as text and as numbers, since only the binding to a member decides which of them is
 * used.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads clips: <code>
/// { "length": 1.2, "wrap": "loop",
///   "tracks": {
///     "": { "position": [[0, [0, -500]], [0.4, [0, 0], "OutBack"]] },
///     "Panel/Title": { "alpha": [[0, 0], [0.3, 1]], "Text.color": [[0, "#ffffff"], [1, "#ffcc00"]] } },
///   "moments": [[0.4, "TextReady"], [1.2, "Shown", 2]] }
/// </code>
/// A key is a time, a value and the way that leads to it: an <see cref="Ease"/>, "Jump", or nothing for a smooth line through all keys.
/// </summary>
public static class ClipReader
{
    public static Clip Read(string json, string name) => Read(json, name, null);

    internal static Clip Read(AssetFile file) => Read(file.ReadText(), file.Name, file.Package);

    private static Clip Read(string json, string name, AssetPackage? package)
    {
        try
        {
            return Read(JObject.Parse(json), name, package);
        }
        catch (JsonException e)
        {
            throw new FormatException($"Clip {name}: {e.Message}", e);
        }
    }

    internal static Clip Read(JObject json, string name, AssetPackage? package)
    {
        try
        {
            // A wrong shape shows itself as one of the exceptions caught below: a track that is no
            // array fails its cast, and a key without a value is an index out of range. A
            // FormatException passes through unchanged.
            return ReadChecked(json, name, package);
        }
        catch (Exception e) when (e is not FormatException and (ArgumentException or InvalidCastException or OverflowException or NullReferenceException))
        {
            throw new FormatException($"Clip {name}: {e.Message}", e);
        }
    }

    private static Clip ReadChecked(JObject json, string name, AssetPackage? package)
    {
        foreach (var (key, _) in json)
        {
            // Unknown names are refused, so that a misspelt one isn't silently passed over.
            if (key is not ("length" or "wrap" or "frameRate" or "tracks" or "moments"))
                throw new FormatException($"Clip {name}: there is no \"{key}\" in a clip.");
        }
        var wrap = json["wrap"] is { } wrapName ? ParseEnum<ClipWrap>(wrapName, $"Clip {name}") : ClipWrap.Once;
        // Sorted because a clip promises its moments in order of time; those at the same time keep
        // the order in which they were written. Without a third entry the number is null.
        var moments = (json["moments"] ?? new JArray())
            .Select(m => new ClipMoment((float)m[0]!, (string)m[1]!, m.Count() > 2 ? (float)m[2]! : null))
            .OrderBy(m => m.Time)
            .ToArray();
        var lines = (json["tracks"] as JObject ?? [])
            .Properties()
            .SelectMany(part => ((JObject)part.Value).Properties(), (part, member) => (Part: part.Name, Member: member.Name, Keys: (JArray)member.Value))
            .ToArray();
        // Without a length the clip lasts until its latest key or moment: keys up to 1 and a
        // moment at 1.2 give 1.2. With neither it is 0.
        float length = (float?)json["length"]
            ?? lines.SelectMany(l => l.Keys).Select(k => (float)k[0]!).Concat(moments.Select(m => m.Time)).DefaultIfEmpty().Max();
        return new Clip
        {
            Name = name,
            Package = package,
            Length = length,
            Wrap = wrap,
            Moments = moments,
            Tracks = [.. lines.Select(l => ReadTrack(l.Part, l.Member, l.Keys, wrap == ClipWrap.Loop ? length : 0, $"Clip {name}"))],
        };
    }

    private static ClipTrack ReadTrack(string part, string member, JArray lines, float round, string place)
    {
        if (lines.Count == 0)
            throw new FormatException($"{place}: {part} {member} has no keys.");
        var keys = new TrackKey[lines.Count];
        var texts = new string[lines.Count];
        // The smallest count among the keys holds for the whole track: [1, 2, 3] and [1, 2] give
        // 2, and one plain text gives 0, which makes the track change in steps.
        int numbers = 4;
        for (int i = 0; i < keys.Length; i++)
        {
            var line = lines[i];
            var value = line[1]!;
            keys[i].Time = (float)line[0]!;
            // Equal times are refused too, since the slopes are found by dividing by the time
            // between neighbouring keys.
            if (i > 0 && keys[i].Time <= keys[i - 1].Time)
                throw new FormatException($"{place}: the keys of {part} {member} are not in order of time.");
            // A list becomes its entries parted by spaces, [0, -500] being "0 -500".
            texts[i] = value is JArray list ? string.Join(' ', list.Select(ToText)) : ToText(value);
            numbers = Math.Min(numbers, ToNumbers(value, out keys[i].Value));
            // With only a time and a value the path stays Smooth, the default of the enum.
            if (line.Count() < 3)
                continue;
            // "Jump" must be written exactly so, while the name of an Ease may be in any case.
            keys[i].Path = (string?)line[2] == nameof(KeyPath.Jump) ? KeyPath.Jump : KeyPath.Eased;
            if (keys[i].Path == KeyPath.Eased)
                keys[i].Ease = ParseEnum<Ease>(line[2]!, place);
        }
        // Round means that the keys span the whole loop, from 0 to its length. For other wraps the
        // length passed in is 0, which only a lone key at 0 can meet, and that has no slopes to
        // join.
        return new ClipTrack(part, member, keys, numbers, texts, keys[0].Time == 0 && keys[^1].Time == round);
    }

    private static int ToNumbers(JToken value, out Vector4 numbers)
    {
        numbers = default;
        switch (value.Type)
        {
            case JTokenType.Integer or JTokenType.Float:
                // Fills all four places, so that a writer for any one axis can take X.
                numbers = new Vector4((float)value);
                return 1;
            case JTokenType.Array:
                int count = value.Count();
                // A fifth entry is out of the vector's range, and the exception ends up as a
                // FormatException.
                for (int i = 0; i < count; i++)
                    numbers[i] = (float)value[i]!;
                return count;
            // Only a text that starts with # is tried as a colour; other strings count as text.
            case JTokenType.String when ((string)value!).StartsWith('#') && Color.TryParse((string)value!, out var color):
                numbers = color.ToVector();
                return 4;
            default:
                return 0;
        }
    }

    /// <summary>
    /// A JSON null becomes an empty text, which the binding reads as null for all types but string.
    /// </summary>
    private static string ToText(JToken value) => ((JValue)value).ToString(CultureInfo.InvariantCulture);

    internal static T ParseEnum<T>(JToken value, string place) where T : struct, Enum =>
        Enum.TryParse((string?)value, ignoreCase: true, out T parsed)
            ? parsed
            : throw new FormatException($"{place}: \"{value}\" is none of {string.Join(", ", Enum.GetNames<T>())}.");
}
