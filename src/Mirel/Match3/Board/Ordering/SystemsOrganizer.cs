using Match3.ECS;
using Match3.ECS.RelationSorter;
using Match3.ECS.Systems;
using Match3.ECS.Systems.BonusTime;
using Match3.ECS.Systems.Input;

namespace Match3.Infrastructure.Logic;

/// <summary>
/// Builds all systems of one level run and puts them in order. The order decides what a system sees of the others'
/// changes within a tick, and so the whole course of a game.
/// </summary>
public sealed partial class SystemsOrganizer(Contexts contexts, LogicModels logic, LevelConfig levelConfig, LevelRunParams runParams)
    : RelationsProvider<ISystem>
{
    private readonly Contexts _contexts = contexts;
    private readonly LogicModels _logic = logic;
    private readonly LevelConfig _levelConfig = levelConfig;
    private readonly LevelRunParams _runParams = runParams;

    private IRandomProvider Random => _logic.Random;

    private M3Settings Settings => _logic.Settings;

    public void AddGameSystems()
    {
        Add(GetInitSequence());
        Add(GetInputSequence());
        Add(GetMainProcessesSequence());
        Add(GetMainReactionsSequence());
        Add(GetItemsMechanicsBatch());
        Add(GetStateSequence());
        Add(GetFinalizersSequence());
    }

    public void AddBonusTimeSystems() => Add(GetBonusTimeBatch());

    public void AddRecordSystems()
    {
        Add(new InitRecordSystem(_contexts, _runParams));
        Add(new RecordReplaySystem(_contexts, _runParams.GameRecord));
        Add(new RecordSwapsSystem(_contexts, _runParams.PersistenceProvider));
        Add(new RecordBoosterDestroyByDeselectSystem(_contexts, _runParams.PersistenceProvider));
    }

    /// <summary>For developers at work on a running board.</summary>
    public void AddDevelopSystems()
    {
        Add(new ProcessDevelopClickSystem(_contexts));
        Add(new ProcessDevToolsSystem(_contexts));
    }

    public Feature GetOrderedSystems()
    {
        var game = new Feature("Game");
        foreach (var system in GetSortedObjects())
            game.Add(system);
        return game;
    }

    private InitSequence GetInitSequence() => new()
    {
        new CreateBoardSystem(_contexts, _levelConfig, _logic.Portals, _logic.Falling),
        new FillBoardSystem(_contexts, Random, _levelConfig, _logic.GemSpawner, _logic.GateKeySpawner),
        new InitConveyorsSystem(_contexts),
        new InitTargetsSystem(_contexts, _levelConfig.Targets),
    };

    private InputSequence GetInputSequence() => new()
    {
        new InitInputSystem(_contexts),
        new ProcessInputClickSystem(_contexts),
        new ProcessInputDragSystem(_contexts),
        new TickUpdateSystem(_contexts),
    };

    private MainProcessesSequence GetMainProcessesSequence() => new()
    {
        new ProcessGameplayStartedSystem(_contexts, _runParams.PersistenceProvider),
        new ProcessDelaySystem(_contexts),
        new ProcessDestroyingSystem(_contexts),
        new CheckCalmSystem(_contexts),
        new ItemPinByChainSystem(_contexts),
        new ItemCoverByBlockerSystem(_contexts),
        new MovingSystem(_contexts),
        new BoostersMergeSystem(_contexts, _runParams.PersistenceProvider, Settings),
        new ItemsSwapSystem(_contexts, Settings),
        new BoosterDestroyOnDeselectSystem(_contexts),
        new BoosterDestroyOnSwapSystem(_contexts),
        new BoosterDestructionSystem(_contexts, Settings),
        new SpawnBoosterFromMatchSystem(_contexts),
        new HatSpawnSystem(_contexts, _levelConfig, _logic.Falling, Random),
        new BookSpawnSystem(_contexts, _logic.Falling, Random),
        new CoinsSpawnSystem(_contexts, _levelConfig, _logic.Falling, Random),
        new GateKeysSpawnSystem(_contexts, _logic.Falling, _logic.GateKeySpawner, Random),
        new GemsSpawnSystem(_contexts, _logic.Falling, Random),
        new FallSystem(_contexts, Settings, Random, _logic.Falling, _logic.Portals, _runParams.RandomSpy),
        new MatchingStartSystem(_contexts),
        new MatchedItemArrivedSystem(_contexts),
        new MatchingCompleteSystem(_contexts, Settings),
        new HandleExplosionsSystem(_contexts, Settings),
        new HandleMatchSystem(_contexts, Settings),
    };

    private MainReactionsSequence GetMainReactionsSequence() => new()
    {
        new InjectStartBoostersSystem(_contexts, Settings, Random, _runParams),
        new PrepareInGameBoostersInjectionSystem(_contexts, Random, Settings, _runParams.PersistenceProvider),
        new SpawnInjectedBoostersSystem(_contexts, Random),
        new ProcessWandSystem(_contexts, Settings, _runParams.PersistenceProvider),
        new DestroyOnLivesEndedSystem(_contexts, Settings),
        new CompleteSwapOnItemLockedSystem(_contexts),
        new BookCollectOnSwapSystem(_contexts),
        new ItemsSwapBackSystem(_contexts, Settings),
        new ItemUnpinByChainSystem(_contexts),
        new ItemUncoverByGateSystem(_contexts),
        new ItemUncoverByBlockerSystem(_contexts),
    };

    private ItemsMechanicsBatch GetItemsMechanicsBatch() => new()
    {
        new HandleExplodedItemsByFragileSystem(_contexts, Settings),
        new HandleSpiritFrameBreakSystem(_contexts, Settings, _logic.Falling, _logic.Portals, Random),
        new DestroyBarrelSystem(_contexts, _logic.GemSpawner, Settings),
        new RebornEmptyBoosterSystem(_contexts),
        new LotusDiscoverSystem(_contexts),
        new MaskDiscoverSystem(_contexts),
        new FillLanternSystem(_contexts, Settings),
        new GateDestructionSystem(_contexts),
        GetAmethystMechanicSequence(),
        new BooksDestroySystem(_contexts, Settings),
        new BookSpawnNeededSystem(_contexts),
        new ProcessGateKeysSystem(_contexts),
        new ConveyorsWaitCalmingSystem(_contexts),
        new ProcessConveyorsSystem(_contexts, Settings),
        new PaintPinkWaitCalmingSystem(_contexts),
        new ProcessPaintPinkSystem(_contexts),
        new DarknessWaitCalmingSystem(_contexts),
        new HoldDarknessExpansionSystem(_contexts),
        new ProcessDarknessSystem(_contexts, Random, _logic.Portals, _logic.Falling),
        new CofferActivateSystem(_contexts, Random, Settings),
        new CofferDropStartSystem(_contexts, Settings),
        new CofferDropFinishSystem(_contexts),
        GetMrSludgerMechanicSequence(),
        GetCauldronMechanicSequence(),
        GetStoningEyeMechanicSequence(),
        new RainbowSpreadSystem(_contexts, Random, Settings),
        new SpawnBoosterFromRainbowHighlightedSystem(_contexts, Settings, Random),
        new FrogJumpSystem(_contexts, Random, _logic.Falling, Settings),
        new BurstBombSystem(_contexts, Settings),
        new BurstDoubleRainbowSystem(_contexts, Settings),
        new BurstRocketSystem(_contexts, _logic.RocketEffects, Settings, _logic.ImpulseCollector),
    };

    private AmethystMechanicSequence GetAmethystMechanicSequence() => new()
    {
        new AmethystDestructionSystem(_contexts, Random),
        new CellOccupyByAmethystSystem(_contexts, Settings),
    };

    private MrSludgerMechanicSequence GetMrSludgerMechanicSequence() => new()
    {
        new DestroySludgerSystem(_contexts, Settings),
        new MrSludgerRecoverFromStunSystem(_contexts),
        new MrSludgersWaitCalmingSystem(_contexts),
        new SludgerActionSystem(_contexts, Random, Settings, _logic.Portals, _logic.Falling),
        new ItemUncoverBySludgerSystem(_contexts),
        new ItemCoverBySludgerSystem(_contexts),
    };

    private CauldronMechanicSequence GetCauldronMechanicSequence() => new()
    {
        new CollectIngredientSystem(_contexts),
        new DestroyCauldronSystem(_contexts, Settings, _levelConfig),
        new IngredientsWaitCalmingSystem(_contexts),
        new MoveIngredientsStartSystem(_contexts),
        new MoveIngredientSystem(_contexts, Random, Settings),
        new MoveIngredientsFinishSystem(_contexts),
    };

    private StoningEyeMechanicSequence GetStoningEyeMechanicSequence() => new()
    {
        new StoningEyesWaitCalmingSystem(_contexts),
        new StoningCellsRefreshSystem(_contexts),
        new StoningEyeRefreshByBlockersSystem(_contexts),
        new StoningCellsRemoveByEyeSystem(_contexts),
        new StoningCellsCreateSystem(_contexts),
        new StoningCellActivateSystem(_contexts),
        new ItemsMoveFromStoningCellsSystem(_contexts),
        new StoningCellDeactivateSystem(_contexts),
        new ItemsMoveInStoningCellsSystem(_contexts),
    };

    private StateSequence GetStateSequence() => new()
    {
        new CollectTargetsSystem(_contexts),
        new CheckTargetsReachedSystem(_contexts),
        new CollectCoinsSystem(_contexts, _runParams),
        new ProcessPlayerMoveSystem(_contexts, _levelConfig.Moves),
        new ProcessMovesCountSystem(_contexts),
        new GameCompletionSystem(_contexts, Settings, _runParams),
    };

    private FinalizersSequence GetFinalizersSequence() => new()
    {
        new RainbowUnblockInputSystem(_contexts),
        new DeselectItemsOnSwapSystem(_contexts),
        new CheckMovesAvailabilitySystem(_contexts, Random, Settings),
        new ShuffleGemsSystem(_contexts, Random, _logic.Falling, _logic.ViewFactory),
        new DestroyExplosionsSystem(_contexts),
        new DestroyEntitySystem(_contexts),
        new DestroyIceSystem(_contexts),
        new ClearSpawnedSystem(_contexts),
        new NotifyMoveAvailabilityChangedSystem(_contexts),
        new NotifyGameCompleteSystem(_contexts),
    };

    private BonusTimeBatch GetBonusTimeBatch() => new()
    {
        new StartBonusTimeSystem(_contexts, Random, _logic.ElementBorders, Settings),
        new WaitForCoinsFallSystem(_contexts, Settings),
        new SpendRemainingMovesSystem(_contexts, Random, Settings),
        new ExplodeFrogsSystem(_contexts, Settings),
        new ExplodeOtherBoostersSystem(_contexts, Random, Settings),
        new WaitForBoostersExplodedSystem(_contexts, Settings.GameFinalDelay),
    };
}
