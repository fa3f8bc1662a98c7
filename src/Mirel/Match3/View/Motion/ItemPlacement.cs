namespace Match3.ECS.View;

/// <summary>The placement of views that nothing shakes.</summary>
public sealed class ItemPlacement : Component, IItemPlacement
{
    public Vector3 Position
    {
        get => Owner.LocalPosition;
        set => Owner.LocalPosition = value;
    }
}
