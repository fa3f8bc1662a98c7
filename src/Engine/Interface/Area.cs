using System.Numerics;

namespace Engine;

/// <summary>The rectangle of an object among the interface, computed from its anchors and its parent when read.</summary>
public sealed class Area : Component
{
    public Vector3 LocalPosition { get; set; }

    /// <summary>From its anchors to its pivot.</summary>
    public Vector2 AnchoredPosition { get; set; }

    private protected override void OnAttached() => Owner.Area = this;
}
