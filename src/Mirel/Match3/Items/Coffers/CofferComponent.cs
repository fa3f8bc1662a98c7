/*
 * Marks a front item as a coffer; its level counts from 1.
 */
namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class CofferComponent : IComponent
{
    public int Level;

    public override string ToString() => $"Coffer'{Level}";
}
