/*
 * Lets a caption show a picture and a number through a sprite tag, using the base button for the
 * rest.
 */
namespace Kernova.UI;

/// <summary>Its caption can hold pictures: "&lt;sprite=0&gt; 120".</summary>
public class UIRichTextButton : UIAbstractButton
{
    [Authored] private Text? _richText;

    [AlwaysAlive]
    protected sealed override Text? Caption => Part(ref _richText);

    public override void InitWith(Action? action, string caption)
    {
        base.InitWith(action, caption);
        // A caption that was switched off would otherwise stay hidden with its new text.
        Caption?.Owner.Active = true;
    }

    public override void SetIconAndCount(int count, bool withDescription, int iconIndex) => SetText($"<sprite={iconIndex}> {count}");
}
