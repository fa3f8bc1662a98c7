namespace Kernova.UI.Setup;

/// <summary>An element that stands beside the windows and never joins their stack.</summary>
public abstract class UIPanel<TSetup> : UISetupable<TSetup> where TSetup : AbstractSetup
{
    [Authored]
    public bool IsReusablePanel { get; set; }

    public override bool IsReusable => IsReusablePanel;

    public override void Show() => Owner.Active = true;

    public override void Close() => Owner.Active = false;

    public override void Destroy()
    {
        if (IsDestroyed)
            return;
        if (IsReusable)
            Close();
        else
            Owner.Destroy();
    }
}
