namespace Kernova.UI;

/// <summary>Moves its object to a place once it starts: templates can keep it where it is easy to draw.</summary>
[Requires(typeof(Area))]
public sealed class ResetAnchorPositionComponent : Component
{
    [Authored] private Vector2 _anchoredPosition;

    public void ResetAnchor() => Owner.Area!.AnchoredPosition = _anchoredPosition;

    protected override void OnStart() => ResetAnchor();
}
