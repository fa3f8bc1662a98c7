/*
 * Ties a front item to a gate's colour and to its turn, lowest Index first, among gates of that
 * colour.
 */
namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class GatesComponent : IComponent
{
    public int Index;
    public ElementColor Color;

    public override string ToString() => $"Gates'{Index}";
}
