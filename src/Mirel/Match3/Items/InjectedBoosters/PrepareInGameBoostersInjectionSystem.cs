/*
 * Turns each in-game booster request into a delayed injection aimed at a chosen gem. The request
 * is recorded and saved first, then a gem is sought and the request destroyed. Listeners hear of
 * success or failure. On success the reaction's delay spans the flight, after which
 * SpawnInjectedBoostersSystem lands the booster.
 */
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Finds a place for boosters that the player gets during the level, and lets them fly there.</summary>
public sealed class PrepareInGameBoostersInjectionSystem(Contexts contexts, IRandomProvider random, M3Settings settings, IPersistenceProvider persistence)
    : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly StateContext _state = contexts.state;
    private readonly RecordingContext _recording = contexts.recording;

    /// <summary>Boosters that are already on their way.</summary>
    private readonly Group<ReactionsEntity> _injections = contexts.reactions.GetGroup(ReactionsMatcher.BoosterInjection);

    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.InGameBoosterPreparedListener);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.InGameBooster.Added());

    protected override bool Filter(StateEntity entity) => entity.hasInGameBooster;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        // Includes start boosters still under way, since they use the same component. Cells chosen
        // below are added, so two requests in one batch don't get the same gem.
        var excludedCells = _injections.Select(static booster => booster.position.Value).ToList();
        float flight = settings.InGameBoosterFlyDuration;
        foreach (var request in entities)
        {
            var type = request.inGameBooster.Type;
            // Recorded before the rocket's direction is drawn, so the record holds the type that
            // was asked for, and failed requests are in it too.
            _recording.CreateRecordEntity(_state.tick.Current).AddRecordBooster(type, request.inGameBooster.AllowBoosterSpawnPoints);
            persistence.UpdateRecord(_recording);
            // A row rocket becomes a column one in half of the cases; a request for a column stays
            // as it is.
            if (type == BoosterType.RocketRow && random.Next(0, 2) == 0)
                type = BoosterType.RocketColumn;
            var gem = request.inGameBooster.AllowBoosterSpawnPoints
                ? _board.GetGemForInjectedBooster(_items, random, excludedCells)
                : _items.GetRandomFreeGem(random, excludedCells);
            // Must come after the last read of the request's data, and before the check for null
            // so that a failed request goes too.
            request.Destroy();
            if (gem is null)
            {
                TrackToBugSnag("Failed to define booster destination: No spawn points or gems available to reborn!");
                _listeners.Tell<IInGameBoosterPreparedListener>(listener => listener.OnInGameBoosterPrepareFailed(type, flight));
                continue;
            }
            var cell = gem.position.Value;
            gem.isLocked = true;
            excludedCells.Add(cell);
            _listeners.Tell<IInGameBoosterPreparedListener>(listener => listener.OnInGameBoosterPrepared(type, cell, flight));
            BoardSounds.Play(M3SoundEnum.StartFlyBooster);
            // Seconds become ticks, with the fraction cut off: 0.5 s at 25 ticks a second gives
            // 12. Listeners get the same flight time, so what they show and the landing keep
            // together.
            _reactions.CreateBoosterInjection(cell, type, (int)(flight * settings.TickRate));
        }
    }
}
