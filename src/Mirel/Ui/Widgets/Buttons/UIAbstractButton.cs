using UI.Custom;

namespace Kernova.UI;

/// <summary>
/// A button as windows see it, whatever kind of caption it carries. Parts that its template does not name are looked for
/// below it.
/// </summary>
public abstract class UIAbstractButton : Component
{
    private const float DisabledAlpha = 0.6f;
    private const float LeastFontSize = 10;

    [Authored] private Button? _button;
    [Authored] private SlicedImageWithCustomPPI? _skin;

    /// <summary>Shown while the button can't be used, where its own look for that does not do.</summary>
    [Authored] private Sprite? _disabledSkinSprite;

    private Sprite? _originalSkinSprite;
    private Color? _defaultFontColor;

    [AlwaysAlive]
    public Button? Button => Part(ref _button);

    /// <summary>The caption's colour goes with it.</summary>
    public bool Interactable
    {
        get => Button is { Interactable: true };
        set
        {
            if (Button is not { } button)
                return;
            var color = _defaultFontColor ?? Caption?.Color ?? Color.White;
            RememberDefaultFontColor(color);
            if (button.Interactable)
                _originalSkinSprite = Skin?.Sprite;
            button.Interactable = value;
            SetFontColor(value ? color : color.WithAlpha(DisabledAlpha));
            if (_disabledSkinSprite is not null)
                SetSkin(value ? _originalSkinSprite : _disabledSkinSprite);
        }
    }

    [AlwaysAlive]
    protected abstract Text? Caption { get; }

    [AlwaysAlive]
    private SlicedImageWithCustomPPI? Skin => Part(ref _skin);

    /// <summary>The action takes the place of all that were added before.</summary>
    public virtual void InitWith(Action? action, string caption)
    {
        ClearListeners();
        AddListener(action);
        SetText(caption);
    }

    public virtual void SetText(string text)
    {
        Caption?.Value = text;
    }

    /// <summary>Keeps the caption away from the left and the right side.</summary>
    public void SetHorizontalTextOffset(Vector2 offset)
    {
        // Where a row places the caption, the row gives way.
        var holder = Caption?.Owner.Parent?.Get<LayoutGroup>()?.Owner ?? Caption?.Owner;
        if (holder?.Area is not { } area)
            return;
        area.OffsetMin = area.OffsetMin with { X = offset.X };
        area.OffsetMax = area.OffsetMax with { X = -offset.Y };
    }

    /// <summary>A price or an amount: a picture of the caption's set, and a number.</summary>
    public virtual void SetIconAndCount(int count, bool withDescription, int iconIndex) { }

    public void SetSingleLineText(bool isSingleLine)
    {
        if (isSingleLine)
            Caption?.Wraps = false;
    }

    public void SetCustomFontSize(int size)
    {
        if (Caption is { } caption)
            (caption.Size, caption.SmallestSize) = (size, 0);
    }

    /// <summary>The caption shrinks where it does not fit.</summary>
    public void SetMaxFontSize(int size)
    {
        if (Caption is { } caption)
            (caption.Size, caption.SmallestSize) = (size, caption.SmallestSize > 0 ? MathF.Min(caption.SmallestSize, size) : LeastFontSize);
    }

    public void SetFont(Font font)
    {
        Caption?.Font = font;
    }

    public virtual void SetFontColor(Color color)
    {
        Caption?.Color = color;
    }

    public virtual void SetIcon(Sprite sprite) { }

    /// <summary>The caption has this colour while the button can be used, and is paler while it can't.</summary>
    public void RememberDefaultFontColor(Color color) => _defaultFontColor = color;

    public void AddListener(Action? action)
    {
        if (action is not null)
            Button?.Click.Add(action);
    }

    public void ClearListeners() => Button?.Click.Clear();

    /// <summary>The pressed look follows where there is one: the same picture with "-pressed" behind its name.</summary>
    public void SetSkin(Sprite? sprite)
    {
        if (Skin is not { } skin)
            return;
        skin.Sprite = sprite;
        if (sprite is not null && Button is { Pressed: { } look } && Assets.Get<Sprite>(sprite.Name + "-pressed") is { } pressed)
            look.Sprite = pressed;
    }

    /// <summary>Greater values make the borders of the skin smaller; 0 leaves them.</summary>
    public void SetSkinPPU(float pixelsPerUnit)
    {
        if (pixelsPerUnit > 0)
            Skin?.SetPixelsPerUnit(pixelsPerUnit);
    }

    public void SetActive(bool active) => Owner.Active = active;

    protected T? Part<T>(ref T? part) where T : Component
    {
        part ??= Owner.GetInChildren<T>(inactive: true);
        return part.Alive();
    }
}
