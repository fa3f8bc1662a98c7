using UI.Setup;

namespace Kernova.UI;

/// <summary>
/// The ordinary window of a feature. <see cref="SetVariables"/>, <see cref="SetText"/> and <see cref="SetButtons"/> run at
/// every uncovering: replace listeners there, never add.
/// </summary>
public abstract class WindowSection<TSetup> : AnimatedUIBaseWindow<TSetup> where TSetup : AbstractWindow
{
    /// <summary>The player may close it, by its cross or the back key.</summary>
    protected virtual bool IsCanClose => true;

    public override void InitWith(TSetup? setup)
    {
        OnCreateSection();
        base.InitWith(setup);
    }

    public override void Destroy()
    {
        OnDestroySection();
        base.Destroy();
    }

    public override void OnShow()
    {
        SetVariables();
        SetText();
        SetButtons();
        OnShowSection();
        base.OnShow();
    }

    public override void OnHide()
    {
        OnHideSection();
        base.OnHide();
    }

    public override void OnCloseButtonPressed()
    {
        if (IsCanClose)
            base.OnCloseButtonPressed();
    }

    public virtual void UpdateSection() { }

    protected virtual void SetVariables() { }

    protected virtual void SetText() { }

    protected virtual void SetButtons() { }

    protected virtual void OnCreateSection() { }

    protected virtual void OnDestroySection() { }

    protected virtual void OnShowSection() { }

    protected virtual void OnHideSection() { }

    protected static void DisableAllListItems<T>(List<T> items) where T : Component
    {
        foreach (var item in items)
            item.Owner.Active = false;
    }

    /// <summary>The row at this index. The list grows by copies of its first one.</summary>
    protected static T GetListItem<T>(List<T> items, int index) where T : Component
    {
        if (index < items.Count)
            return items[index];
        var item = items[0].Copy(items[0].Owner.Parent);
        item.Owner.LocalScale = Vector3.One;
        items.Add(item);
        return item;
    }
}
