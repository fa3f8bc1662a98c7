/*
 * Runs scripts without a game by putting into words what they would show and which conditions
 * held. The `TellingOperation` node takes its instructions through properties that hide those of
 * its base, so a script loaded from JSON is filled with the telling kinds. Asking a condition
 * gathers answers in a static list shared by nested nodes, and the outermost question turns them
 * into one sentence. Instructions speak through `Told.Current`, and dialogs with answers wait in
 * `Told.Questions` until someone takes them out and chooses.
 */
using System.Text.RegularExpressions;
using GameCore.Scripting;
using GameCore.Scripting.Instructions;
using Kernova.Utils;
using Newtonsoft.Json;

namespace Common;

/// <summary>Script nodes that tell in words what a game would show, and why their cases run or don't.</summary>
public sealed partial class TellingOperation : OperationsAgregator<TellingOperation>
{
    /// <summary>
    /// Static so that nested nodes add to one list; `TakeAnswers` must empty it before the next
    /// question.
    /// </summary>
    private static readonly List<(string Text, bool Holds)> Answers = [];
    /// <summary>
    /// True while a whole case is asked, which keeps the nested nodes from telling their own
    /// answers.
    /// </summary>
    private static bool _isCaseAsked;

    /// <summary>
    /// The last reason for waiting that was told, kept to notice when it changes.
    /// </summary>
    private string? _told;

    /// <summary>Set for the condition of a whole case: how its answers are introduced.</summary>
    public string? CaseName { get; set; }

    [JsonProperty]
    public new TellingTalk Talk { set => Set(value); }

    [JsonProperty]
    public new TellingDialog Dialog { set => Set(value); }

    [JsonProperty]
    public new TellingTalkWindow TalkWindow { set => Set(value); }

    [JsonProperty]
    public new TellingMessage Message { set => Set(value); }

    [JsonProperty]
    public new TellingComix Comix { set => Set(value); }

    [JsonProperty]
    public TellingWindow Window { set => Set(value); }

    [JsonProperty]
    public new TellingShow Show { set => Set(value); }

    [JsonProperty]
    public new TellingDrop Drop { set => Set(value); }

    [JsonProperty]
    public new TellingGoto Goto { set => Set(value); }

    [JsonProperty]
    public new TellingInclude Include { set => Set(value); }

    [JsonProperty]
    public new TellingSend Send { set => Set(value); }

    [JsonProperty]
    public new TellingSfx Sfx { set => Set(value); }

    [JsonProperty]
    public new TellingSwitchMusic SwitchMusic { set => Set(value); }

    /// <summary>
    /// A node with `CaseName` goes through `CheckCase`, which calls back here with the name taken
    /// away. A nested node speaks for itself only if no deeper node has answered.
    /// </summary>
    public override bool Check(CaseContext context)
    {
        if (CaseName is not null)
            return CheckCase(context);
        // Compared by count, not by emptiness, because conditions asked earlier in the same case
        // have left their answers in the list.
        int before = Answers.Count;
        bool holds = base.Check(context);
        // No new answer means that this node is a leaf and describes itself. One new answer with
        // the opposite result means that this node negated it: ("wood", true) under a node that
        // gives false becomes ("not wood", false). With several new answers they stand as they
        // are.
        if (Answers.Count == before)
            Answers.Add((Describe(), holds));
        else if (Answers.Count == before + 1 && Answers[^1].Holds != holds)
            Answers[^1] = ("not " + Answers[^1].Text, holds);
        // Outside a case nobody else would collect the answers, so they are told and cleared at
        // once.
        if (!_isCaseAsked)
            Told.Current("if " + TakeAnswers());
        return holds;
    }

    /// <summary>
    /// Cuts out everything between angle brackets, then narrows double spaces and drops the prefix
    /// of the class names: "&lt;b&gt;TellingDrop&lt;/b&gt;  wood" gives "Drop wood".
    /// </summary>
    internal static string Plain(object operation) => Marks().Replace(operation is IToStringWithFlags own
        ? own.ToString(EToString.IncludeType | EToString.IncludePropertyName | EToString.ExpandCollections)
        : operation.ToString()!, "").Replace("  ", " ").Replace("Telling", "");

    private string Describe()
    {
        // Only a single condition can be named; with none or several the text is "always".
        var conditions = new List<ICondition>();
        FillListWithConditionsOfType(conditions);
        return conditions.Count == 1 ? Plain(conditions[0]) : "always";
    }

    /// <summary>Cases are asked again and again: they tell only once why they wait.</summary>
    private bool CheckCase(CaseContext context)
    {
        (string name, CaseName, _isCaseAsked) = (CaseName!, null, true);
        // `CaseName` is null by now, otherwise this call would come back here without end.
        bool holds = Check(context);
        (CaseName, _isCaseAsked) = (name, false);
        string text = $"{name} {(holds ? "runs" : "waits")}: {TakeAnswers()}";
        // A run is told each time, a wait only when its text differs from the last one.
        if (holds || text != _told)
            Told.Current(text);
        // A run leaves the remembered reason alone, so the same wait after it stays silent.
        _told = holds ? _told : text;
        return holds;
    }

    private static string TakeAnswers()
    {
        string text = string.Join(", ", Answers.Select(static answer => $"{answer.Text} {(answer.Holds ? "yes" : "no")}"));
        Answers.Clear();
        return text;
    }

    [GeneratedRegex("<.*?>")]
    private static partial Regex Marks();
}

public sealed class TellingCase : ScriptCase<TellingOperation>;

public static class Told
{
    public static Action<string> Current { get; set; } = Console.WriteLine;

    /// <summary>Questions that wait for the player, the oldest first.</summary>
    public static Queue<DialogInstruction> Questions { get; } = [];

    /// <summary>
    /// Only words come out: the instructions that call this do not call their base
    /// `ExecInstruction`.
    /// </summary>
    public static void Tell(Operation instruction) => Current(TellingOperation.Plain(instruction));

    /// <summary>Without answers to choose from, a dialog goes on by itself.</summary>
    public static void Ask(DialogInstruction dialog)
    {
        Tell(dialog);
        if (dialog.Answers is { Count: > 0 })
            Questions.Enqueue(dialog);
        else
            dialog.OnChoice(null);
    }
}

public sealed class TellingTalk : TalkInstruction
{
    public override void ExecInstruction() => Told.Current($"{GetFilteredObjects().FirstOrDefault()?.Name ?? "nobody"} says \"{Text}\"");
}

public sealed class TellingDialog : DialogInstruction
{
    /// <summary>
    /// `Ask` may only queue the question, so the dialog is not over when `ExecInstruction` returns.
    /// </summary>
    public TellingDialog() => AutoNotify = false;

    public override void ExecInstruction() => Told.Ask(this);
}

public sealed class TellingTalkWindow : TalkWindowInstruction
{
    public TellingTalkWindow() => AutoNotify = false;

    public override void ExecInstruction() => Told.Ask(this);
}

public sealed class TellingMessage : MessageInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingComix : ComixInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingWindow : WindowInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingShow : ShowInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingDrop : DropInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingGoto : GotoInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingInclude : IncludeInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingSend : SendInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingSfx : SfxInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}

public sealed class TellingSwitchMusic : SwitchMusicInstruction
{
    public override void ExecInstruction() => Told.Tell(this);
}
