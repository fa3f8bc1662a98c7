namespace Match3.ECS.Components.Items;

[FrontItems, Items]
public sealed class MovingByConveyorComponent : IComponent
{
    public override string ToString() => "moving by conveyor";
}
