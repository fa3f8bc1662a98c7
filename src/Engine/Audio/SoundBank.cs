using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// A table of events and the sounds they play; its name is the bus that they play on: <code>
/// { "match3/match/m3_match": { "sounds": ["match3/match-1", "match3/match-2"], "volume": 0.8 },
///   "music/board": { "parts": ["music/calm", "music/busy", "music/hurry"], "parameter": "Part", "blend": 2, "fadeOut": 1.5, "loop": true } }
/// </code>
/// Of several sounds each start takes the next one. With "climb": 1.6 it goes on to the last two, which take turns, until 1.6 seconds without a
/// start take it back to the first. "vary": 0.05 lets each start sound up to a twentieth higher or lower. Parts play together, and a parameter
/// says which one is heard. Each sound is read when it is first played.
/// </summary>
public sealed class SoundBank
{
    public required string Name { get; init; }

    internal Dictionary<string, SoundEvent> Events { get; init; } = [];

    public static SoundBank Read(string json, string name, Func<string, Sound?> findSound)
    {
        try
        {
            return new SoundBank
            {
                Name = name,
                Events = JObject.Parse(json).Properties().ToDictionary(p => p.Name, p => ReadEvent(p.Name, (JObject)p.Value, name, findSound)),
            };
        }
        catch (Exception e) when (e is JsonException or InvalidCastException or ArgumentException or NullReferenceException)
        {
            throw new FormatException($"Sound bank {name}: {e.Message}", e);
        }
    }

    /// <exception cref="FormatException">One is missing.</exception>
    public void ReadAllSounds()
    {
        foreach (var sound in Events.Values.SelectMany(static e => e.Sounds))
            _ = sound.Value;
    }

    internal static SoundBank Read(AssetFile file) =>
        Read(file.ReadText(), file.Name, path => (Sound?)Assets.Resolve(typeof(Sound), path, file.Package));

    private static SoundEvent ReadEvent(string name, JObject json, string bank, Func<string, Sound?> findSound)
    {
        var parts = json["parts"];
        Lazy<Sound>[] sounds = [.. (parts ?? json["sounds"]!).Select(path => new Lazy<Sound>(() =>
            findSound((string)path!) ?? throw new FormatException($"Sound bank {bank}: {name} has no sound {path}.")))];
        if (sounds.Length == 0)
            throw new FormatException($"Sound bank {bank}: {name} has no sounds.");
        return new SoundEvent(name, bank, sounds, parts is not null)
        {
            Volume = (float?)json["volume"] ?? 1,
            FadeOut = (float?)json["fadeOut"] ?? 0,
            Loops = (bool?)json["loop"] ?? false,
            Climb = (float?)json["climb"] ?? 0,
            Vary = (float?)json["vary"] ?? 0,
            Parameter = (string?)json["parameter"] ?? "Part",
            Blend = (float?)json["blend"] ?? 1,
        };
    }
}

/// <param name="Bus">What it plays on.</param>
/// <param name="PlaysTogether">The sounds are parts of one, of which a parameter lets one be heard.</param>
internal sealed record SoundEvent(string Name, string Bus, Lazy<Sound>[] Sounds, bool PlaysTogether)
{
    public float Volume { get; init; }

    /// <summary>Seconds that it takes to fall silent.</summary>
    public float FadeOut { get; init; }

    public bool Loops { get; init; }

    public string Parameter { get; init; } = "";

    /// <summary>Seconds from one part to another.</summary>
    public float Blend { get; init; }

    /// <summary>Seconds in which the next start continues the row of sounds; 0 for a row that goes round.</summary>
    public float Climb { get; init; }

    /// <summary>How far each start may be from the sound's own speed and pitch.</summary>
    public float Vary { get; init; }

    private int _next;
    private double _lastStart;

    public float PickSpeed() => 1 + Vary * (2 * Random.Shared.NextSingle() - 1);

    public Sound TakeNext(double now)
    {
        if (Climb > 0)
        {
            _next = now - _lastStart > Climb ? 0 : _next < Sounds.Length ? _next : Math.Max(0, Sounds.Length - 2);
            _lastStart = now;
        }
        return Sounds[_next++ % Sounds.Length].Value;
    }
}
