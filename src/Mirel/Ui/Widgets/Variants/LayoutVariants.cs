namespace Variants;

/// <summary>Several arrangements of the same things: number n of all of them belong together. A <see cref="LayoutVariantsManager"/> switches them.</summary>
public abstract class LayoutVariants : Component
{
    public abstract int VariantsCount { get; }

    /// <summary>A number that there is not changes nothing.</summary>
    public abstract void SetVariant(int variant);

    /// <summary>A state between two variants.</summary>
    /// <param name="value">0 for the first, 1 for the second.</param>
    public abstract void SetVariableVariant(int from, int to, float value);
}

/// <summary>Switches all of its list at once.</summary>
public sealed class LayoutVariantsManager : LayoutVariants
{
    [Authored] private List<LayoutVariants> _variants = [];

    public override int VariantsCount => _variants.Count == 0 ? 0 : _variants.Min(static part => part.VariantsCount);

    public override void SetVariant(int variant)
    {
        foreach (var part in _variants)
            part.SetVariant(variant);
    }

    public override void SetVariableVariant(int from, int to, float value)
    {
        foreach (var part in _variants)
            part.SetVariableVariant(from, to, value);
    }
}

/// <summary>One state of a component.</summary>
public abstract class ComponentParams<T> where T : Component
{
    public abstract void ReadFrom(T component);

    public abstract void ApplyTo(T component);
}

/// <summary>The variants of one component.</summary>
public abstract class LayoutVariantsElementGeneric<TParams, TElement> : LayoutVariants
    where TParams : ComponentParams<TElement> where TElement : Component
{
    /// <summary>Without one it is that of its own object.</summary>
    [Authored] private TElement? _element;

    public override int VariantsCount => Variants.Count;

    [Authored]
    protected List<TParams> Variants { get; private set; } = [];

    [AlwaysAlive]
    protected TElement? Element
    {
        get
        {
            if (_element.Alive() is { } known)
                return known;
            _element = Get<TElement>();
            if (!_element.IsAlive())
                Log.Error(GetType().Name, $" {typeof(TElement).Name} not found!");
            return _element.Alive();
        }
    }

    public override void SetVariant(int variant)
    {
        if (variant >= 0 && variant < Variants.Count && Element is { } element)
            Variants[variant].ApplyTo(element);
    }

    public override void SetVariableVariant(int from, int to, float value) => SetVariant(value > 0.5f ? to : from);

    /// <summary>Authors hear at once that there is nothing to change.</summary>
    protected override void OnEnabled() => _ = Element;
}

public sealed class ActiveParams : ComponentParams<Component>
{
    public bool Active = true;

    public override void ReadFrom(Component component) => Active = component.Owner.Active;

    public override void ApplyTo(Component component) => component.Owner.Active = Active;
}

/// <summary>Shows or hides its object.</summary>
public sealed class ActiveVariants : LayoutVariantsElementGeneric<ActiveParams, Component>;

public sealed class ImageParams : ComponentParams<Image>
{
    public Sprite? Sprite;
    public Sprite? OverrideSprite;
    public Color Color = Color.White;

    public override void ReadFrom(Image component) => (Sprite, OverrideSprite, Color) = (component.Sprite, component.OverrideSprite, component.Color);

    public override void ApplyTo(Image component) => (component.Sprite, component.OverrideSprite, component.Color) = (Sprite, OverrideSprite, Color);
}

/// <summary>Gives a picture other pictures and colours.</summary>
public sealed class ImageVariants : LayoutVariantsElementGeneric<ImageParams, Image>;

/// <summary>In files as everywhere: anchor, position and size.</summary>
public sealed class RectTransformParams : ComponentParams<Area>
{
    public Anchors Anchor = Anchors.Center;
    public Vector2 Position;
    public Vector2 Size;
    public Vector2 Pivot = new(0.5f);
    public float Angle;
    public Vector3 Scale = Vector3.One;

    public override void ReadFrom(Area component)
    {
        (Anchor, Position, Size, Pivot) = (component.Anchors, component.AnchoredPosition, component.SizeDelta, component.Pivot);
        (Angle, Scale) = (component.Owner.LocalAngle, component.Owner.LocalScale);
    }

    public override void ApplyTo(Area component)
    {
        (component.Anchors, component.Pivot, component.SizeDelta, component.AnchoredPosition) = (Anchor, Pivot, Size, Position);
        (component.Owner.LocalAngle, component.Owner.LocalScale) = (Angle, Scale);
    }

    /// <summary>A state on the way to another one.</summary>
    public void ApplyWithFade(Area target, RectTransformParams other, float value)
    {
        value = Math.Clamp(value, 0, 1);
        new RectTransformParams
        {
            Anchor = new Anchors(Vector2.Lerp(Anchor.Min, other.Anchor.Min, value), Vector2.Lerp(Anchor.Max, other.Anchor.Max, value)),
            Position = Vector2.Lerp(Position, other.Position, value),
            Size = Vector2.Lerp(Size, other.Size, value),
            Pivot = Vector2.Lerp(Pivot, other.Pivot, value),
            Angle = Mathfx.Clerp(Angle, other.Angle, value),
            Scale = Vector3.Lerp(Scale, other.Scale, value),
        }.ApplyTo(target);
    }
}

/// <summary>Moves, resizes and turns a rectangle.</summary>
public sealed class RectTransformVariants : LayoutVariantsElementGeneric<RectTransformParams, Area>
{
    public override void SetVariableVariant(int from, int to, float value)
    {
        if (from < 0 || from >= Variants.Count)
            return;
        if (to < 0 || to >= Variants.Count)
            Log.Error(GetType().Name, $"SetVariableVariant error - invalid v1 value = {to} at {Owner.Path}");
        else if (Element is { } element)
            Variants[from].ApplyWithFade(element, Variants[to], value);
    }
}
