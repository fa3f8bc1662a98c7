/*
 * Evaluates a tree whose nodes are an Or, And or Not of further nodes, or hold a single condition
 * or instruction put in through Set. Check answers at once, from the context passed to it. Execute
 * stores the context and runs the tree as commands: a group queues its children in order, while a
 * Not or a single instruction is run and waited for. The paths of ExecInternal lead to End, which
 * fixes Success and completes the node, so that its parent can go on.
 */
using System.Text;

namespace GameCore.Scripting;

/// <summary>
/// A node of a script: a group of nodes, or one condition or instruction. As a condition it is checked, as an instruction it is
/// executed; then it succeeds when its condition holds, so that {"And": [condition, instruction]} runs the instruction only then.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class AbstractMultiOperation<T> : AbstractReusableCommand, ICondition, IInstruction, IJoinable where T : AbstractMultiOperation<T>
{
    public const string PROPERTY_Or = "Or";
    public const string PROPERTY_And = "And";
    public const string PROPERTY_Not = "Not";

    private ICondition? _condition;
    private IInstruction? _instruction;
    private CaseContext _context = CaseContext.Empty;

    protected AbstractMultiOperation() => MuteVerboseLog = true;

    /// <summary>Those one level below, and its own.</summary>
    public IEnumerable<IInstruction?> Instructions
    {
        get
        {
            // A child that is a group or a condition gives a null entry here; deeper levels are
            // not opened.
            var children = (Or ?? []).Concat(And ?? []).Concat(Not is null ? [] : [Not]).Select(static child => child._instruction);
            return _instruction is null ? children : children.Append(_instruction);
        }
    }

    /// <summary>The questline or quest for which it asks runs.</summary>
    public bool HasActiveQuest =>
        _condition is Conditions.RunningCondition running && running.Check(_context)
        || And?.Any(static child => child.HasActiveQuest) == true
        || Or?.Any(static child => child.HasActiveQuest) == true;

    [JsonProperty(PROPERTY_Or)]
    private T[]? Or { get; set; }

    [JsonProperty(PROPERTY_And)]
    private T[]? And { get; set; }

    [JsonProperty(PROPERTY_Not)]
    private T? Not { get; set; }

    public void SetContext(CaseContext context) => _context = context;

    public void Execute(CaseContext context)
    {
        SetContext(context);
        Execute();
    }

    public virtual void ExecInstruction() => _instruction?.ExecInstruction();

    public virtual bool Check(CaseContext context)
    {
        if (Or is not null)
            return CheckAny(Or, context, wanted: true);
        // All hold when none fails, so an empty And holds, while an empty Or does not.
        if (And is not null)
            return !CheckAny(And, context, wanted: false);
        if (Not is not null)
            return !Not.Check(context);
        if (_condition is not null)
        {
            bool holds = _condition.Check(context);
            // Kept on the condition so that ToString can mark it CHECKED.
            _condition.SetSuccess(holds);
            return holds;
        }
        // An instruction counts as holding and is not run here, so in [condition, instruction] the
        // condition alone decides.
        if (_instruction is not null)
            return true;
        LogError("Condition can't be checked!", this);
        return false;
    }

    /// <summary>
    /// The other side is unwrapped to its instruction first, so that the two instructions deal with
    /// each other and not with the nodes around them.
    /// </summary>
    public virtual bool TryJoin(IJoinable joint) =>
        _instruction is IJoinable own && joint.GetJointContent() is { } content && own.TryJoin(content);

    public virtual IJoinable? GetJointContent() => _instruction as IJoinable;

    /// <summary>Collects the single conditions of this kind in the whole tree.</summary>
    public void FillListWithConditionsOfType<TCondition>(List<TCondition> list) where TCondition : ICondition
    {
        // Conditions under a Not are collected as well, with no mark of the negation.
        if ((Or ?? And) is { } group)
            Array.ForEach(group, child => child.FillListWithConditionsOfType(list));
        else if (Not is not null)
            Not.FillListWithConditionsOfType(list);
        else if (_condition is TCondition condition)
            list.Add(condition);
    }

    protected void Set(ICondition? condition) => _condition = condition;

    protected void Set(IInstruction? instruction) => _instruction = instruction;

    protected override void ExecInternal()
    {
        // Or stops at the first success and And at the first failure. A single instruction counts
        // as a success however it ends.
        if (Or is not null)
            ExecuteUntil(Or, success: true);
        else if (And is not null)
            ExecuteUntil(And, success: false);
        else if (Not is not null)
            Execute(Not, static child => !child.Success);
        else if (_instruction is not null)
            Execute(_instruction, static _ => true);
        else if (_condition is not null)
            End(Check(_context));
        else
            RefuseToRun();
    }

    protected override string GetInfoToCrashReport() => Descriptions.Describe(this);

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendIfAny("condition", _condition, flags)
        .Append(_condition is { Success: true } ? " CHECKED" : "")
        .AppendIfAny("instruction", _instruction, flags)
        .AppendIfAny(PROPERTY_Or, Or, flags)
        .AppendIfAny(PROPERTY_And, And, flags)
        .AppendIfAny(PROPERTY_Not, Not, flags)
        .ToString();

    /// <summary>
    /// Stops at the first match, so later nodes are not checked and their conditions keep the
    /// Success they had.
    /// </summary>
    private static bool CheckAny(T[] nodes, CaseContext context, bool wanted)
    {
        foreach (var node in nodes)
        {
            if (node.Check(context) == wanted)
                return true;
        }
        return false;
    }

    /// <summary>Runs the children in order up to the first that ends so. The last one to run decides; without any, the group fails.</summary>
    private void ExecuteUntil(T[] nodes, bool success)
    {
        var queue = new QueueCommand { MuteVerboseLog = true };
        foreach (var node in nodes)
        {
            // The queue starts its nodes without a context, so each gets it beforehand.
            node.SetContext(_context);
            queue.Add(node);
        }
        // Handlers go on before Execute, as nodes may end within that call. In an And with a false
        // condition first, the match on false ends the queue before the instruction starts.
        queue.AddCommandCompleteHandler(running =>
        {
            if (running.Success == success)
                running.Terminate();
        });
        queue.AddCompleteHandler(done => End(done.Success));
        queue.Execute();
    }

    private void Execute(IInstruction child, Func<ICommand, bool> succeeds)
    {
        child.AddCompleteHandler(done => End(succeeds(done)));
        child.Execute(_context);
    }

    private void RefuseToRun()
    {
        LogError("Can't exec invalid instruction!", this);
        // The node still ends, since a parent's queue would otherwise go on waiting for it.
        End(false);
    }

    private void End(bool success)
    {
        // Set before the node completes, because the handlers called then read Success.
        Success = success;
        TerminateSafe();
    }
}
