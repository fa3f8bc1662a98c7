namespace Kernova.UI;

/// <summary>Takes main bar, interface and world from the player for a while, and gives back what was on.</summary>
public sealed class UIParameters
{
    private Saved? _saved;

    public void Save()
    {
        var interfaceController = InterfaceController.Instance;
        _saved = new Saved(interfaceController.IsMainUIActive, interfaceController.IsInterfaceRaycastsEnabled, InterfaceNeighbours.Course.IsSceneLoading);
        interfaceController.HideMainUI();
        interfaceController.IsInterfaceRaycastsEnabled = false;
        // As one of several, so that whoever else keeps the player from the world goes on with it.
        InterfaceNeighbours.World.WorldInteractionDisableBy(this);
    }

    /// <param name="overrideAllToTrue">Everything is on, whatever was before. So it is also after a loading.</param>
    public void Restore(bool overrideAllToTrue = false)
    {
        if (_saved is not { } saved)
            return;
        _saved = null;
        bool isAllOn = overrideAllToTrue || saved.WasLoading;
        InterfaceNeighbours.World.WorldInteractionEnableBy(this);
        if (isAllOn)
            InterfaceNeighbours.World.IsWorldInteractionEnabled = true;
        InterfaceController.Instance.IsInterfaceRaycastsEnabled = saved.IsRaycastsEnabled || isAllOn;
        InterfaceController.Instance.ShowMainUI(saved.IsMainUiActive || isAllOn, force: false);
    }

    private sealed record Saved(bool IsMainUiActive, bool IsRaycastsEnabled, bool WasLoading);
}
