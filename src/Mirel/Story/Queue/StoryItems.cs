using GameCore.Scripting.Instructions;

namespace Mirel.Story;

/// <summary>Something that the story tells. It waits in the <see cref="UIQueue"/> until the player has seen those before it.</summary>
public abstract class AbstractUIInstructionData(bool isSkipable)
{
    public bool Skipable { get; } = isSkipable;

    public string AnalyticsId => GetAnalyticsId();

    public abstract string GetAnalyticsId();

    public override string ToString() => $"{GetType().Name} {AnalyticsId}";
}

/// <summary>One line of a talk between two persons.</summary>
/// <param name="persons">The left one and the right one. Either can be missing.</param>
/// <param name="activePersonId">Who speaks: 0 or 1.</param>
/// <param name="slide">A picture shown between them; <paramref name="icon"/> is a small one in its place.</param>
/// <param name="answers">What the player can say to it, if anything.</param>
public sealed class CutsceneDialogData(
    string messageKey,
    int activePersonId,
    IReadOnlyList<PersonData?> persons,
    string? slide = null,
    string? icon = null,
    string? background = null,
    IReadOnlyList<AnswerData>? answers = null) : AbstractUIInstructionData(isSkipable: true)
{
    public string MessageKey { get; } = messageKey;

    public int ActivePersonId { get; } = activePersonId;

    public IReadOnlyList<PersonData?> Persons { get; } = persons;

    public string? Slide { get; } = slide;

    public string? Icon { get; } = icon;

    public string? Background { get; } = background;

    public IReadOnlyList<AnswerData> Answers { get; } = answers ?? [];

    public override string GetAnalyticsId() => MessageKey;
}

/// <summary>Something that happens in a talk without a word: "remove_mask NAME" takes a mask off the right person.</summary>
public sealed class CutsceneDialogEffectData(string effectName, PersonData? rightPerson, string? background) : AbstractUIInstructionData(isSkipable: true)
{
    public string EffectName { get; } = effectName;

    public PersonData? RightPerson { get; } = rightPerson;

    public string? Background { get; } = background;

    public override string GetAnalyticsId() => "Dialog effect with " + RightPerson?.NameKey;
}

/// <summary>What somebody in the location says.</summary>
/// <param name="icon">Who speaks, or where, for those that have no <paramref name="source"/>.</param>
public sealed class CutsceneBubbleData(string messageKey, TokenCutsceneIcon? icon, LocationObject? source) : AbstractUIInstructionData(isSkipable: true)
{
    public string MessageKey { get; } = messageKey;

    public TokenCutsceneIcon? Icon { get; } = icon;

    public LocationObject? Source { get; } = source;

    public override string GetAnalyticsId() => MessageKey;
}

/// <summary>The title of a chapter over the whole screen.</summary>
/// <param name="speed">2 is twice as fast.</param>
public sealed class ComixChapterData(string messageKey, float speed = 1) : AbstractUIInstructionData(isSkipable: true)
{
    public string MessageKey { get; } = messageKey;

    public float Speed { get; } = speed;

    public override string GetAnalyticsId() => MessageKey;
}

/// <param name="NameKey">Who it is: "ilvie", or "ilvie_glad" for another expression. Its first part is the key of the name, too.</param>
public sealed record PersonData(string NameKey, TokenCutsceneIcon? Icon)
{
    /// <summary>A title names its person before the first dot: "ilvie.title".</summary>
    public static PersonData? FromTitle(string? title)
    {
        if (!title.IsFilled())
            return null;
        string person = TalkWindowInstruction.GetIconTitle(title) ?? title;
        return new PersonData(person, new TokenCutsceneIcon(person, CutsceneDialogDataQueue.DEFAULT_SWF));
    }
}

/// <param name="Key">What the script gets to know.</param>
/// <param name="Color">"red", "green" or "yellow"; all else looks like an ordinary answer.</param>
public sealed record AnswerData(string Key, string Text, string? Color = null);
