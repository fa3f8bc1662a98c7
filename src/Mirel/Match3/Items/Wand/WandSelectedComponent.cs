/*
 * Marks the wand as selected through one unique, data-free State flag.
 */
namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class WandSelectedComponent : IComponent
{
    public override string ToString() => "Wand is selected";
}
