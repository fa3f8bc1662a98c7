/*
 * Tags a booster that was made by an injection.
 */
namespace Match3.ECS.Components.Items;

[Items]
public sealed class InjectedBoosterComponent : IComponent
{
    public override string ToString() => "injected booster";
}
