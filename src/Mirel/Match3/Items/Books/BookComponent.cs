namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class BookComponent : IComponent
{
    public override string ToString() => "Book";
}
