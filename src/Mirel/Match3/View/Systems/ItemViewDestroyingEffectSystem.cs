using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>How items go: alone, or drawn into the booster that their match has earned.</summary>
public sealed class ItemViewDestroyingEffectSystem(
    Contexts contexts, M3ViewPrefabs viewPrefabs, M3ViewHabits viewHabits, M3Settings settings, LevelRunParams runParams,
    IStretchAnimator scaleAnimator, IFallingMover fallingMover)
    : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private static readonly M3SoundEnum[] Ladder =
        [M3SoundEnum.Match1, M3SoundEnum.Match2, M3SoundEnum.Match3, M3SoundEnum.Match4, M3SoundEnum.Match5];

    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly StateContext _state = contexts.state;
    private readonly SceneObject _itemsHolder = ViewFacade.Elements;
    private readonly IMatch3ViewFactory _viewFactory = ViewFacade.ViewFactory;
    private readonly bool _collectGameCoins = runParams.CollectCoinsAtGametime;

    [AlwaysAlive]
    private GemBursts? Bursts => field = field.Alive() ?? viewPrefabs.GemBursts.Alive()?.Copy(_itemsHolder).Get<GemBursts>();

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.Destroying.Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasView: true, hasPosition: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        bool isGemDestroyed = false;
        foreach (var item in entities)
        {
            if (item.view.SceneObject.Alive() is not { } view || TryMerge(item, view))
                continue;
            if (item.isGem)
            {
                isGemDestroyed = true;
                Vanish(view, isTakenOver: item.hasFlyToLantern);
                if (!item.hasFlyToLantern)
                    Bursts?.Burst(item.color.Value, Configuration.ViewStyles.GetRainbowColor(item), view.Position);
            }
            else if (item.isCoin && !_collectGameCoins)
            {
                Vanish(view, isTakenOver: item.isCollectedToTarget);
            }
            else if (item.isBook)
            {
                BoardSounds.Play(M3SoundEnum.CollectBook);
            }
        }
        if (isGemDestroyed)
            PlayNextOfLadder();
    }

    /// <returns>False for an item that goes alone.</returns>
    private bool TryMerge(ItemsEntity item, SceneObject view)
    {
        if (!item.isMatched || FindMatch(item) is not { } match)
            return false;
        view.Get<IImpulseSpring>()?.DisableImpulses();
        if (!match.hasBoosterSpawn || _items.GetItemIn(match.position.Value) is not { } target)
            return false;
        Merge(item, view, target, match.boosterSpawn.Type);
        return true;
    }

    private ReactionsEntity? FindMatch(ItemsEntity item)
    {
        foreach (var reaction in _reactions.GetEntitiesWithPosition(item.position.Value))
        {
            if (reaction.hasMatchCell)
                return _reactions.GetEntitiesWithMatch(reaction.matchCell.MatchId).First;
        }
        return null;
    }

    /// <param name="isTakenOver">Another view shows where the item goes.</param>
    private void Vanish(SceneObject view, bool isTakenOver)
    {
        if (isTakenOver)
            view.Active = false;
        else
            ItemStretchable.TryStretchByCurve(view, viewHabits.GemsDestroingScale, ScaleDims.XY);
    }

    private void Merge(ItemsEntity item, SceneObject view, ItemsEntity target, BoosterType type)
    {
        var cell = item.position.Value;
        if (item == target)
        {
            ViewFacade.GetEffect(cell, EffectType.MatchSpawnCell);
            ItemStretchable.TryStretchByCurve(view, viewHabits.MatchEffect.GemBeforeRebornScale, ScaleDims.XY);
            BoosterSounds.PlayMatch(type);
        }
        else
        {
            DrawInto(view, ViewFacade.PositionToBoard(target.position.Value));
        }
        if (_viewFactory.GetDelayedExplosionEffect(0, -1) is not { } flash)
            return;
        flash.SetParent(_itemsHolder);
        flash.LocalPosition = ViewFacade.PositionToBoard(cell);
    }

    private void DrawInto(SceneObject view, Vector3 target)
    {
        scaleAnimator.ResetFallingStretch(view);
        var placement = view.Get<IItemPlacement>();
        fallingMover.Reset(placement);
        var start = placement?.Position ?? view.LocalPosition;
        ConstrictionAnimator.AddToItemObject(view, target, settings.DestroyTime, viewHabits.MatchEffect);
        ConstrictionHighlightAnimator.Show(start, target, settings.DestroyTime);
    }

    /// <summary>Each match within one move sounds higher than the last.</summary>
    private void PlayNextOfLadder()
    {
        int strike = _state.hasCurrentMatchStrike ? _state.currentMatchStrike.Count + 1 : 1;
        _state.ReplaceCurrentMatchStrike(strike);
        BoardSounds.Play(Ladder[Math.Min(strike, Ladder.Length) - 1]);
    }
}
