namespace UI.Setup.Dev;

/// <summary>Which variant of the game the next start takes.</summary>
/// <param name="onComplete">Called once, however the window closes; without a name when nothing was chosen.</param>
public sealed class SelectABTest(Action<string?>? onComplete) : AbstractWindow
{
    public Action<string?>? OnComplete { get; } = onComplete;

    public override bool CreateWhileLoading => true;
}
