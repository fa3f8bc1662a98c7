namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class DarknessExpansionNeededComponent : IComponent
{
    public override string ToString() => "Need Darkness expansion";
}
