/*
 * Holds the parameters of script steps that talk to the player, open windows, play audio or give
 * rewards. Running any of these instructions as it stands throws, so a subclass must override
 * ExecInstruction and, where the step lasts, clear AutoNotify and complete it later.
 * DialogInstruction brings the other half of that: OnChoice stores the answer in the Context and
 * ends the run. Those that implement IAssetsConsumer can name the pictures and sounds they need
 * without being run.
 */
using System.Text;
using Newtonsoft.Json.Linq;

namespace GameCore.Scripting.Instructions;

// What tells the story needs windows and sounds: the game derives its own forms of these and carries them out.

/// <summary>Someone in the location says something.</summary>
public class TalkInstruction : AbstractLocationOperation, IInstruction
{
    [JsonProperty]
    public ValueStringObject? Text { get; private set; }

    [JsonProperty]
    public ValueStringObject? Effect { get; private set; }

    /// <summary>The script does not wait.</summary>
    [JsonProperty]
    public bool? Async { get; private set; }

    /// <summary>In seconds; from 100 on it was written in milliseconds.</summary>
    [JsonProperty(PROPERTY_Value)]
    public float? Time
    {
        get;
        // Values from 100 up count as milliseconds: 1500 becomes 1.5 and 100 becomes 0.1, while 99
        // stays 99 seconds. A null fails the comparison and stays null.
        private set => field = value >= 100 ? value / 1000 : value;
    }

    public override void ExecInstruction() => throw new NotImplementedException();

    /// <summary>
    /// Time is printed after its conversion, so a script value of 1500 shows as 1.5.
    /// </summary>
    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Text), Text, flags)
        .AppendProperty(nameof(Effect), Effect, flags)
        .AppendProperty(nameof(Async), Async, flags)
        .AppendProperty(PROPERTY_Value, Time, flags)
        .ToString();
}

/// <summary>Asks the player something.</summary>
public class DialogInstruction : Operation, IInstruction
{
    [JsonProperty]
    public string? Title { get; private set; }

    [JsonProperty]
    public ValueStringObject? Text { get; private set; }

    [JsonProperty]
    public List<AnswerToken>? Answers { get; private set; }

    /// <summary>How it is shown.</summary>
    [JsonProperty]
    public JObject? Metadata { get; private set; }

    /// <summary>
    /// An override has to clear AutoNotify while it waits for the player; otherwise the run
    /// succeeds before OnChoice is called.
    /// </summary>
    public override void ExecInstruction() => throw new NotImplementedException();

    /// <summary>The rest of the case can ask for the answer.</summary>
    public virtual void OnChoice(string? answerKey)
    {
        // A second choice, or one that comes after the run has ended, changes nothing.
        if (!Executing)
            return;
        // Set before NotifySuccess, because what follows in the case may start within that call
        // and read the answer.
        Context.Answer = answerKey;
        NotifySuccess();
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Title), Title, flags)
        .AppendProperty(nameof(Text), Text, flags)
        .AppendProperty(nameof(Answers), Answers, flags)
        .AppendProperty(nameof(Metadata), Metadata, flags)
        .ToString();
}

public sealed class AnswerToken : TokenBase
{
    [JsonProperty]
    public string? Key { get; private set; }

    [JsonProperty]
    public string? Text { get; private set; }

    [JsonProperty]
    public Dictionary<string, int>? Resources { get; private set; }

    /// <summary>Of the button.</summary>
    [JsonProperty]
    public string? Color { get; private set; }

    /// <summary>
    /// Trim drops the space that is left over when Key or Text is missing.
    /// </summary>
    protected override string ToStringWithoutParenthesis(EToString flags) => $"{Key} {Text}".Trim();
}

/// <summary>One line of a talk between persons, shown large. A title names its person before the first dot.</summary>
public class TalkWindowInstruction : DialogInstruction, IAssetsConsumer
{
    /// <summary>
    /// Compared with the whole title. It has a dot itself, so GetIconTitle would take
    /// "dialog_effect" for a person if IsEffect were not asked first.
    /// </summary>
    public const string COMIX_EFFECT_TITLE = "dialog_effect.title";

    [JsonProperty]
    public string? SecondTitle { get; private set; }

    /// <summary>It is the second person who speaks.</summary>
    [JsonProperty]
    public bool? IsSecondActive { get; private set; }

    /// <summary>An effect over the talk, and not a line.</summary>
    public bool IsEffect => Title == COMIX_EFFECT_TITLE;

    /// <summary>
    /// "guard.angry" gives "guard". Without a dot IndexOf gives -1, and that or a null title gives
    /// null; a leading dot gives an empty string.
    /// </summary>
    public static string? GetIconTitle(string? title) => title?.IndexOf('.') is { } dot and >= 0 ? title[..dot] : null;

    /// <summary>
    /// The body runs only while the result is enumerated, so an exception from GetPersonIconPath
    /// shows up there and not at the call.
    /// </summary>
    public IEnumerable<AssetInfo> GetUsedAssets()
    {
        if (!IsEffect)
        {
            // Both titles may name the same person; then two equal AssetInfo values come out, and
            // a caller that wants each once has to drop the double.
            foreach (string? title in new[] { Title, SecondTitle })
            {
                if (GetIconTitle(title) is { } person)
                    yield return new AssetInfo(GetPersonIconPath(person), AssetType.Icon);
            }
        }
        // These come for an effect too, which has no person icons.
        foreach (var asset in GetImplUsedAssets())
            yield return asset;
    }

    /// <summary>
    /// Needs an override as soon as a title with a dot is used, since GetUsedAssets calls it for
    /// each such title.
    /// </summary>
    protected virtual string GetPersonIconPath(string person) => throw new NotImplementedException();

    protected virtual IEnumerable<AssetInfo> GetImplUsedAssets() => [];

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(SecondTitle), SecondTitle, flags)
        .AppendProperty(nameof(IsSecondActive), IsSecondActive, flags)
        .ToString();
}

public class MessageInstruction : Operation, IInstruction
{
    [JsonProperty]
    public string? Text { get; private set; }

    [JsonProperty]
    public string? Title { get; private set; }

    public override void ExecInstruction() => throw new NotImplementedException();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Text), Text, flags)
        .AppendProperty(nameof(Title), Title, flags)
        .ToString();
}

public class ComixInstruction : Operation, IInstruction
{
    [JsonProperty]
    public string? Text { get; private set; }

    public override void ExecInstruction() => throw new NotImplementedException();

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty(nameof(Text), Text, flags).ToString();
}

public class WindowInstruction : Operation, IInstruction
{
    [JsonProperty]
    public string? WindowType { get; private set; }

    [JsonProperty]
    public List<string>? WindowParameters { get; private set; }

    public override void ExecInstruction() => throw new NotImplementedException();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(WindowType), WindowType, flags)
        .AppendProperty(nameof(WindowParameters), WindowParameters, flags)
        .ToString();
}

/// <summary>Plays a sound.</summary>
public class SfxInstruction : Operation, IInstruction, IAssetsConsumer
{
    /// <summary>
    /// The text "sfx_" is taken out wherever it stands, not just at the start: "sfx_door" gives
    /// "door", and so does "door".
    /// </summary>
    public string? GetSoundName() => Name?.GetValue()?.Replace("sfx_", "");

    public IEnumerable<AssetInfo> GetUsedAssets() => GetSoundName() is { } sound ? [new AssetInfo(sound, AssetType.Sound)] : [];

    public override void ExecInstruction() => throw new NotImplementedException();
}

public class SwitchMusicInstruction : Operation, IInstruction, IAssetsConsumer
{
    /// <summary>
    /// A Name with this value needs no asset, so GetUsedAssets gives an empty list for it, as for a
    /// missing or empty Name.
    /// </summary>
    public const string NoMusicName = "no_music";

    public IEnumerable<AssetInfo> GetUsedAssets() =>
        Name?.GetValue() is { Length: > 0 } music and not NoMusicName ? [new AssetInfo(music, AssetType.Music)] : [];

    public override void ExecInstruction() => throw new NotImplementedException();
}

/// <summary>Rewards the player.</summary>
public class DropInstruction : Operation, IInstruction
{
    /// <summary>
    /// Not nullable, so a script that leaves it out gives 0.
    /// </summary>
    [JsonProperty]
    public int Limit { get; private set; }

    /// <summary>What there is to win.</summary>
    [JsonProperty]
    public JObject? Metadata { get; private set; }

    public override void ExecInstruction() => throw new NotImplementedException();

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty(nameof(Limit), Limit, flags).ToString();
}
