/*
 * Button kinds that leave clicks, skin and colours to UIAbstractButton and differ in their
 * caption, which Part looks for below the button when the template names none.
 */
namespace Kernova.UI;

public sealed class TextButton : UIAbstractButton
{
    [Authored] private Text? _title;

    [AlwaysAlive]
    protected override Text? Caption => Part(ref _title);
}

/// <summary>Its caption can hold pictures: "&lt;sprite=0&gt; 120".</summary>
public class UIRichTextButton : UIAbstractButton
{
    [Authored] private Text? _richText;

    [AlwaysAlive]
    protected sealed override Text? Caption => Part(ref _richText);

    public override void InitWith(Action? action, string caption)
    {
        base.InitWith(action, caption);
        if (Caption is { } text)
            text.Owner.Active = true;
    }

    /// <summary>
    /// Replaces the whole caption, whatever withDescription says: count 5 with iconIndex 2 gives
    /// "&lt;sprite=2&gt; 5".
    /// </summary>
    public override void SetIconAndCount(int count, bool withDescription, int iconIndex) => SetText($"<sprite={iconIndex}> {count}");
}

/// <summary>A picture stands beside the caption once there is one.</summary>
public sealed class ButtonWithTextAndIcon : UIRichTextButton
{
    [Authored] private Image? _icon;

    public override void SetIcon(Sprite sprite)
    {
        // Without a live picture the call does nothing.
        if (_icon.Alive() is { } icon)
            (icon.Sprite, icon.Owner.Active) = (sprite, true);
    }
}
