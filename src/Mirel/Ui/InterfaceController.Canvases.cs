namespace Kernova.UI;

/// <summary>Canvases, their touches, and places on them.</summary>
public sealed partial class InterfaceController
{
    [Authored] private Camera? _interfaceCamera;

    /// <summary>For elements with a canvas of their own, such as the main bar.</summary>
    [Authored] private SceneObject? _noCanvasHolder;

    [Authored] private SceneObject? _canvasCommon;
    [Authored] private SceneObject? _canvasOnTop;
    [Authored] private SceneObject? _flyingObjectCanvas;

    [AlwaysAlive]
    public Camera? InterfaceCamera => _interfaceCamera.Alive();

    [AlwaysAlive]
    public Canvas? WindowCanvas => _canvasCommon.Alive()?.Get<Canvas>();

    public bool IsTimePaused => Time.Scale == 0;

    public bool IsInterfaceRaycastsEnabled
    {
        get => RaycasterOf(_canvasCommon) is { IsRaycastsEnabled: true };
        set => EnableRaycasts(_canvasCommon, value);
    }

    public bool IsPriorityInterfaceRaycastsEnabled
    {
        get => RaycasterOf(_canvasOnTop) is { IsRaycastsEnabled: true };
        set => EnableRaycasts(_canvasOnTop, value);
    }

    /// <summary>In units of the interface.</summary>
    public Vector2 CanvasResolution => _canvasCommon.Alive()?.Area?.Size ?? Engine.InterfaceCamera.ScreenSize;

    public void ShowCanvas(bool visible)
    {
        foreach (var canvas in (ReadOnlySpan<SceneObject?>)[_canvasCommon, _canvasOnTop])
            canvas.Alive()?.Active = visible;
    }

    public void TimePause(bool isPaused) => Time.Scale = isPaused ? 0 : 1;

    /// <summary>Components of one kind under a touch, topmost first.</summary>
    public static IEnumerable<T> GetRaycastedUI<T>(ExtendedGraphicRaycaster raycaster, TouchEvent touch) where T : class =>
        raycaster.FindAll(touch).Select(static hit => hit.Target.Alive()?.Get<T>()).OfType<T>();

    /// <summary>Lies over everything from now on, where it is.</summary>
    public void AddFlyingObject(SceneObject flying) => flying.SetParent(_flyingObjectCanvas, keepWorld: true);

    /// <summary>A share of the screen in units of the interface, from the lower left.</summary>
    public Vector2 ViewportToScreen(Vector2 viewport) => viewport * CanvasResolution;

    public Vector3 WorldToScreen(Vector3 world, float z)
    {
        var viewport = MainCamera?.WorldToViewport(world) ?? default;
        return new Vector3(ViewportToScreen(new Vector2(viewport.X, viewport.Y)), z);
    }

    private static ExtendedGraphicRaycaster? RaycasterOf(SceneObject? canvas) => canvas.Alive()?.Get<ExtendedGraphicRaycaster>();

    private static void EnableRaycasts(SceneObject? canvas, bool enabled)
    {
        RaycasterOf(canvas)?.IsRaycastsEnabled = enabled;
    }

    private void SetElementParent(UIBaseElement element, string key)
    {
        var parent = element.Get<Canvas>() is not null ? _noCanvasHolder
            : JConfigWindowSetups.Instance.OnTop.Contains(key) ? _canvasOnTop
            : _canvasCommon;
        element.Owner.SetParent(parent.Alive());
    }
}
