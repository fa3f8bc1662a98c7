/*
 * Holds three independent widgets: a button that swaps its look by state, a layout that puts
 * children on a circle, and a picture that toggles between two sprites. The button and the layout
 * are driven by their base classes, through Show and Arrange, while the picture changes only when
 * SwapSprite is called.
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
        // Every state but Disabled uses the interactable look, and base.Show then works on what
        // was set here.
        SetVisual(state == ControlState.Disabled ? _notInteractableVisual : _interactableVisual);
        base.Show(state);
    }

    private void SetVisual(ButtonVisual? visual)
    {
        // Without a visual, the look of the previous state stays.
        if (visual is null)
            return;
        if (_buttonText.Alive() is { } text)
            (text.Color, text.OutlineColor) = (visual.TextColor ?? text.Color, visual.TextOutlineColor ?? text.OutlineColor);
        // A live Target goes before the graphic on the object itself. If the one found is no
        // Image, the additional images are skipped too, though the text has its colours by now.
        if ((Target.Alive() ?? Get<Graphic>()) is not Image image)
            return;
        image.Sprite = visual.Sprite ?? image.Sprite;
        var area = image.Owner.Area!;
        area.SizeDelta = visual.SizeDelta ?? area.SizeDelta;
        area.AnchoredPosition = visual.Position ?? area.AnchoredPosition;
        // The shorter list decides; images beyond it keep their sprites.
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

/// <summary>Children stand on a circle, clockwise.</summary>
public sealed class RadialLayout : LayoutGroup
{
    [Authored] private float _radius = 100;

    /// <summary>Degrees from child to child around the centre angle.</summary>
    [Authored] private float _intervalAngle = 30;
    [Authored] private float _centerAngle;

    /// <summary>Without a centre angle the children share the way between these two, from the start angle on.</summary>
    [Authored] private float _minAngle;
    [Authored] private float _maxAngle = 360;
    [Authored] private float _startAngle;
    [Authored] private bool _rotateElements;
    [Authored] private bool _useCenterAngle = true;

    protected override Lengths MeasureChildren(Axis axis) => Lengths.None;

    protected override void Arrange(Axis axis)
    {
        int count = Children.Length;
        // Children have count - 1 gaps between them, so 4 children from 0 to 180 stand 60 apart.
        // The Max keeps a single child from dividing by zero.
        float step = _useCenterAngle ? _intervalAngle : (_maxAngle - _minAngle) / Math.Max(1, count - 1);
        // Angles fall from child to child, which is why the configured ones are negated. Three
        // children with an interval of 30 and a centre angle of 0 get 30, 0 and -30.
        float angle = _useCenterAngle ? step * (count - 1) / 2 - _centerAngle : -_startAngle;
        foreach (var child in Children)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            float length = Along(child.Size, axis);
            // Place gets the child's near edge, so half its length is taken off to put its middle
            // on the circle.
            child.Place(axis, LengthOf(axis) / 2 + (axis == Axis.X ? cos : -sin) * _radius - length / 2, length);
            // A child at 90 degrees stays unturned; the others turn with their place on the
            // circle.
            if (_rotateElements)
                child.Owner.LocalAngle = angle - 90;
            angle -= step;
        }
    }
}

/// <summary>A picture with two faces.</summary>
[Requires(typeof(Image))]
public sealed class SpriteSwapper : Component
{
    [Authored] private Sprite? _enabledSprite;
    [Authored] private Sprite? _disabledSprite;

    /// <summary>It shows the first one.</summary>
    public bool IsEnabled { get; private set; } = true;

    public void SwapSprite()
    {
        // Flipped before the sprite is chosen, so the first call shows _disabledSprite.
        IsEnabled = !IsEnabled;
        Get<Image>()!.Sprite = IsEnabled ? _enabledSprite : _disabledSprite;
    }
}
