using UI.Setup;

namespace Mirel.Story;

/// <summary>Fills the screen for a while. However it closes, whoever waits for its end is told once, after it has gone.</summary>
public abstract class FullscreenWindow<TSetup> : UIBaseWindow<TSetup> where TSetup : AbstractWindow
{
    private Action? _onFinished;

    public override void OnShow()
    {
        base.OnShow();
        InterfaceController.Instance.TimePause(false);
    }

    public override void Close()
    {
        CleanUp();
        base.Close();
        Once.Tell(ref _onFinished);
    }

    /// <summary>It plays to its end.</summary>
    public override void OnBackButtonPressed() { }

    protected void Begin(Action? onFinished) => _onFinished = onFinished;

    /// <summary>Takes back what it has changed around it.</summary>
    protected virtual void CleanUp() { }

    protected override void OnCreated() => ShowHideSoundEnabled = false;
}
