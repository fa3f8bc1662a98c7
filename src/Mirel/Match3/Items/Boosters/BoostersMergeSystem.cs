using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>Two boosters swapped with each other become one greater effect on the target's cell.</summary>
public sealed class BoostersMergeSystem(Contexts contexts, IPersistenceProvider persistence, M3Settings settings)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    /// <summary>Keeps a cell closed a little longer than the rocket needs to start.</summary>
    private const int RocketReserveTicks = 3;

    private readonly ItemsContext _items = contexts.items;
    private readonly StateContext _state = contexts.state;
    private readonly BoardContext _board = contexts.board;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly RecordingContext _recording = contexts.recording;

    private int MergeTicks => settings.SwapTicks + settings.DestroyTicks;

    private int FrogTicks => (int)((settings.FrogTurnDuration + settings.FrogReadyPhaseDuration + settings.FrogJumpStartDuration) * settings.TickRate);

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.Swap.Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasSwap;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var swap in entities)
        {
            if (_items.GetItemIn(swap.position.Value) is not { hasBooster: true } source
                || _items.GetItemIn(swap.swap.TargetPosition) is not { hasBooster: true } target
                || source == target || !source.CanSwap() || !target.CanSwap()
                || !_board.IsPassableStep(swap.position.Value, swap.swap.TargetPosition))
                continue;
            MergeBoosters(source, target);
            ProcessInteractionMove(swap, source, target);
        }
    }

    /// <summary>Which of the two was dragged only decides where it happens.</summary>
    private void MergeBoosters(ItemsEntity source, ItemsEntity target)
    {
        var (from, to) = (source.position.Value, target.position.Value);
        var (leading, other) = RankOf(source) < RankOf(target) ? (target, source) : (source, target);
        M3SoundEnum? sound = M3SoundEnum.BombMatch;
        switch (leading)
        {
            case { IsRainbow: true } when other.IsRainbow:
                RainbowAndRainbow(source, target);
                sound = M3SoundEnum.RainbowDoubleActivation;
                break;
            case { IsRainbow: true }:
                RainbowAndOther(leading, other, to);
                sound = null;
                break;
            case { IsFrog: true } when other.IsFrog:
                FrogAndFrog(source, target);
                break;
            case { IsFrog: true }:
                FrogAndBombOrRocket(leading, other, from, to);
                break;
            case { IsBomb: true } when other.IsBomb:
                BombAndBomb(source, target);
                break;
            case { IsBomb: true }:
                BombAndRocket(leading, other, from, to);
                break;
            case { IsRocket: true } when other.IsRocket:
                RocketAndRocket(source, target);
                break;
            default:
                source.StartDestroy(MergeTicks);
                target.StartDestroy(MergeTicks);
                sound = null;
                Log.Error($"Unknown boosters merge: {source.booster.Type} & {target.booster.Type}");
                break;
        }
        if (sound is { } played)
            BoardSounds.Play(played);
        source.MarkAsReadyToCollectBooster();
        target.MarkAsReadyToCollectBooster();
    }

    private static int RankOf(ItemsEntity booster) => booster switch
    {
        { IsRainbow: true } => 3,
        { IsFrog: true } => 2,
        { IsBomb: true } => 1,
        _ => 0,
    };

    private void RainbowAndRainbow(ItemsEntity movedRainbow, ItemsEntity targetRainbow)
    {
        var (from, to) = (movedRainbow.position.Value, targetRainbow.position.Value);
        _cellStates.OccupyDelayed(from, settings.DoubleRainbowExplosionDelayTicks);
        _cellStates.OccupyDelayed(to, settings.DoubleRainbowExplosionDelayTicks);
        movedRainbow.isDestroyed = true;
        targetRainbow.isDestroyed = true;
        _reactions.CreateBurst(to, BurstType.DoubleRainbow).AddPreviousPosition(from);
        _items.CreateDummyReadyToCollectBooster(to, BoosterTargetType.RainbowAndRainbow);
    }

    private void RainbowAndOther(ItemsEntity rainbow, ItemsEntity otherBooster, IntVector2 interactionPosition)
    {
        var spread = _reactions.CreateRainbowSpread(interactionPosition, SpreadTarget.Gem, otherBooster.booster.Type);
        if (GetColorForRainbowBoostersSpread() is { } color)
            spread.AddColor(color);
        rainbow.StartDestroy(MergeTicks);
        otherBooster.StartDestroy(MergeTicks);
        _cellStates.OccupyDelayed(rainbow.position.Value, settings.RainbowItemsTotalExplosionTicks);
        _cellStates.OccupyDelayed(otherBooster.position.Value, settings.RainbowItemsTotalExplosionTicks);
        BoosterTargetType? pair = otherBooster switch
        {
            { IsBomb: true } => BoosterTargetType.RainbowAndBomb,
            { IsFrog: true } => BoosterTargetType.RainbowAndFrog,
            { IsRocket: true } => BoosterTargetType.RainbowAndRocket,
            _ => null,
        };
        if (pair is { } type)
            _items.CreateDummyReadyToCollectBooster(interactionPosition, type);
        else
            Log.Error("Unknown booster target type");
    }

    private void FrogAndFrog(ItemsEntity sourceFrog, ItemsEntity targetFrog)
    {
        var target = targetFrog.position.Value;
        sourceFrog.StartDestroy(MergeTicks);
        targetFrog.StartDestroy(MergeTicks);
        targetFrog.isFrogMerge = true;
        for (int i = 0; i < 3; i++)
            _reactions.CreateFrogJump(target);
        _cellStates.OccupyDelayed(sourceFrog.position.Value, settings.DoubleFrogActivationDelayTicks + settings.SwapTicks + FrogTicks);
        _items.CreateDummyReadyToCollectBooster(target, BoosterTargetType.FrogAndFrog);
    }

    private void FrogAndBombOrRocket(ItemsEntity frog, ItemsEntity otherBooster, IntVector2 source, IntVector2 target)
    {
        var jump = _reactions.CreateFrogJump(target);
        jump.AddFrogToteBooster(otherBooster.booster.Type);
        jump.StartDelay(MergeTicks);
        frog.StartDestroy(MergeTicks);
        frog.isFrogMerge = true;
        otherBooster.StartDestroy(MergeTicks);
        _cellStates.OccupyDelayed(target, MergeTicks + FrogTicks);
        _cellStates.OccupyDelayed(source, MergeTicks + FrogTicks);
        _items.CreateDummyReadyToCollectBooster(target, otherBooster.IsBomb ? BoosterTargetType.BombAndFrog : BoosterTargetType.RocketAndFrog);
    }

    private void BombAndBomb(ItemsEntity sourceBomb, ItemsEntity targetBomb)
    {
        int delay = settings.DoubleBombActivationDelayTicks + settings.SwapTicks;
        var target = targetBomb.position.Value;
        sourceBomb.StartDestroy(delay);
        targetBomb.StartDestroy(delay);
        _reactions.CreateBurst(target, BurstType.DoubleBomb).StartDelay(delay);
        _cellStates.OccupyDelayed(sourceBomb.position.Value, delay);
        _items.CreateDummyReadyToCollectBooster(target, BoosterTargetType.BombAndBomb);
    }

    private void BombAndRocket(ItemsEntity bomb, ItemsEntity rocket, IntVector2 source, IntVector2 target)
    {
        rocket.StartDestroy(MergeTicks);
        bomb.StartDestroy(MergeTicks);
        _reactions.CreateBurst(target, BurstType.DoubleRocketEnforced).StartDelay(MergeTicks);
        _cellStates.OccupyDelayed(source, MergeTicks + RocketReserveTicks);
        _cellStates.OccupyDelayed(target, MergeTicks + RocketReserveTicks);
        _items.CreateDummyReadyToCollectBooster(target, BoosterTargetType.RocketAndBomb);
    }

    private void RocketAndRocket(ItemsEntity sourceRocket, ItemsEntity targetRocket)
    {
        var target = targetRocket.position.Value;
        sourceRocket.StartDestroy(MergeTicks);
        targetRocket.StartDestroy(MergeTicks);
        _reactions.CreateBurst(target, BurstType.DoubleRocket).StartDelay(MergeTicks);
        _cellStates.OccupyDelayed(target, MergeTicks + RocketReserveTicks);
        _items.CreateDummyReadyToCollectBooster(target, BoosterTargetType.RocketAndRocket);
    }

    /// <summary>The commonest colour that the level does not ask for, so that the wanted gems stay for matches.</summary>
    private ElementColor? GetColorForRainbowBoostersSpread()
    {
        var gems = _items.GetColorGems();
        var wanted = _state.GetLevelTargetColors();
        var colors = gems.Where(gem => !wanted.Contains(gem.color.Value)).GetColorListSortedByQuantity();
        if (colors.Count == 0)
            colors = gems.GetColorListSortedByQuantity();
        return colors.Count == 0 ? null : colors[0];
    }

    private void ProcessInteractionMove(ReactionsEntity swap, ItemsEntity source, ItemsEntity target)
    {
        var (from, to) = (swap.position.Value, swap.swap.TargetPosition);
        source.isSwapBlocked = true;
        source.isFallBlocked = true;
        source.MoveTo(to, settings.SwapTicks);
        source.isBoostersMerge = true;
        source.RemoveBooster();
        target.RemoveBooster();
        _recording.CreateRecordEntity(_state.tick.Current, from).AddRecordSwap(to);
        persistence.UpdateRecord(_recording);
        swap.Destroy();
        _state.CreatePlayerMove();
    }
}
