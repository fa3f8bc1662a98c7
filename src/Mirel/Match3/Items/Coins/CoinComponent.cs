/*
 * Marks an item as a coin and holds no data.
 */
namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class CoinComponent : IComponent
{
    public override string ToString() => "Coin";
}
