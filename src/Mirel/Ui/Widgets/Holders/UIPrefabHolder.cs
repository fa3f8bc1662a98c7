namespace Kernova.UI;

/// <summary>A place in a window that names a template. The widget is made in it when first asked for.</summary>
public abstract class UIPrefabHolderBase : Component
{
    [Authored]
    protected SceneObject? Prefab { get; set; }

    /// <summary>The widget is as large as its place.</summary>
    [Authored]
    protected bool FillHolderSize { get; set; }

    /// <summary>The widget turns and grows around the same point as its place.</summary>
    [Authored]
    protected bool OverridePivot { get; set; } = true;

    /// <summary>The place itself moves onto its anchors.</summary>
    [Authored]
    protected bool ClearHolderAnchoredPosition { get; set; }

    public SceneObject? ElementObj { get; protected set; }

    public bool IsInstantiated => ElementObj.IsAlive();

    public void Show(bool visible, bool onlyElement)
    {
        (onlyElement ? ElementObj : Owner).Alive()?.Active = visible;
    }

    public void Hide() => Owner.Active = false;

    public void DestroyElement() => ElementObj.Alive()?.Destroy();
}

public abstract class UIPrefabHolder<TElement> : UIPrefabHolderBase where TElement : Component
{
    private TElement? _element;

    /// <summary>The widget, if it has been made.</summary>
    [AlwaysAlive]
    protected TElement? Element => _element.Alive();

    /// <summary>Null when the template cannot serve; the log tells why.</summary>
    public TElement? GetOrInstantiate()
    {
        if (Element is { } there)
            return there;
        SceneObject? made = null;
        try
        {
            made = Prefab.Alive()?.Copy(Owner);
            if (made?.GetInChildren<TElement>(inactive: true) is not { } element)
            {
                EngineLog.Error($"Component {typeof(TElement).Name} not found in prefab {Prefab}");
                made?.Destroy();
                return null;
            }
            Fit(made);
            (ElementObj, _element) = (made, element);
            ApplyHolderProperties(element);
            return element;
        }
        catch (Exception e)
        {
            EngineLog.Error($"UIElementFromPrefab failed to load UI component {typeof(TElement).Name}!\n{e.Message}\n{e.StackTrace}");
            made?.Destroy();
            return null;
        }
    }

    /// <summary>A widget that was there already gives its place to one of the new template.</summary>
    public void ReplaceElement(SceneObject? prefab)
    {
        bool wasThere = IsInstantiated;
        DestroyElement();
        (Prefab, _element) = (prefab, null);
        if (wasThere)
            GetOrInstantiate();
    }

    /// <summary>Gives a new widget what the place says about it.</summary>
    protected virtual void ApplyHolderProperties(TElement element) { }

    private void Fit(SceneObject made)
    {
        if (made.Area is not { } area || Owner.Area is not { } place)
            return;
        if (OverridePivot)
            area.Pivot = place.Pivot;
        if (FillHolderSize)
            (area.Anchors, area.AnchoredPosition, area.SizeDelta) = (Anchors.Stretch, default, default);
        if (ClearHolderAnchoredPosition)
            place.AnchoredPosition = default;
    }
}

/// <summary>A holder whose widget has a text that follows the language.</summary>
public abstract class LocalizedHolder<TElement> : UIPrefabHolder<TElement> where TElement : Component
{
    [Authored]
    protected string LocalizationKey { get; set; } = "";

    public string GetLocalizationKey() => LocalizationKey;

    public void RefreshLocalizedText()
    {
        if (LocalizationKey.Length > 0 && Element is { } element)
            SetText(element, Localization.String(LocalizationKey));
    }

    protected abstract void SetText(TElement element, string text);

    protected override void ApplyHolderProperties(TElement element) => RefreshLocalizedText();

    protected override void OnCreated() => Localization.Instance.OnLocalizationUpdate += RefreshLocalizedText;

    protected override void OnDestroyed() => Localization.Instance.OnLocalizationUpdate -= RefreshLocalizedText;
}
