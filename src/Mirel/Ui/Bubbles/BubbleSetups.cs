using Kernova.UI.Setup;

namespace UI.Setup.Bubbles;

/// <summary>A bubble over something of the world. Bubbles stand beside the windows.</summary>
public abstract class Bubble : AbstractSetup
{
    /// <summary>Within the object that it hangs on.</summary>
    public Vector3 Position { get; protected init; }

    public string LabelKey { get; protected init; } = "";

    /// <summary>In the language of this moment.</summary>
    public string Label => LabelKey.Length == 0 ? "" : Localization.String(LabelKey);
}

/// <summary>Somebody says something.</summary>
public sealed class TalkBubble : Bubble
{
    public required ISpeaker TalkingObject { get; init; }

    /// <summary>In seconds.</summary>
    public float Duration { get; private init; }

    public static TalkBubble Create(ISpeaker speaker, string? messageKey, float duration) => new()
    {
        TalkingObject = speaker,
        Position = speaker.GetBubblePosition(),
        LabelKey = messageKey ?? "",
        Duration = duration,
    };
}

/// <summary>How long something still takes.</summary>
public sealed class TimerBubble : Bubble
{
    /// <summary>In Unix seconds.</summary>
    public int EndTime { get; private init; }

    public static TimerBubble Create(int endTime, Vector3 position = default) => new() { EndTime = endTime, Position = position };
}

/// <summary>Something can be had or done here.</summary>
public sealed class TipBubble : Bubble
{
    public ITokenImage? Icon { get; private init; }

    public int TotalStages { get; private init; }

    public int CurrentStage { get; private init; }

    /// <summary>Which of the bubble's looks.</summary>
    public string? Background { get; private init; }

    /// <param name="labelKey">Only a bubble with an icon has a word below it.</param>
    public static TipBubble Create(Vector3 position, ITokenImage? icon, string? labelKey, int totalStages, int currentStage, string? background) => new()
    {
        Position = position,
        Icon = icon,
        LabelKey = icon is null ? "" : labelKey ?? "",
        TotalStages = totalStages,
        CurrentStage = currentStage,
        Background = background,
    };
}
