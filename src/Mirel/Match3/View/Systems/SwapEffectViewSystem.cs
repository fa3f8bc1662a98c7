using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Two items swap: one passes over the other, and a streak marks the swap that earns nothing.</summary>
public sealed class SwapEffectViewSystem(Contexts contexts, M3ViewHabits viewHabits, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private static readonly Matcher<ItemsEntity> Swapped = ItemsMatcher.AllOf(ItemsMatcher.Swapping, ItemsMatcher.Moving);

    private readonly Group<ItemsEntity> _swapped = contexts.items.GetGroup(Swapped);

    /// <summary>By swap, whether it makes a match.</summary>
    private readonly Dictionary<int, bool> _examinedSwaps = [];

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(Swapped.Added(), Swapped.Removed());

    protected override bool Filter(ItemsEntity entity) => entity.hasMoving;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        bool isSwap = false, isSwapBack = false;
        foreach (var item in entities)
        {
            if (item.hasView && item.view.SceneObject.Alive() is { } view)
            {
                var curve = item.isSwappingDominant ? viewHabits.GemSwapOver : viewHabits.GemSwapUnder;
                ItemStretchable.TryStretchByCurveWithDuration(view, curve, settings.SwapTime);
                if ((!item.hasSwapping || (item.CanMatch() && !MakesMatch(item.swapping.SwapId))) && view.Get<IItemPlacement>() is { } placement)
                    ConstrictionHighlightAnimator.Show(
                        placement.Position, ViewFacade.PositionToBoard(item.position.Value), BoardTime.SecondsUntil(item.moving.CompleteTick));
            }
            isSwap |= item.hasSwapping;
            isSwapBack |= !item.hasSwapping;
        }
        _examinedSwaps.Clear();
        if (isSwap)
            BoardSounds.Play(M3SoundEnum.Swap);
        if (isSwapBack)
            BoardSounds.Play(M3SoundEnum.SwapBack);
    }

    private bool MakesMatch(int swapId)
    {
        if (_examinedSwaps.TryGetValue(swapId, out bool matches))
            return matches;
        foreach (var item in _swapped)
            matches |= item.swapping.SwapId == swapId && item.CanMatch() && (item.hasBooster || new MatchUnit(item).CheckIfMatched());
        return _examinedSwaps[swapId] = matches;
    }
}
