namespace Match3.ECS.Components.Items;

[Items]
public sealed class BoostersMergeComponent : IComponent
{
    public override string ToString() => "boosters merge";
}
