/*
 * Tells a conveyor piece's next cell and its direction, which needn't point at that cell across a
 * gap.
 */
namespace Match3.ECS.Components.Items.Elements;

[BackItems]
public sealed class ConveyorComponent : IComponent
{
    public IntVector2 TargetPoint;
    public IntVector2 StepDirection;

    public override string ToString() => $"Conveyor +{StepDirection}";
}
