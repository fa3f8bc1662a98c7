namespace Kernova.UI;

/// <summary>Takes main bar, interface and world from the player for a while, and gives back what was on.</summary>
public sealed class UIParameters
{
    private Saved? _saved;

    /// <summary>Once they are taken, a second call changes nothing.</summary>
    public void Save()
    {
        if (_saved is not null)
            return;
        var interfaceController = InterfaceController.Instance;
        _saved = new Saved(interfaceController.IsMainUIActive, interfaceController.IsInterfaceRaycastsEnabled,
            Neighbours.World.IsWorldInteractionEnabled, Neighbours.Course.IsSceneLoading);
        interfaceController.HideMainUI();
        interfaceController.IsInterfaceRaycastsEnabled = false;
        Neighbours.World.IsWorldInteractionEnabled = false;
    }

    /// <param name="overrideAllToTrue">Everything is on, whatever was before. So it is also after a loading.</param>
    public void Restore(bool overrideAllToTrue = false)
    {
        if (_saved is not { } saved)
            return;
        _saved = null;
        bool isAllOn = overrideAllToTrue || saved.WasLoading;
        InterfaceController.Instance.ShowMainUI(saved.IsMainUiActive || isAllOn, force: false);
        InterfaceController.Instance.IsInterfaceRaycastsEnabled = saved.IsRaycastsEnabled || isAllOn;
        Neighbours.World.IsWorldInteractionEnabled = saved.IsWorldInteractionEnabled || isAllOn;
    }

    private sealed record Saved(bool IsMainUiActive, bool IsRaycastsEnabled, bool IsWorldInteractionEnabled, bool WasLoading);
}
