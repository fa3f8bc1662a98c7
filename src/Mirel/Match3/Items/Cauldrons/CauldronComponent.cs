/*
 * Marks one cell of a cauldron; the main part carries the view.
 */
namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class CauldronComponent : IComponent
{
    public bool IsMainPart;

    public override string ToString() => IsMainPart ? "Cauldron" : "Cauldron part";
}
