/*
 * Holds the number of collected coins, once for the state.
 */
namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class CollectedCoinsComponent : IComponent
{
    public int Count;

    public override string ToString() => $"Collected coins: {Count}";
}
