using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>The wand explodes one cell of the player's choice and costs no move.</summary>
public sealed class ProcessWandSystem(Contexts contexts, M3Settings settings, IPersistenceProvider persistence)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly StateContext _state = contexts.state;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly RecordingContext _recording = contexts.recording;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.WandUsedListener);

    private int ToolHitDelayTicks => (int)(settings.WandHitDelay * settings.TickRate);

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.WandUsed.Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { isWandUsed: true, hasPosition: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        // One is paid for. A second tap can come before the first has put the wand away.
        bool isUsed = false;
        foreach (var request in entities)
        {
            var cell = request.position.Value;
            request.Destroy();
            if (isUsed || !_contexts.CanUseWandAt(cell))
                continue;
            isUsed = true;
            UseWand(cell);
        }
    }

    private void UseWand(IntVector2 cell)
    {
        // What holds or covers a rainbow takes the blow for it. The explosion locks its item, so this is asked before.
        var rainbow = _items.GetItemIn(cell) is { IsRainbow: true, isCovered: false, isLocked: false, hasIced: false } free ? free : null;
        _contexts.CreateExplosionIn(cell, ToolHitDelayTicks, ToolHitDelayTicks + 1, DestructionSource.Undefined);
        if (rainbow is not null)
        {
            rainbow.StartDestroy(ToolHitDelayTicks);
            _reactions.CreateRainbowSpread(cell, SpreadTarget.TargetedGem, BoosterType.Undefined).StartDelay(ToolHitDelayTicks);
        }
        _state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
        _recording.CreateRecordEntity(_state.tick.Current, cell).isRecordWand = true;
        persistence.UpdateRecord(_recording);
        _listeners.Tell<IWandUsedListener>(listener => listener.OnWandUsed(cell));
    }
}
