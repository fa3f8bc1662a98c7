/*
 * Turns the start boosters of a level run into delayed injections when gameplay starts. Inject
 * chooses a gem for each booster, and SpawnInjectedBoostersSystem makes the booster there once the
 * delay is over. Clearing _pending makes this happen once per system instance, even if
 * GameplayStarted is added again.
 */
namespace Match3.ECS.Systems;

/// <summary>Sends the boosters that the player has taken along to the board, one after the other.</summary>
public sealed class InjectStartBoostersSystem(Contexts contexts, M3Settings settings, IRandomProvider random, LevelRunParams runParams)
    : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private StartBoosters? _pending = runParams.StartBoosters;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.GameplayStarted.Added());

    protected override bool Filter(StateEntity entity) => _pending is { TotalItemsCount: > 0 };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        var chosen = _pending!;
        // A copy, because Inject adds the cells it has used and the run's own parameters must stay
        // as they are.
        var excludedCells = runParams.StartBoostersExcludedPositions.ToList();
        int added = 0;
        for (int i = 0; i < chosen.FrogsCount; i++)
            Inject(BoosterType.Frog);
        for (int i = 0; i < chosen.RocketsCount; i++)
            Inject(random.Next(0, 2) == 0 ? BoosterType.RocketColumn : BoosterType.RocketRow);
        for (int i = 0; i < chosen.BombsCount; i++)
            Inject(BoosterType.Bomb);
        for (int i = 0; i < chosen.RainbowsCount; i++)
            Inject(BoosterType.Rainbow);
        _pending = null;
        _state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);

        void Inject(BoosterType type)
        {
            // Ends this one booster only; the loops go on and try the next.
            if (_board.GetGemForInjectedBooster(_items, random, excludedCells) is not { } gem)
            {
                TrackToBugSnag($"Failed to add booster. No spawn points or gems available to reborn! lvl:{runParams.LevelName}, chosen:{Describe(chosen)}, added:{added}");
                return;
            }
            var cell = gem.position.Value;
            // Counts the boosters placed so far, so failures leave no gap: with a lag of 5 ticks
            // the first three get delays of 0, 5 and 10.
            _reactions.CreateBoosterInjection(cell, type, added * settings.InjectBoostersLaggingTicks);
            // Keeps the next booster from choosing the same gem, which stays a gem until the
            // injection lands.
            excludedCells.Add(cell);
            added++;
            BoardSounds.Play(M3SoundEnum.BoosterReceived);
        }
    }

    private static string Describe(StartBoosters chosen) =>
        $"{(chosen.BombRocket ? "Bomb+Rocket, " : "")}{(chosen.Frogs ? "Frogs, " : "")}{(chosen.Rainbow ? "Rainbow" : "")}";
}
