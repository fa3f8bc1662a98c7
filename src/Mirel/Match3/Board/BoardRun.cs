using Match3.ECS;
using Match3.ECS.Spawn;

namespace Match3.Infrastructure.Logic;

/// <summary>
/// One run of a level, from the seed to the last tick. Alone it plays without a window; a screen fills in its views between
/// creation and <see cref="Start"/>. There can be only one at a time, since the rules reach the board through shared places.
/// </summary>
public sealed class BoardRun : IDisposable
{
    private const float DiagonalStep = 1.4142135f;

    /// <summary>With more a frame would never come to its end; only a damaged record asks for that.</summary>
    private const int MostTickRate = 1000;

    private readonly LevelConfig _level;
    private readonly LevelRunParams _runParams;
    private SystemsRunner? _runner;

    public BoardRun(LevelConfig level, LevelRunParams? runParams = null)
    {
        _level = level;
        _runParams = runParams ?? new LevelRunParams();
        var settings = Configuration.BeginRun();
        if (_runParams.GameRecord is { } record)
        {
            settings.TickRate = record.TickRate is >= 1 and <= MostTickRate ? record.TickRate : settings.TickRate;
            _runParams.RandomSeed = record.Seed;
            _runParams.StartBoosters = record.startBoosters ?? new StartBoosters(null);
        }
        LimitFallAcceleration(settings);

        ContextsHelper.ResetContexts();
        Contexts = Contexts.sharedInstance;
        ContextsHelper.WarmUpContexts(Contexts, level.Moves, level.Row, level.Column);
        Matching.SetContexts(Contexts);

        if (_runParams.RandomSeed == -1)
            _runParams.RandomSeed = DateTime.Now.Millisecond;
        _runParams.RandomSpy?.VerifyRecordedLog(_runParams.GameRecord?.SpiedRandom);
        var random = _runParams.RandomSpy is { } spy ? new SpyRandomProvider(_runParams.RandomSeed, spy) : new RandomProvider(_runParams.RandomSeed);
        var portals = new PortalsModel(level);
        Logic = new LogicModels
        {
            Random = random,
            Settings = settings,
            Portals = portals,
            Falling = new FallingModel(portals),
            GemSpawner = new RandomGemSpawner(Contexts, random),
            GateKeySpawner = new RandomGateKeySpawner(Contexts, random),
        };
    }

    public Contexts Contexts { get; }

    public LogicModels Logic { get; }

    /// <summary>In the order in which they run. Empty before <see cref="Start"/>.</summary>
    public IReadOnlyList<ISystem> Systems { get; private set; } = [];

    /// <summary>Whether the board stands and can be played.</summary>
    public bool IsRunning => _runner is { IsRunning: true };

    /// <summary>Sets up the board and runs its first tick.</summary>
    public void Start(bool withViews = false, bool withDevelopSystems = false)
    {
        using var organizer = new SystemsOrganizer(Contexts, Logic, _level, _runParams);
        organizer.AddGameSystems();
        organizer.AddBonusTimeSystems();
        if (withViews)
            organizer.AddViewSystems();
        organizer.AddRecordSystems();
        if (withDevelopSystems)
            organizer.AddDevelopSystems();
        var systems = organizer.GetOrderedSystems();
        Systems = systems.Systems;
        _runner = new SystemsRunner(systems);
        _runner.Init();
    }

    public void Tick() => _runner?.ExecuteSystems();

    public void Dispose()
    {
        _runner?.TearDown();
        (Logic.Random as IDisposable)?.Dispose();
        Configuration.EndRun();
        ContextsHelper.ResetContexts();
    }

    /// <summary>On a large board items would fall more than half a cell in one tick.</summary>
    private void LimitFallAcceleration(M3Settings settings)
    {
        int diagonal = Math.Min(_level.Row, _level.Column);
        float distance = diagonal * DiagonalStep + (_level.Row - diagonal) + settings.StartFallDistance;
        float time = distance / (settings.TickRate * 0.5f);
        float limit = 2 * distance / (time * time);
        if (settings.FallAcceleration <= limit)
            return;
        Log.Error($"Current acceleration {settings.FallAcceleration} is too fast. Maximum acceleration for that field size is {limit}");
        settings.FallAcceleration = limit;
    }
}
