using UI.Setup;

namespace Mirel.Story;

/// <summary>A window in which persons talk. Covered by another one it begins its line again later; what closes it, ends the line.</summary>
public abstract class TalkingWindow<TSetup> : UIBaseWindow<TSetup> where TSetup : AbstractWindow
{
    public const string BACKGROUNDS_SWF = "backgrounds";

    [Authored] private Image _sceneBackground;

    private bool _isLeavingStack;

    public override bool IsSelfAttachable => true;

    public override bool IsReusable => true;

    [Authored]
    protected AnimatedDialog Dialog { get; set; }

    public override void OnShow()
    {
        base.OnShow();
        if (!Dialog.HasData)
        {
            Close();
            return;
        }
        InterfaceController.Instance.TimePause(false);
        Dialog.ShowCutScene();
    }

    public override void OnHide()
    {
        // Covered on its way out it would never arrive.
        if (!_isLeavingStack && !Dialog.HasData)
            Dialog.ForceHide();
        base.OnHide();
    }

    public override void Close()
    {
        _isLeavingStack = true;
        base.Close();
        _isLeavingStack = false;
        InterfaceNeighbours.World.RestAfterTalk();
        Dialog.ForceHide();
    }

    protected override void OnCreated()
    {
        ShowHideSoundEnabled = false;
        Dialog.HideAnimationComplete += Close;
    }

    protected void ShowBackground(string? picture)
    {
        _sceneBackground.Owner.Active = picture.IsFilled();
        if (picture.IsFilled())
            ImageLoader.Instance.SetSpriteToImage(_sceneBackground, new TokenLibObject(picture, BACKGROUNDS_SWF));
    }
}
