/*
 * Swaps between two authored looks as the control's state changes: Show picks one, and SetVisual
 * copies what it holds to caption, picture and additional images.
 */
namespace UI.Custom;

/// <summary>A button that looks altogether different while it can't be used.</summary>
public sealed class ExtendedButton : Button
{
    [Authored] private Text? _buttonText;
    [Authored] private List<Image> _additionalImages = [];
    [Authored] private ButtonVisual? _interactableVisual;
    [Authored] private ButtonVisual? _notInteractableVisual;

    protected override void Show(ControlState state)
    {
        SetVisual(state == ControlState.Disabled ? _notInteractableVisual : _interactableVisual);
        base.Show(state);
    }

    /// <summary>
    /// Nothing is put back between looks: what one of them changes, the other has to set too if it
    /// shall not stay.
    /// </summary>
    private void SetVisual(ButtonVisual? visual)
    {
        if (visual is null)
            return;
        if (_buttonText.Alive() is { } text)
            (text.Color, text.OutlineColor) = (visual.TextColor ?? text.Color, visual.TextOutlineColor ?? text.OutlineColor);
        // Without an Image the additional pictures are left alone too; the caption has its colours
        // by now.
        if ((Target.Alive() ?? Get<Graphic>()) is not Image image)
            return;
        image.Sprite = visual.Sprite ?? image.Sprite;
        var area = image.Owner.Area!;
        area.SizeDelta = visual.SizeDelta ?? area.SizeDelta;
        area.AnchoredPosition = visual.Position ?? area.AnchoredPosition;
        // Pairs go by index, and the shorter list ends it: with 3 images and 2 sprites the third
        // image keeps its own.
        for (int i = 0; i < Math.Min(_additionalImages.Count, visual.AdditionalImagesSprites.Count); i++)
            _additionalImages[i].Sprite = visual.AdditionalImagesSprites[i];
    }

    /// <summary>What is left out stays as it is.</summary>
    public sealed class ButtonVisual
    {
        public Color? TextColor;
        public Color? TextOutlineColor;
        public Sprite? Sprite;
        public Vector2? SizeDelta;
        public Vector2? Position;
        public List<Sprite> AdditionalImagesSprites = [];
    }
}
