/*
 * Links an item to its ice: both carry the same indexed Id.
 */
namespace Match3.ECS.Components;

[Items, ItemStates]
public sealed class IcedComponent : IComponent
{
    [EntityIndex]
    public int Id;

    public override string ToString() => $"Ice'{Id}";
}
