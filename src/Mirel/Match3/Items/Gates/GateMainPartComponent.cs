/*
 * Marks the front item through which a gate takes keys and has its locks counted.
 */
namespace Match3.ECS.Components.State;

[FrontItems]
public sealed class GateMainPartComponent : IComponent
{
    public override string ToString() => "GateMainPart";
}
