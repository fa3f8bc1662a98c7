namespace Mirel.Tutorial;

/// <summary>An element of an open window, or of the main bar.</summary>
/// <param name="elementPath">Below the window; what can't be found means the window itself.</param>
public sealed class TargetFromUi(string setupKey, string? elementPath, RectSizeProvider sizeProvider, Vector2 centerOffset)
    : TargetRectProvider(sizeProvider, centerOffset)
{
    private SceneObject? _targetRectTransform;

    public override Rect? GetViewportRect()
    {
        if (!_targetRectTransform.IsAlive())
            _targetRectTransform = Find();
        if (_targetRectTransform.Alive() is not { ActiveInTree: true, Area: { } area } element || Canvas.Around(element) is not { } canvas)
            return null;
        var found = canvas.TouchCamera.Alive() is { } camera ? WorldToViewport(camera, area.WorldRect) : canvas.Root.CanvasToViewport(area);
        return Rect.Around(found.Center + CenterOffset / InterfaceCamera.Reference, SizeProvider.GetViewportSize(found.Size));
    }

    public override void FocusCamera(bool focus, Vector2 offset)
    {
    }

    public override void OnHighlightedZoneClick()
    {
        if (_targetRectTransform.Alive() is not { } target)
            Log.Error(this, "Tutor error! Target rectTransform is null.");
        else if (FindClickable(target) is { } button)
            Touches.Click(button);
    }

    private SceneObject? Find() =>
        InterfaceController.Instance.GetActiveWindow(setupKey)?.Owner is { } window
            ? (elementPath.IsFilled() ? window.Find(elementPath) : null) ?? window
            : null;

    /// <summary>The element itself, else a control within it, else the one that it belongs to.</summary>
    private static SceneObject? FindClickable(SceneObject element) => element.Get<ITouchClick>() is not null
        ? element
        : element.GetAllInChildren<Control>().Find(static control => control is ITouchClick)?.Owner ?? FindClickableAbove(element);

    private static SceneObject? FindClickableAbove(SceneObject element)
    {
        for (var above = element.Parent; above is not null; above = above.Parent)
        {
            if (above.Get<Control>() is ITouchClick)
                return above;
        }
        return null;
    }
}
