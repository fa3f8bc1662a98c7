/*
 * Ties the general holder to concrete widgets and hands them their authored settings.
 * GetOrInstantiate makes the widget, fits it into its place and then calls ApplyHolderProperties,
 * before the caller receives it. The settings are thus passed on once for each widget made, and
 * again after ReplaceElement has made a new one.
 */
using UI;
using UI.Custom;

namespace Kernova.UI;

/// <summary>Where a count stands on what it belongs to.</summary>
public sealed class CounterAnchors
{
    /// <summary>Otherwise it stands where its template says.</summary>
    public bool IsNeedOverride;

    public Vector2 Min;
    public Vector2 Max;
}

public sealed class UIDecoratedCountHolder : UIPrefabHolder<DecoratedCountComponent>
{
    [Authored] private CounterAnchors _anchors = new();
    [Authored] private string _countPrefix = "";

    protected override void ApplyHolderProperties(DecoratedCountComponent element)
    {
        // An empty prefix leaves the template's own in place. SetPrefix only stores it, but it is
        // there before the caller's first SetCount.
        if (_countPrefix.Length > 0)
            element.SetPrefix(_countPrefix);
        // Comes after the fitting, so these anchors win over the stretched ones when the component
        // sits on the widget's root.
        element.SetAnchors(_anchors);
    }
}

/// <summary>
/// Passes nothing on: word and colour stay as in the template until the caller sets them on the
/// widget.
/// </summary>
public sealed class UIDecoratedLabelHolder : UIPrefabHolder<DecoratedLabelComponent>;

public sealed class UICloseDecorHolder : UIPrefabHolder<DecoratedCloseComponent>;

/// <summary>Holds anything that is only looked at.</summary>
public sealed class UIGraphicElementHolder : UIPrefabHolder<Area>;

public sealed class AnimatedCheckMarkHolder : UIPrefabHolder<AnimatedCheckMark>;

/// <summary>Its animator plays from the start.</summary>
public sealed class UIAnimatorPrefab : UIPrefabHolder<StateAnimator>
{
    /// <summary>
    /// Made at once, so the animation needs no caller to ask for it.
    /// </summary>
    protected override void OnCreated() => GetOrInstantiate();
}

public sealed class UITimerPanelHolder : UIPrefabHolder<UITimerPanel>
{
    [Authored] private int _customFontSize;
    [Authored] private int _maxFontSize;
    [Authored] private bool _isNeedAnimation;
    [Authored] private Sprite? _skin;
    [Authored] private Color? _normalColor;
    [Authored] private Color? _warningColor;

    protected override void ApplyHolderProperties(UITimerPanel element)
    {
        if (_customFontSize > 0)
            element.SetCustomFontSize(_customFontSize);
        // Comes second and so wins if both sizes are given: custom 40 and maximum 30 end as 30.
        // Zero leaves the template's size.
        if (_maxFontSize > 0)
            element.SetMaxFontSize(_maxFontSize);
        // Passed on in both cases, unlike the optional settings. False also turns the panel's
        // showing and hiding into calls without effect.
        element.ToggleAnimation(_isNeedAnimation);
        // The colours are only stored here; they show when the panel next applies a look, as it
        // does in OnStart.
        if (_normalColor is { } normal)
            element.SetNormalColor(normal);
        if (_warningColor is { } warning)
            element.SetWarningColor(warning);
        if (_skin is not null)
            element.SetSkin(_skin);
    }
}

/// <summary>Holds a window's title. A curved one takes its bend from here.</summary>
public sealed class UITitleDecorHolder : LocalizedHolder<DecoratedTitleComponent>
{
    [Authored] private float _radius = 600;

    /// <summary>The text's left and right side, in shares of the ribbon.</summary>
    [Authored] private Vector2 _textAnchorsX = new(0.15f, 0.85f);

    /// <summary>Its lower and upper side.</summary>
    [Authored] private Vector2 _textAnchorsY = new(0.55f, 0.95f);

    protected override void SetText(DecoratedTitleComponent element, string text) => element.SetText(text);

    protected override void ApplyHolderProperties(DecoratedTitleComponent element)
    {
        if (element.Owner.GetInChildren<CurvedText>(inactive: true) is { } curved)
        {
            curved.Radius = _radius;
            // Each field holds one axis, not one corner, so the pairs are crossed: the defaults
            // give (0.15, 0.55) and (0.85, 0.95).
            curved.Owner.Area!.Anchors = new Anchors(new Vector2(_textAnchorsX.X, _textAnchorsY.X), new Vector2(_textAnchorsX.Y, _textAnchorsY.Y));
        }
        // Sets the translated title. With an empty key it does nothing and the template's text
        // stays.
        base.ApplyHolderProperties(element);
    }
}
