namespace Kernova.UI;

/// <summary>Brings its object in front of or behind its neighbours, for as long as it is switched on.</summary>
public sealed class CanvasComponent : Component
{
    [Authored] private int _sortingOrder = 1;

    private Canvas? _canvas;

    protected override void OnEnabled()
    {
        _canvas = Owner.Add<Canvas>();
        (_canvas.HasOwnOrder, _canvas.Order) = (true, _sortingOrder);
    }

    protected override void OnDisabled() => _canvas.Alive()?.DestroyNow();
}
