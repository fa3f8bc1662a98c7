/*
 * Two flags, set separately and in either order, decide whether the panel shows.
 * PanelsVisiblityManager calls InitPanel, which registers the panel as activator under Id, and
 * sets one flag through SetActiveInInterface; OnUnlocked and OnLocked set the other. Each change
 * ends in UpdatePanelState, which passes the combined answer to the subclass.
 */
using Kernova.UI.Setup;

namespace Kernova.UI;

/// <summary>A panel that shows once its feature is unlocked and the interface wants it.</summary>
public abstract class UnlockableMainUIPanelController<T, TSetup> : MBSingleton<T>, IMainUIPanel, IFeatureActivator
    where T : UnlockableMainUIPanelController<T, TSetup>, new()
{
    public virtual string Id => typeof(TSetup).IsAssignableTo(typeof(AbstractSetup)) ? AbstractSetup.KeyName(typeof(TSetup)) : typeof(TSetup).Name;

    public bool IsFeatureStarted { get; private set; }

    protected bool IsActiveInInterface { get; private set; }

    protected UIPanelState PanelState { get; private set; }

    protected virtual bool NeedToShowPanel => IsFeatureStarted && IsActiveInInterface;

    public virtual void InitPanel()
    {
        UIFeatureManager.Instance.AddFeatureActivator(Id, this);
        Init();
    }

    public virtual void SetActiveInInterface(bool isNeedShow, UIPanelState state)
    {
        (IsActiveInInterface, PanelState) = (isNeedShow, state);
        UpdatePanelState();
    }

    public virtual void OnUnlocked(bool withAnimation)
    {
        // Runs before the flag is set, so a subclass can prepare what the update below may show.
        OnFeatureStarted(withAnimation);
        IsFeatureStarted = true;
        UpdatePanelState();
    }

    public virtual void OnLocked()
    {
        IsFeatureStarted = false;
        UpdatePanelState();
    }

    protected virtual void Init() { }

    protected virtual void OnFeatureStarted(bool withAnimation) { }

    /// <summary>
    /// Also called when the answer is unchanged, so repeats must do no harm.
    /// </summary>
    protected abstract void ChangePanelState(bool needShowPanel);

    protected override void OnDestroyed() => UIFeatureManager.Instance.RemoveFeatureActivator(this);

    private void UpdatePanelState() => ChangePanelState(NeedToShowPanel);
}
