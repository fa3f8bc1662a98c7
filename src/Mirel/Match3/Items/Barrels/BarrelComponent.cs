namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class BarrelComponent : IComponent
{
    public MidItemType SpawnType;
    public int SpawnIndex = -1;

    public override string ToString() => $"Barrel [{SpawnType}]";
}
