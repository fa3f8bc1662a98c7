namespace GameCore.Scripting;

/// <summary>
/// Base of every condition and instruction. Each is made once, when its script is read, and used again for every run of its
/// case. An instruction that has to wait clears <see cref="AutoNotify"/> and completes later itself.
/// </summary>
[LogSegment(LogSegment.scripting), JsonObject(MemberSerialization.OptIn)]
public class Instruction : AbstractReusableCommand
{
    private static int _ending;
    private static Action? _postponed;

    protected static ILocationProvider LocProvider => ScriptingProviders.LocationProvider;

    protected static IInvetoryProvider InventoryProvider => ScriptingProviders.InventoryProvider;

    protected static IQuestProvider QuestsProvider => ScriptingProviders.QuestsProvider;

    protected bool AutoNotify { get; set; } = true;

    /// <summary>Of the run or check that goes on.</summary>
    protected CaseContext Context { get; private set; } = CaseContext.Empty;

    public void Execute(CaseContext context)
    {
        Begin(context);
        Execute();
    }

    public override void TerminateSafe()
    {
        _ending++;
        try
        {
            base.TerminateSafe();
        }
        finally
        {
            _ending--;
        }
        if (_ending > 0 || _postponed is not { } next)
            return;
        _postponed = null;
        next();
    }

    public virtual void ExecInstruction()
    {
    }

    /// <summary>
    /// An instruction that ends tells its case before it is new again itself. If the case's end starts the same case anew, this
    /// must wait for that moment, which comes still within the same call.
    /// </summary>
    /// <returns>Whether the action comes later.</returns>
    internal static bool PostponeIfEnding(Action action)
    {
        if (_ending == 0)
            return false;
        if (_postponed?.GetInvocationList().Contains(action) != true)
            _postponed += action;
        return true;
    }

    /// <summary>Every run and every check begins here.</summary>
    internal virtual void Begin(CaseContext context) => Context = context;

    protected override void ExecInternal()
    {
        ExecInstruction();
        if (AutoNotify)
            NotifySuccess();
    }

    protected override string GetInfoToCrashReport() => Descriptions.Describe(this);
}
