namespace Kernova.UI;

/// <summary>A picture stands beside the caption once there is one.</summary>
public sealed class ButtonWithTextAndIcon : UIRichTextButton
{
    [Authored] private Image? _icon;

    public override void SetIcon(Sprite sprite)
    {
        if (_icon.Alive() is { } icon)
            (icon.Sprite, icon.Owner.Active) = (sprite, true);
    }
}
