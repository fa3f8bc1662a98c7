namespace Kernova.UI;

/// <summary>A picture stands beside the caption once there is one.</summary>
public sealed class ButtonWithTextAndIcon : UIRichTextButton
{
    [Authored] private Image? _icon;

    [AlwaysAlive]
    public Image? Icon => _icon.Alive();

    public override void SetIcon(Sprite sprite)
    {
        if (Icon is { } icon)
            (icon.Sprite, icon.Owner.Active) = (sprite, true);
    }
}
