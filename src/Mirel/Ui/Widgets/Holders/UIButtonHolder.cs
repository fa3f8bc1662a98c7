namespace Kernova.UI;

/// <summary>Holds a button. What it leaves open stays as the button's template has it.</summary>
public class UIButtonHolder : LocalizedHolder<UIAbstractButton>
{
    [Authored] private Sprite? _buttonSkin;
    [Authored] private Sprite? _buttonIcon;

    /// <summary>Greater values make the borders of the skin smaller.</summary>
    [Authored] private float _customPPU;

    [Authored] private bool _isSingleLineText;
    [Authored] private int _customFontSize;
    [Authored] private int _maxFontSize;

    /// <summary>Gives way under a touch in place of the button itself.</summary>
    [Authored] private SceneObject? _customPressScaleRoot;

    [Authored] private Font? _buttonFont;
    [Authored] private Color? _fontColor;

    /// <summary>Room at the left and the right of the caption.</summary>
    [Authored] private Vector2 _textHorizontalOffset;

    public void SetActive(bool active) => Owner.Active = active;

    public void SetButtonScaleRoot(SceneObject root)
    {
        if (Element?.Owner.GetInChildren<Squash>(inactive: true) is { } squash)
            squash.Target = root;
    }

    protected override void SetText(UIAbstractButton element, string text) => element.SetText(text);

    protected override void ApplyHolderProperties(UIAbstractButton element)
    {
        element.SetSkinPPU(_customPPU);
        if (_buttonSkin is not null)
            element.SetSkin(_buttonSkin);
        if (_customFontSize > 0)
            element.SetCustomFontSize(_customFontSize);
        if (_maxFontSize > 0)
            element.SetMaxFontSize(_maxFontSize);
        if (_buttonFont is not null)
            element.SetFont(_buttonFont);
        if (_fontColor is { } color)
        {
            element.RememberDefaultFontColor(color);
            element.SetFontColor(color);
        }
        base.ApplyHolderProperties(element);
        if (_textHorizontalOffset != Vector2.Zero)
            element.SetHorizontalTextOffset(_textHorizontalOffset);
        if (_buttonIcon is not null)
            element.SetIcon(_buttonIcon);
        if (_customPressScaleRoot.Alive() is { } root)
            SetButtonScaleRoot(root);
        element.SetSingleLineText(_isSingleLineText);
    }
}
