using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class WandSelectedComponent : IComponent
{
    public override string ToString() => "Wand is selected";
}
