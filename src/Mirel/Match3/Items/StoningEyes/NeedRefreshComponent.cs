namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class NeedRefreshComponent : IComponent
{
    public override string ToString() => "need refresh";
}
