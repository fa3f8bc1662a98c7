using Match3.ECS.Components;

namespace Match3.ECS.Extensions;

/// <summary>The covers and blockers that lie over a cell's item.</summary>
public static class FrontItemsExtensions
{
    private static readonly Matcher<FrontItemsEntity> Busy =
        FrontItemsMatcher.AnyOf(FrontItemsMatcher.Moving, FrontItemsMatcher.Destroying, FrontItemsMatcher.Destroyed);

    public static FrontItemsEntity CreateFrontItem(this FrontItemsContext context, IntVector2 position)
    {
        var item = context.CreateEntity();
        item.AddPosition(position);
        item.AddLayer(ItemLayer.Front);
        return item;
    }

    public static FrontItemsEntity CreateChain(this FrontItemsContext context, IntVector2 position, int lives)
    {
        var item = context.CreateFrontItem(position);
        item.isChain = true;
        item.AddLives(lives);
        return item;
    }

    public static FrontItemsEntity CreateBox(this FrontItemsContext context, IntVector2 position, int level)
    {
        var item = context.CreateFrontItem(position);
        item.isBox = true;
        item.AddLives(level);
        return item;
    }

    public static FrontItemsEntity CreateLantern(this FrontItemsContext context, IntVector2 position, ElementColor color, int lives, int order)
    {
        var item = context.CreateFrontItem(position);
        item.AddLantern(color, order);
        item.AddHits(0);
        item.AddLives(lives);
        return item;
    }

    public static FrontItemsEntity CreateCoffer(this FrontItemsContext context, IntVector2 position, int level)
    {
        var item = context.CreateFrontItem(position);
        item.AddCoffer(level);
        return item;
    }

    public static FrontItemsEntity CreateAmber(this FrontItemsContext context, IntVector2 position, int level)
    {
        var item = context.CreateFrontItem(position);
        item.isAmber = true;
        item.AddLives(level);
        return item;
    }

    /// <summary>Only its frame has lives.</summary>
    public static FrontItemsEntity CreateMrSpirit(this FrontItemsContext context, IntVector2 position)
    {
        var item = context.CreateFrontItem(position);
        item.isMrSpirit = true;
        return item;
    }

    public static FrontItemsEntity CreateSpiritFrame(this FrontItemsContext context, IntVector2 position, int level)
    {
        var item = context.CreateFrontItem(position);
        item.isSpiritFrame = true;
        item.AddLives(level);
        return item;
    }

    public static FrontItemsEntity CreateDarkness(this FrontItemsContext context, IntVector2 position)
    {
        var item = context.CreateFrontItem(position);
        item.isDarkness = true;
        return item;
    }

    public static FrontItemsEntity CreateAmethyst(this FrontItemsContext context, IntVector2 position, IntVector2 size)
    {
        var item = context.CreateFrontItem(position);
        item.isAmethyst = true;
        item.AddSize(size);
        return item;
    }

    public static FrontItemsEntity CreateGate(this FrontItemsContext context, IntVector2 position, int index, ElementColor color)
    {
        var item = context.CreateFrontItem(position);
        item.AddGates(index, color);
        return item;
    }

    public static FrontItemsEntity CreateGateMainPart(this FrontItemsContext context, IntVector2 position, int index, ElementColor color, int lives)
    {
        var item = context.CreateGate(position, index, color);
        item.AddLives(lives);
        item.isGateMainPart = true;
        return item;
    }

    public static FrontItemsEntity CreateMrSludger(this FrontItemsContext context, IntVector2 position)
    {
        var item = context.CreateFrontItem(position);
        item.isMrSludger = true;
        return item;
    }

    public static IEnumerable<FrontItemsEntity> GetItemsIn(this FrontItemsContext context, IntVector2 position)
    {
        foreach (var item in context.GetEntitiesWithPosition(position))
        {
            if (!item.isDestroyed)
                yield return item;
        }
    }

    public static FrontItemsEntity? GetItemIn(this FrontItemsContext context, IntVector2 position)
    {
        foreach (var item in context.GetEntitiesWithPosition(position))
        {
            if (!item.isDestroyed)
                return item;
        }
        return null;
    }

    public static FrontItemsEntity? GetItemIn(this FrontItemsContext context, IntVector2 position, Func<FrontItemsEntity, bool> condition) =>
        context.GetItemsIn(position).FirstOrDefault(condition);

    /// <summary>Whether anything lies there that keeps the cell's item locked, or the cell closed.</summary>
    public static bool IsCovered(this FrontItemsContext context, IntVector2 position) =>
        context.GetItemIn(position, static item => item is { isMrSludger: true } or { Kind.CoversItem: true }) is not null
        || context.GetGroup(FrontItemsMatcher.Amethyst).Any(amethyst => !amethyst.isDestroyed && amethyst.CoveredPositions().Contains(position));

    public static IEnumerable<IntVector2> CoveredPositions(this FrontItemsEntity frontItem) =>
        frontItem.position.Value.CellsUpFrom(frontItem.hasSize ? frontItem.size.Value : IntVector2.One);

    /// <summary>Whether the look of a stoning eye ends here.</summary>
    public static bool IsEyeBlocker(this FrontItemsContext context, IntVector2 position) =>
        context.GetItemIn(position, static item => item.Kind is { IsShell: true }) is not null;

    public static bool IsActive(this FrontItemsContext frontItems) => frontItems.GetGroup(Busy).Count > 0;

    public static void MoveTo(this FrontItemsEntity entity, IntVector2 position, int duration)
    {
        entity.ReplacePosition(position);
        entity.ReplaceMoving(ComponentExtensions.TickIn(duration));
    }

    /// <summary>Once only, unlike that of items in the middle layer.</summary>
    public static void StartDestroy(this FrontItemsEntity frontItem, int delay) => frontItem.AddDestroying(ComponentExtensions.TickIn(delay));

    public static void AddHit(this FrontItemsEntity entity) => entity.ReplaceHits(entity.hasHits ? entity.hits.Value + 1 : 1);

    /// <summary>Until then an amber takes no further hit.</summary>
    public static void SetExtraResistance(this FrontItemsEntity frontItem, int delay) =>
        frontItem.ReplaceExtraResistance(ComponentExtensions.TickIn(delay));

    public static bool HasActiveResistance(this FrontItemsEntity frontItem) =>
        frontItem.hasExtraResistance && Contexts.CurrentTick < frontItem.extraResistance.CompleteTick;
}
