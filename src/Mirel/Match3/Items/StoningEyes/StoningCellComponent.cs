namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class StoningCellComponent : IComponent
{
    [EntityIndex]
    public int EyeId;

    public override string ToString() => $"StoneCell[{EyeId}]";
}
