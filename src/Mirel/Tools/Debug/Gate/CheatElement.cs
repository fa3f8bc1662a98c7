namespace Mirel.Debuggers;

/// <summary>Shows its object only as long as the cheats are open: for parts of windows that only testers need.</summary>
public sealed class CheatElement : Component
{
    private static CheatController Gate => CheatController.Instance;

    /// <summary>When its window is set up.</summary>
    public void Init()
    {
        Unsubscribe();
        Toggle(Gate.IsWindowActive);
        Gate.OnCheatsToggle += Toggle;
    }

    /// <summary>When its window closes.</summary>
    public void Unsubscribe()
    {
        if (CheatController.HasInstance())
            Gate.OnCheatsToggle -= Toggle;
    }

    protected override void OnDestroyed() => Unsubscribe();

    private void Toggle(bool isVisible)
    {
        if (!IsDestroyed)
            Owner.Active = isVisible;
    }
}
