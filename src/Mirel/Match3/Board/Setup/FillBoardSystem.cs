using Match3.ECS.Spawn;
using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>
/// Puts the level's contents on the board. What the level leaves to chance comes after what it fixes; the order of the random
/// draws is part of every recorded game.
/// </summary>
public sealed partial class FillBoardSystem(
    Contexts contexts, IRandomProvider random, LevelConfig levelConfig, RandomGemSpawner gemSpawner, RandomGateKeySpawner gateKeySpawner)
    : IInitializeSystem
{
    private const string DesignError = "M3 level design error:  ";

    private readonly LevelConfig _config = levelConfig;
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly BoardContext _board = contexts.board;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly IRandomProvider _random = random;
    private readonly RandomGemSpawner _gemSpawner = gemSpawner;
    private readonly RandomGateKeySpawner _gateKeySpawner = gateKeySpawner;
    private ConveyorLayout _conveyors = null!;

    public void Initialize()
    {
        _conveyors = new ConveyorLayout(_config, _board);
        CreateGates();
        _gemSpawner.InitSpawnColors();
        var randomPositions = CreateDefinedItems();
        CreateCauldronGuides();
        CreateLotusesAtRandomPositions(randomPositions);
        CreateRandomGems(randomPositions);
        CreateRandomGateKeys();
        CreateIces();
        CreateMasks();
        CreateMrSludgers();
        CreateBoosterSpawnPoints();
        CheckLevelIntegrity();
        _colorToMatchTable.Clear();
    }

    /// <summary>Creates all that the level fixes, and returns the cells whose gems get a random colour.</summary>
    private List<IntVector2> CreateDefinedItems()
    {
        var randomPositions = new List<IntVector2>();
        foreach (var position in _board.AllPositions)
        {
            int index = IndexOf(position);
            var (front, middle, back) = (FrontItemAt(index), _config.ItemLayerData[index], BackItemAt(index));
            if (!_board.CanHoldElement(position) && !_board.IsPassThroughCell(position))
            {
                ReportItemsInHole(position, front, middle, back);
                continue;
            }
            CreateFrontItem(position, front, middle);
            if (front?.Type != FrontItemType.BARREL)
            {
                if (RandomGemSpawner.IsRandomGem(middle.Type, middle.Index))
                    randomPositions.Add(position);
                else
                    CreateMiddleItem(position, middle);
            }
            CreateBackItem(position, back);
        }
        return randomPositions;
    }

    private static void ReportItemsInHole(IntVector2 position, ForegroundItemData? front, MiddleItemData middle, BackgroundItemData? back)
    {
        Report("back", (back?.Type ?? BackItemType.NONE) == BackItemType.NONE ? null : back!.Type);
        Report("mid", middle.Type == MidItemType.NONE ? null : middle.Type);
        Report("front", (front?.Type ?? FrontItemType.NONE) == FrontItemType.NONE ? null : front!.Type);

        void Report(string layer, Enum? type)
        {
            if (type is not null)
                ReportDesignError($"Can't place {layer} item {type} at {position} - no board cell!");
        }
    }

    private void CreateFrontItem(IntVector2 position, ForegroundItemData? item, MiddleItemData middle)
    {
        if (item?.Type == FrontItemType.BARREL)
            CreateBarrelAt(position, item.Index, middle);
        else
            item?.Kind?.Create(_frontItems, position, item, _config);
    }

    private void CreateMiddleItem(IntVector2 position, MiddleItemData item)
    {
        if (item.Type == MidItemType.NONE)
            return;
        if (item.Type == MidItemType.LOTUS && !HasAmber(position))
            ReportDesignError($"lotus without amber at {position}");
        if ((item.Kind ?? ItemKind.All.FirstOrDefault(kind => kind.IsOf(item.Type))) is { } kind)
            kind.Create(_items, position, item);
        else
            ReportDesignError($"Unknown item Type: {item.Type}");
    }

    /// <summary>The cell's item is what the barrel will release.</summary>
    private void CreateBarrelAt(IntVector2 position, int lives, MiddleItemData content)
    {
        int? spawnIndex = content.Type switch
        {
            MidItemType.GEM or MidItemType.COIN or MidItemType.GATE_KEY => content.Index,
            MidItemType.EMPTY_SPECIAL => (int)((EmptySpecialItemData)content).Reborn,
            MidItemType.NONE or MidItemType.SPECIAL_BOMB or MidItemType.SPECIAL_RAINBOW or MidItemType.SPECIAL_ROCKET_COLUMN
                or MidItemType.SPECIAL_ROCKET_ROW or MidItemType.SPECIAL_FROG => 0,
            _ => null,
        };
        if (spawnIndex is null)
            ReportDesignError($"Can't put under barrel item of type {content.Type} at {position}");
        _items.CreateBarrel(position, lives, spawnIndex is null ? MidItemType.NONE : content.Type, spawnIndex ?? 0);
    }

    private void CreateBackItem(IntVector2 position, BackgroundItemData? item)
    {
        switch (item?.Type)
        {
            case null or BackItemType.NONE or BackItemType.PAINT_PINK or BackItemType.EXTRA_SPAWN:
                break;
            case BackItemType.CONVEYOR:
                _conveyors.Create(_backItems, position, item);
                break;
            default:
                if (GroundKind.All.FirstOrDefault(kind => kind.IsOf(item.Type)) is { } kind)
                    kind.Create(_backItems, position, item);
                else
                    ReportDesignError($"Unknown background item Type: {(int)item.Type}");
                break;
        }
    }

    private void CreateCauldronGuides()
    {
        for (int i = 0; i < _config.GuidesLayerData.Count; i++)
        {
            var direction = _config.GuidesLayerData[i].Direction;
            if (direction == IntVector2.Zero)
                continue;
            var guide = _backItems.CreateCauldronGuide(PositionOf(i), (Direction4)direction);
            guide.isCovered = _config.ItemLayerData[i].Type == MidItemType.CAULDRON_INGREDIENT;
        }
    }

    private void CreateIces()
    {
        for (int i = 0; i < _config.ForegroundLayerData.Count; i++)
        {
            if (_config.ForegroundLayerData[i] is not { Type: FrontItemType.ICE } cover)
                continue;
            if (_items.GetItemIn(PositionOf(i)) is { } item && CanBeCoveredByIce(item))
                item.FreezeIn(_itemStates.CreateIce(cover.Index));
            else
                Log.Error(LogSegment.GD, $"{DesignError}Ice on unsupported item at cell {PositionOf(i)}!");
        }
    }

    private static bool CanBeCoveredByIce(ItemsEntity item) =>
        item.Kind is { CanBeIced: true };

    private void CreateMasks()
    {
        foreach (var mask in _config.MasksLayerData)
        {
            if (mask.Size is { x: not 0, y: not 0 })
                _backItems.CreateMask(mask.Position, mask.Size);
            else
                ReportDesignError($"Wrong size of mask {mask.Name}!");
        }
    }

    private void CreateBoosterSpawnPoints()
    {
        foreach (var point in _config.BoosterSpawnPointsLayerData)
            _board.CreateBoosterSpawnPoint(point.Position);
    }

    private void CheckLevelIntegrity()
    {
        if (_items.GetGroup(ItemsMatcher.StoningEye).Count > 0 && _frontItems.GetGroup(FrontItemsMatcher.MrSludger).Count > 0)
            ReportDesignError("Don't use Freezing Eyes and Sludgers together in one level!!!");
    }

    internal static void ReportDesignError(string error) => Log.Error(DesignError + error);

    private bool HasAmber(IntVector2 position) => _frontItems.GetItemsIn(position).Any(item => item.isAmber);

    private int IndexOf(IntVector2 position) => position.x + position.y * _config.Column;

    private IntVector2 PositionOf(int index) => new(index % _config.Column, index / _config.Column);

    private ForegroundItemData? FrontItemAt(int index) => _config.ForegroundLayerData.ElementAtOrDefault(index);

    private BackgroundItemData? BackItemAt(int index) => _config.BackgroundLayerData.ElementAtOrDefault(index);
}
