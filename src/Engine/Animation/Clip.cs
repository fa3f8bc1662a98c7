namespace Engine;

/// <summary>What a clip does at its end.</summary>
public enum ClipWrap
{
    /// <summary>Stops there.</summary>
    Once,
    Loop,

    /// <summary>Runs back and forth.</summary>
    PingPong,

    /// <summary>Goes on playing its last pose, which others may change.</summary>
    Hold,
}

/// <summary>
/// Movements of named parts over time, and moments at which something is called. The parts are child objects with
/// their components, or the bones and pictures of a skeleton. See <see cref="ClipReader"/> for the text form.
/// </summary>
public sealed class Clip
{
    public required string Name { get; init; }

    /// <summary>In seconds.</summary>
    public required float Length { get; init; }

    public ClipWrap Wrap { get; init; }

    public IReadOnlyList<ClipTrack> Tracks { get; init; } = [];

    /// <summary>In order of time.</summary>
    public IReadOnlyList<ClipMoment> Moments { get; init; } = [];

    /// <summary>Where pictures and the like are looked for first.</summary>
    internal AssetPackage? Package { get; init; }

    public override string ToString() => Name;
}

/// <summary>A marked moment: a player calls the method of this name, a skeleton raises it as an event.</summary>
public sealed record ClipMoment(float Time, string Name, float? Number = null);

/// <summary>How a clip gets from the key before to a key.</summary>
internal enum KeyPath
{
    /// <summary>Smoothly through the keys around.</summary>
    Smooth,
    Eased,

    /// <summary>The earlier value stays until the key.</summary>
    Jump,
}

internal struct TrackKey
{
    public float Time;
    public Vector4 Value;
    public Vector4 Slope;
    public KeyPath Path;
    public Ease Ease;
}

/// <summary>One member of one part, over the time of the clip.</summary>
public sealed class ClipTrack
{
    private readonly TrackKey[] _keys;

    internal ClipTrack(string part, string member, TrackKey[] keys, int numbers, string[] texts, bool isRound)
    {
        (Part, Member, _keys, Numbers, Texts) = (part, member, keys, numbers, texts);
        if (numbers > 0)
            FindSlopes(isRound);
    }

    /// <summary>Empty for the playing object itself, else a path below it, a bone or a picture.</summary>
    public string Part { get; }

    public string Member { get; }

    /// <summary>How many numbers each value has; 0 when they are texts, which change at their key.</summary>
    public int Numbers { get; }

    /// <summary>The values of all keys as they were written.</summary>
    public IReadOnlyList<string> Texts { get; }

    /// <summary>A single number stands in all four places.</summary>
    public Vector4 At(float time)
    {
        var keys = _keys;
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0)
            return keys[0].Value;
        ref readonly var a = ref keys[next - 1];
        if (next == keys.Length)
            return a.Value;
        ref readonly var b = ref keys[next];
        float length = b.Time - a.Time, x = (time - a.Time) / length;
        switch (b.Path)
        {
            case KeyPath.Jump:
                return a.Value;
            case KeyPath.Eased:
                return a.Value + (b.Value - a.Value) * b.Ease.At(x);
            default:
                var weights = new Hermite(x);
                return weights.A * a.Value + weights.B * b.Value + length * (weights.SlopeA * a.Slope + weights.SlopeB * b.Slope);
        }
    }

    /// <summary>The last key at or before a time; before the first one that is the first.</summary>
    public int KeyAt(float time)
    {
        int next = 1;
        while (next < _keys.Length && _keys[next].Time <= time)
            next++;
        return next - 1;
    }

    /// <summary>Where a loop ends as it began, its slope goes on through the seam.</summary>
    private void FindSlopes(bool isRound)
    {
        int last = _keys.Length - 1;
        for (int i = 0; i <= last; i++)
        {
            bool isEnd = i == 0 || i == last;
            if (isEnd && !(isRound && last > 1 && _keys[0].Value == _keys[last].Value))
                continue;
            ref readonly var before = ref _keys[i == 0 ? last - 1 : i - 1];
            ref readonly var after = ref _keys[i == last ? 1 : i + 1];
            float timeBefore = i == 0 ? before.Time - _keys[last].Time + _keys[0].Time : before.Time;
            float timeAfter = i == last ? after.Time - _keys[0].Time + _keys[last].Time : after.Time;
            for (int n = 0; n < 4; n++)
                _keys[i].Slope[n] = Hermite.Slope(timeBefore, before.Value[n], _keys[i].Time, _keys[i].Value[n], timeAfter, after.Value[n]);
        }
    }
}
