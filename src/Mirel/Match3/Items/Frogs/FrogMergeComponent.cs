namespace Match3.ECS.Components.Items;

[Items]
public sealed class FrogMergeComponent : IComponent
{
    public override string ToString() => "frog merge";
}
