using System.Text;
using Newtonsoft.Json;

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
            var children = (_or ?? []).Concat(_and ?? []).Concat(_not is null ? [] : [_not]).Select(static child => child._instruction);
            return _instruction is null ? children : children.Append(_instruction);
        }
    }

    /// <summary>The questline or quest for which it asks runs.</summary>
    public bool HasActiveQuest =>
        _condition is Conditions.RunningCondition running && running.Check(_context)
        || _and?.Any(static child => child.HasActiveQuest) == true
        || _or?.Any(static child => child.HasActiveQuest) == true;

    [JsonProperty(PROPERTY_Or)]
    private T[]? _or { get; set; }

    [JsonProperty(PROPERTY_And)]
    private T[]? _and { get; set; }

    [JsonProperty(PROPERTY_Not)]
    private T? _not { get; set; }

    public void SetContext(CaseContext context) => _context = context;

    public void Execute(CaseContext context)
    {
        SetContext(context);
        Execute();
    }

    public virtual void ExecInstruction() => _instruction?.ExecInstruction();

    public virtual bool Check(CaseContext context)
    {
        if (_or is not null)
            return CheckAny(_or, context, wanted: true);
        if (_and is not null)
            return !CheckAny(_and, context, wanted: false);
        if (_not is not null)
            return !_not.Check(context);
        if (_condition is not null)
        {
            bool holds = _condition.Check(context);
            _condition.SetSuccess(holds);
            return holds;
        }
        if (_instruction is not null)
            return true;
        LogError("Condition can't be checked!", this);
        return false;
    }

    public virtual bool TryJoin(IJoinable joint) =>
        _instruction is IJoinable own && joint.GetJointContent() is { } content && own.TryJoin(content);

    public virtual IJoinable? GetJointContent() => _instruction as IJoinable;

    /// <summary>Collects the single conditions of this kind in the whole tree.</summary>
    public void FillListWithConditionsOfType<TCondition>(List<TCondition> list) where TCondition : ICondition
    {
        if ((_or ?? _and) is { } group)
            Array.ForEach(group, child => child.FillListWithConditionsOfType(list));
        else if (_not is not null)
            _not.FillListWithConditionsOfType(list);
        else if (_condition is TCondition condition)
            list.Add(condition);
    }

    protected void Set(ICondition? condition) => _condition = condition;

    protected void Set(IInstruction? instruction) => _instruction = instruction;

    protected override void ExecInternal()
    {
        if (_or is not null)
            ExecuteUntil(_or, success: true);
        else if (_and is not null)
            ExecuteUntil(_and, success: false);
        else if (_not is not null)
            Execute(_not, static child => !child.Success);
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
        .AppendIfAny(PROPERTY_Or, _or, flags)
        .AppendIfAny(PROPERTY_And, _and, flags)
        .AppendIfAny(PROPERTY_Not, _not, flags)
        .ToString();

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
            node.SetContext(_context);
            queue.Add(node);
        }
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
        End(false);
    }

    private void End(bool success)
    {
        Success = success;
        TerminateSafe();
    }
}
