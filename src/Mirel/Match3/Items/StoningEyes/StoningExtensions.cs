namespace Match3.ECS.Extensions;

internal static class StoningExtensions
{
    /// <summary>What something else holds already can't turn to stone.</summary>
    public static bool CanBeStoned(this ItemsEntity item) => (!item.isLocked || item.hasStoned) && (item.isCanFall || item.hasCauldronIngredient);
}
