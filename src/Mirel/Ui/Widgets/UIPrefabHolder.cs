using Engine;

namespace Kernova.UI;

/// <summary>A place in a window that names a template. The widget is made in it when first asked for.</summary>
public abstract class UIPrefabHolderBase : Component
{
    [Authored]
    protected SceneObject? Prefab { get; set; }

    /// <summary>The widget is as large as its place.</summary>
    [Authored]
    protected bool FillHolderSize { get; set; }

    public SceneObject? ElementObj { get; protected set; }

    public void Show(bool visible, bool onlyElement)
    {
        if ((onlyElement ? ElementObj : Owner).Alive() is { } shown)
            shown.Active = visible;
    }

    public void Hide() => Owner.Active = false;
}

public abstract class UIPrefabHolder<TElement> : UIPrefabHolderBase where TElement : Component
{
    private TElement? _element;

    /// <summary>Null when the template cannot serve; the log tells why.</summary>
    public TElement? GetOrInstantiate()
    {
        if (_element.Alive() is { } there)
            return there;
        var made = Prefab.Alive()?.Copy(Owner);
        if (made?.GetInChildren<TElement>(inactive: true) is not { } element)
        {
            EngineLog.Error($"Component {typeof(TElement).Name} not found in prefab {Prefab}");
            made?.Destroy();
            return null;
        }
        if (FillHolderSize && made.Area is { } area)
            (area.Anchors, area.AnchoredPosition, area.SizeDelta) = (Anchors.Stretch, default, default);
        (ElementObj, _element) = (made, element);
        ApplyHolderProperties(element);
        return element;
    }

    protected virtual void ApplyHolderProperties(TElement element) { }
}

/// <summary>Holds a button whose caption follows the language.</summary>
public sealed class UIButtonHolder : UIPrefabHolder<UIAbstractButton>
{
    [Authored] private string _localizationKey = "";

    protected override void ApplyHolderProperties(UIAbstractButton element) => RefreshLocalizedText();

    protected override void OnCreated() => Localization.Instance.OnLocalizationUpdate += RefreshLocalizedText;

    protected override void OnDestroyed() => Localization.Instance.OnLocalizationUpdate -= RefreshLocalizedText;

    private void RefreshLocalizedText()
    {
        if (_localizationKey.Length > 0 && ElementObj.Alive()?.GetInChildren<UIAbstractButton>(inactive: true) is { } button)
            button.SetText(Localization.String(_localizationKey));
    }
}
