namespace Match3.ECS.View;

/// <summary>
/// Hides what of a view still lies beyond an edge of the board: new things slide in from behind the frame, and what falls through
/// a portal sinks into one and grows out of the other.
/// </summary>
public sealed class EdgeMask : Mask
{
    private const float Endless = 1000;

    private Edge _edge, _otherEdge;

    /// <summary>An edge that the view crosses.</summary>
    /// <param name="Place">Within the view's parent, like the view's own.</param>
    /// <param name="Inwards">One unit towards the side that is seen.</param>
    public readonly record struct Edge(Vector2 Place, Vector2 Inwards);

    protected override Rect Window
    {
        get
        {
            var place = new Vector2(Owner.LocalPosition.X, Owner.LocalPosition.Y);
            var edge = Vector2.DistanceSquared(place, _otherEdge.Place) < Vector2.DistanceSquared(place, _edge.Place) ? _otherEdge : _edge;
            var toEdge = (edge.Place - place) / new Vector2(Owner.LocalScale.X, Owner.LocalScale.Y);
            return Rect.FromCorners(
                new Vector2(edge.Inwards.X > 0 ? toEdge.X : -Endless, edge.Inwards.Y > 0 ? toEdge.Y : -Endless),
                new Vector2(edge.Inwards.X < 0 ? toEdge.X : Endless, edge.Inwards.Y < 0 ? toEdge.Y : Endless));
        }
    }

    public static void Cover(SceneObject view, Edge edge) => Cover(view, edge, edge);

    /// <summary>The view jumps from one edge to the other.</summary>
    public static void Cover(SceneObject view, Edge edge, Edge otherEdge)
    {
        var mask = view.GetOrAdd<EdgeMask>();
        (mask._edge, mask._otherEdge, mask.Enabled) = (edge, otherEdge, true);
    }

    public static void Uncover(SceneObject view)
    {
        view.Get<EdgeMask>()?.Enabled = false;
    }
}
