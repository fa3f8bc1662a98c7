namespace Match3.ECS.Components.Items.Elements;

[Reactions]
public sealed class FrogToteBooster : IComponent
{
    public BoosterType DropType;

    public override string ToString() => $"tote: {DropType}";
}
