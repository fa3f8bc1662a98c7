using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class DarknessExpansionNeededComponent : IComponent
{
    public override string ToString() => "Need Darkness expansion";
}
