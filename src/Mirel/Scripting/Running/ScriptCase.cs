using System.Text;
using GameCore.Scripting.Instructions;
using Kernova.Saves;

namespace GameCore.Scripting;

/// <summary>When something applies, and what then happens.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class ScriptCase<TOperation> : AbstractReusableCommand where TOperation : AbstractMultiOperation<TOperation>
{
    private CaseContext _context = CaseContext.Empty;
    private Action<bool>? _ended;

    public ScriptCase() => MuteVerboseLog = true;

    /// <summary>It leaves its script after the first look at it, whether it applied or not.</summary>
    [JsonProperty]
    public bool Once { get; private set; }

    /// <summary>It never leaves.</summary>
    [JsonProperty]
    public bool Repeat { get; private set; }

    /// <summary>Without one the case always applies.</summary>
    [JsonProperty]
    public TOperation? Condition { get; private set; }

    [JsonProperty]
    public List<TOperation>? Instructions { get; private set; }

    /// <summary>It waits for the use of an object.</summary>
    public bool HasTargetedUseCondition { get; internal set; }

    public bool HasTargetedHaveCondition { get; internal set; }

    public bool HasTargetedEventCondition { get; internal set; }

    /// <summary>The condition's last answer; null before the first.</summary>
    public bool? CheckResult { get; set; }

    public bool CanBeExecuted => _context.NeedExecute && CheckResult == true;

    private bool IsSavingHeld { get; set; }

    /// <param name="ended">Called with the success when the run is over, however it ends. The case can be run again from there.</param>
    internal void Run(CaseContext context, Action<bool> ended)
    {
        Reset();
        (_context, _ended) = (context, ended);
        context.IsOver = false;
        Execute();
    }

    /// <summary>Does what the case would do to the location before it shows anything. It will do so again, to no effect.</summary>
    internal void SetScene(CaseContext context)
    {
        foreach (var operation in Instructions ?? [])
        {
            IInstruction?[] instructions = [.. operation.Instructions];
            if (instructions is [MoveInstruction { IsPut: true } put])
                put.Execute(context);
            else if (instructions is [ShowInstruction { IsCut: true } cut])
                cut.SetScene();
            else if (instructions is not [SetInstruction])
                return;
        }
    }

    public override void TerminateSafe()
    {
        if (!Executing)
            return;
        bool success = Success;
        var ended = _ended;
        _ended = null;
        _context.CleanUp();
        ReleaseSaving();
        base.TerminateSafe();
        ended?.Invoke(success);
    }

    public override string ToString() => Descriptions.Describe(this);

    protected override void ExecInternal()
    {
        if (_context.NeedCheck || CheckResult is null)
        {
            CheckResult = false; // stays so when the condition fails
            CheckResult = Condition?.Check(_context) ?? true;
        }
        if (!CanBeExecuted)
            Terminate();
        else if (Instructions is null)
            NotifySuccess();
        else
            StartQueueInstructions(Instructions);
    }

    protected override string GetInfoToCrashReport() => ToString();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendFlag(nameof(Once), Once, flags)
        .AppendFlag(nameof(Repeat), Repeat, flags)
        .AppendIfAny(nameof(Condition), Condition, flags)
        .AppendIfAny(nameof(Instructions), Instructions, flags)
        .ToString();

    /// <summary>What happens is saved whole or not at all, so nothing is written meanwhile.</summary>
    private void StartQueueInstructions(List<TOperation> instructions)
    {
        IsSavingHeld = true;
        SaveBehavior.Instance?.DisableFlush(this);
        var queue = new QueueCommand { MuteVerboseLog = true };
        TOperation? last = null;
        foreach (var instruction in instructions)
        {
            if (last?.TryJoin(instruction) == true)
                continue;
            instruction.SetContext(_context);
            queue.Add(instruction);
            last = instruction;
        }
        int run = RunNumber;
        queue.AddCompleteHandler(_ =>
        {
            // A case that was ended from outside lets its instructions go on, but no longer waits for them.
            if (run == RunNumber && Executing)
                NotifySuccess();
        });
        queue.Execute();
    }

    private void ReleaseSaving()
    {
        if (!IsSavingHeld)
            return;
        IsSavingHeld = false;
        SaveBehavior.Instance?.EnableFlush(this);
    }
}
