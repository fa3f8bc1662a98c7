/*
 * Marks an ingredient; its index picks the picture, counting from 1.
 */
namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class CauldronIngredientComponent : IComponent
{
    public int Index;

    public override string ToString() => $"Ingredient'{Index}";
}
