/*
 * Defines the words with which scripts change variables and selections, drive quests and levels,
 * report events and change the flow. An instruction is filled from JSON and does its work in
 * ExecInstruction; those implemented here do nothing without a name. Names of the run live in the
 * case's context, numbers in VarsMap and selections in SelectedObjects, while other names go to
 * the saved map of a location. Quest words look for a questline of that name before they turn to a
 * quest or task.
 */
using System.Text;
using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace GameCore.Scripting.Instructions;

/// <summary>Gives a variable a value. Names that begin with "_" belong to the run of the case, others are saved with the location.</summary>
public sealed class SetInstruction : Operation, IInstruction
{
    public const string BACKGROUND = "background";
    public const string GAME_MODE = "game";

    [JsonProperty]
    public string? Mode { get; private set; }

    /// <summary>
    /// Used for the saved variable that is written, and also for the one that State copies from.
    /// Left out, it means the location on screen.
    /// </summary>
    [JsonProperty]
    public string? Location { get; private set; }

    /// <summary>The variable or selection to copy.</summary>
    [JsonProperty]
    public ValueStringObject? State { get; private set; }

    /// <summary>
    /// Considered only when State yields no text.
    /// </summary>
    [JsonProperty]
    public SetEvaluation? Evaluation { get; private set; }

    public override void ExecInstruction()
    {
        // Setting the background in game mode is accepted without effect; in another mode the same
        // name is an ordinary variable.
        if (NameText is not { } name || (Mode == GAME_MODE && name == BACKGROUND))
            return;
        // A saved variable takes Value alone. State and Evaluation count only for names of the
        // run, in this order: State, then Evaluation, then Value. If the location has no map, the
        // write is dropped.
        if (!SelectedObjectsLists.IsVar(name))
            LocProvider.GetVarsMapForLocaton(Location)?[name] = Value;
        else if (State?.GetValue() is { Length: > 0 } source)
            ProcessForState(name, source);
        else if (Evaluation is not null)
            Evaluation.UpdateContext(name, Context);
        else
            Context.VarsMap[name] = Value;
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Mode), Mode, flags)
        .AppendProperty(nameof(Location), Location, flags)
        .AppendProperty(nameof(State), State, flags)
        .AppendIfAny(nameof(Evaluation), Evaluation, flags)
        .ToString();

    private void ProcessForState(string name, string source)
    {
        bool isVar = SelectedObjectsLists.IsVar(source);
        // A name can stand for a selection and a number at once, so the copy goes on to the number
        // below.
        if (isVar && Context.SelectedObjects.TryGetValue(source, out var selection))
            Context.SelectedObjects[name] = selection;
        // A source that begins with "_" is read from the run, another from the location. If
        // "coins" is 7 there, the variable becomes 7; a source that is missing, or is only a
        // selection, gives 0.
        var variables = isVar ? Context.VarsMap : LocProvider.GetVarsMapForLocaton(Location);
        Context.VarsMap[name] = variables?.GetValueOrDefault(source) ?? 0;
    }
}

/// <summary>Makes one selection of two.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SetEvaluation : ToStringWithFlags
{
    /// <summary>Changes nothing.</summary>
    [JsonProperty, JsonConverter(typeof(Vector2Converter<Vector2<ValueStringObject?>, ValueStringObject?>))]
    public Vector2<ValueStringObject?>? Except { get; private set; }

    /// <summary>
    /// The names of the two selections to join, X before Y.
    /// </summary>
    [JsonProperty, JsonConverter(typeof(Vector2Converter<Vector2<ValueStringObject?>, ValueStringObject?>))]
    public Vector2<ValueStringObject?>? Concat { get; private set; }

    public void UpdateContext(string nameKey, CaseContext context)
    {
        // Both selections must exist and Except must be absent, or the target keeps what it had.
        // Both are read before the write, so "_a" may be set to "_a" joined with "_b".
        if (Except is null
            && context.SelectedObjects.GetValueOrDefault(Concat?.X?.GetValue() ?? "") is { } first
            && context.SelectedObjects.GetValueOrDefault(Concat?.Y?.GetValue() ?? "") is { } second)
        {
            context.SelectedObjects[nameKey] = first.Concat(second);
        }
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Except), Except, flags)
        .AppendProperty(nameof(Concat), Concat, flags)
        .ToString();
}

/// <summary>Counts a variable or a quest's task on by one, or gives a questline more time.</summary>
public sealed class IncInstruction : Operation, IInstruction
{
    public const string MODE_QUEST = "quest";
    public const string MODE_LOCATION = "location";

    /// <summary>
    /// In seconds, 24 * 60 * 60: the extension a questline gets when the script gives no positive
    /// value.
    /// </summary>
    private const int Day = 86400;

    [JsonProperty]
    public string? Location { get; private set; }

    /// <summary>
    /// Only "quest" is told apart; anything else, or nothing, counts a variable.
    /// </summary>
    [JsonProperty]
    public string? Mode { get; private set; }

    [JsonProperty]
    public int? TaskId { get; private set; }

    public override void ExecInstruction()
    {
        if (NameText is not { } name)
            return;
        // A variable that is not there yet counts from 0 and becomes 1. Value plays no part here,
        // and without a map nothing is written.
        if (Mode == MODE_QUEST)
            IncreaseQuest(name);
        else if ((SelectedObjectsLists.IsVar(name) ? Context.VarsMap : LocProvider.GetVarsMapForLocaton(Location)) is { } variables)
            variables[name] = variables.GetValueOrDefault(name) + 1;
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Location), Location, flags)
        .AppendProperty(nameof(Mode), Mode, flags)
        .AppendProperty(nameof(TaskId), TaskId, flags)
        .ToString();

    private void IncreaseQuest(string name)
    {
        // Only an active questline is extended: a value of 3600 adds 3600, 0 or less adds a day.
        // If the name is no active questline, it is taken as a quest whose task is counted on,
        // which needs a TaskId.
        if (QuestsProvider.GetQuestLine(name) is { IsActive: true } line)
            line.IncreaseEndTime(Value > 0 ? Value : Day);
        else if (TaskId is { } id)
            QuestsProvider.GetQuest(name)?.GetTask(id)?.IncrementScriptCount();
    }
}

/// <summary>Finishes a questline, a quest or a task.</summary>
public sealed class EndInstruction : AbstractQuestOperation, IInstruction
{
    /// <summary>The task ends without being complete.</summary>
    [JsonProperty("force")]
    public bool? Force { get; private set; }

    /// <summary>
    /// Lets code build the instruction without JSON; it changes this instance and returns it, so
    /// the call can be chained.
    /// </summary>
    public EndInstruction ForName(string? name)
    {
        Name = new ValueStringObject(name ?? "");
        return this;
    }

    public override void ExecInstruction()
    {
        if (NameText is not { } name)
            return;
        // A questline goes first and ends as a whole, even when a TaskId is given. Next comes the
        // single task, and only without a TaskId the whole quest.
        if (QuestsProvider.GetQuestLine(name) is { } line)
            line.Finish();
        else if (TaskId is { } id)
            QuestsProvider.GetQuest(name)?.GetTask(id)?.Finish(complete: Force != true);
        else
            QuestsProvider.GetQuest(name)?.Finish();
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty("force", Force, flags).ToString();
}

/// <summary>Starts a level, a questline or a quest of a running questline.</summary>
public sealed class StartInstruction : Operation, IInstruction
{
    public override void ExecInstruction()
    {
        if (NameText is not { } name)
            return;
        // Level names are recognised by their form, so they are sorted out before any quest is
        // looked up. A questline that exists but is not available is left alone and not tried as a
        // quest.
        if (ScriptingProviders.Match3Provider.IsM3Level(name))
            ScriptingProviders.Match3Provider.StartLevel(name, immediately: true);
        else if (QuestsProvider.GetQuestLine(name) is not { } line)
            TryStartQuest(name);
        else if (line.IsAvailable)
            line.Start();
    }

    private static void TryStartQuest(string name)
    {
        // The provider puts active questlines first, so an inactive one here means that none with
        // this quest is running.
        if (QuestsProvider.GetQuestLineWithQuestName(name) is { IsActive: true } line)
            line.StartQuest(name);
    }
}

/// <summary>Tells the reports of something.</summary>
public class SendInstruction : Operation, IInstruction
{
    [JsonProperty]
    public string? Mode { get; private set; }

    [JsonProperty]
    public string? Event { get; private set; }

    /// <summary>
    /// Stays 0 when the script gives no value.
    /// </summary>
    [JsonProperty]
    public int EventValue { get; private set; }

    [JsonProperty]
    public string? EventValueVariable { get; private set; }

    [JsonProperty]
    public List<string>? EventSubtypes { get; private set; }

    [JsonProperty]
    public List<string>? OgParams { get; private set; }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Event), Event, flags)
        .AppendProperty("Value", EventValue, flags)
        .AppendProperty("Subtypes", string.Join(' ', EventSubtypes ?? []), flags)
        .ToString();
}

/// <summary>Takes the player to another location.</summary>
public class GotoInstruction : Operation, IInstruction
{
    /// <summary>
    /// Must be overridden in a derived type, since running this one ends in an exception.
    /// </summary>
    public override void ExecInstruction() => throw new NotImplementedException();
}

/// <summary>Adds the cases of another script.</summary>
public class IncludeInstruction : Operation, IInstruction
{
    public override void ExecInstruction() => throw new NotImplementedException();
}

/// <summary>A word that is not understood yet.</summary>
public sealed class RandomInstruction : Operation, IInstruction
{
    [JsonProperty]
    public List<JToken>? Values { get; private set; }

    public override void ExecInstruction() => throw new NotImplementedException();
}
