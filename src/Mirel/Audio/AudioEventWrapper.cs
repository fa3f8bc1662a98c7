namespace Mirel.Audio;

/// <summary>Events, buses and parameters of the sound banks.</summary>
public static class AudioEventWrapper
{
    private const string Prefix = "event:/";

    /// <summary>In seconds. Many things that happen at once sound like one of them.</summary>
    private const double ShortestPause = 0.06;

    private static readonly Dictionary<string, double> _lastStarts = [];

    private static SoundEvents Events => Game.Current.Audio.Events;

    public static bool HasEvent(string eventName) => eventName.StartsWith(Prefix, StringComparison.Ordinal) && Events.Has(eventName[Prefix.Length..]);

    /// <returns>False when the name is none of an event, or the banks lack it, which is logged.</returns>
    public static bool TrySendEvent(string eventName)
    {
        if (!eventName.StartsWith(Prefix, StringComparison.Ordinal))
            return false;
        double now = Time.RealNow;
        if (_lastStarts.TryGetValue(eventName, out double last) && now - last is >= 0 and < ShortestPause && now > 0)
            return true;
        _lastStarts[eventName] = now;
        try
        {
            Events.Start(eventName[Prefix.Length..]);
            return true;
        }
        catch (NoSuchSoundEventException e)
        {
            Log.Exception(e);
            return false;
        }
    }

    /// <summary>Ends all events on a bus.</summary>
    /// <param name="fade">Let each fall silent in its own time.</param>
    public static void Stop(string busName, bool fade) => Events.Stop(busName, fade);

    public static void SetPause(string busName, bool value) => Events.BusOf(busName).IsPaused = value;

    public static bool GetPause(string busName) => Events.BusOf(busName).IsPaused;

    /// <param name="value">A part of each event's own.</param>
    public static void SetVolume(string busName, float value) => Events.BusOf(busName).Volume = value;

    public static float GetVolume(string busName) => Events.BusOf(busName).Volume;

    public static void SetParamValue(string paramName, float value) => Events.SetParameter(paramName, value);

    public static float GetParamValue(string paramName) => Events.GetParameter(paramName);
}

/// <summary>Loads banks of sound events. Each is also a bus that can be paused.</summary>
public sealed class BankLoader(string[] banks)
{
    public IReadOnlyList<string> Banks { get; } = banks;

    public void Load()
    {
        foreach (string name in Banks)
        {
            if (Assets.Get<SoundBank>("banks/" + name) is { } bank)
                Game.Current.Audio.Events.Load(bank);
            else
                Log.Error($"There is no sound bank {name}");
        }
    }
}
