namespace Kernova.Commands;

/// <summary>A command that tells how far it is. The last report is always 100 percent, failed or not.</summary>
public abstract class AbstractProgressCommand : AbstractCommand, IProgressCommand
{
    private Action<ProgressEvent>? _progressEvent;

    public virtual void AddProgressHandler(Action<ProgressEvent> progressHandler) => AddHandler(ref _progressEvent, progressHandler);

    protected virtual void OnProgress(ProgressEvent evt) => CallHandlers(_progressEvent, evt, "progressEvent");

    public override void NotifyComplete()
    {
        OnProgress(new ProgressEvent(ProgressEvent.MAX_PERCENT));
        _progressEvent = null;
        base.NotifyComplete();
    }
}

/// <summary>A command that cannot tell how far it is: a progress queue makes progress up for it.</summary>
public abstract class AbstractFakeProgressCommand : AbstractCommand, IProgressCommand
{
    public void AddProgressHandler(Action<ProgressEvent> progressHandler) { }
}

/// <summary>After completion it is new again and can be executed once more. Handlers are added anew for each run.</summary>
public abstract class AbstractReusableCommand : AbstractCommand
{
    public override void NotifyComplete()
    {
        base.NotifyComplete();
        Reset();
    }

    public override void TerminateSafe()
    {
        base.TerminateSafe();
        Reset();
    }

    public void SetSuccess(bool value) => Success = value;

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        flags.Has(EToString.IncludeType) ? GetType().Name : "";
}
