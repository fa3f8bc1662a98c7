using Match3.ECS;
using Match3.ECS.Systems;
using Match3.Elements;

namespace Match3;

/// <param name="Layer">Null when the fault lies in the level's properties or in the file as a whole.</param>
/// <param name="Cell">Where it lies; null when that is no single cell.</param>
public readonly record struct LevelFault(string File, string? Layer, string Problem, IntVector2? Cell = null)
{
    public override string ToString() => Layer is null ? $"{File}: {Problem}" : $"{File}, layer '{Layer}': {Problem}";
}

/// <summary>Tells the makers of levels what is wrong in a level file, beyond what the parser refuses.</summary>
public sealed class LevelCheck
{
    /// <summary>In a row or column: more have no room in the window.</summary>
    public const int MostCells = 9;

    private const int MinColorWeight = 10;
    private const int MinColors = 3;

    /// <summary>The layers that the game reads, and which names of tiles each of them knows.</summary>
    private static readonly Dictionary<string, Func<string, bool>> KnownTiles = new()
    {
        ["board"] = name => name == "board_none" || TileData.DataToTileType(name).Type != BoardCellType.NONE,
        ["gravity"] = name => GravityData.DataToBackgroundType(name, default) is not null,
        ["walls"] = name => WallData.DataToWallType(name, default).Any(),
        ["guides"] = name => TokenLevelItem.GetItemDirection(name, 2) != IntVector2.Zero,
        ["sludger_spawn"] = name => name == "sludger_spawn",
        ["back_items_masks"] = name => TokenLevelItem.GetItemSize(name) is { x: > 0, y: > 0 },
        ["back_items"] = name => BackgroundItemData.DataToBackgroundType(name)?.Type != BackItemType.NONE,
        ["items"] = name => MiddleItemData.DataToItemType(name).Type != MidItemType.NONE,
        ["front_items"] = name => ForegroundItemData.DataToCageType(name) is not null,
        ["booster_spawn_points"] = name => name == "booster_spawn_point",
        ["gates"] = name => GateData.ParseToGateData(name, default) is not null,
    };

    private readonly string _file;
    private readonly List<LevelFault> _faults = [];

    private LevelCheck(string file) => _file = file;

    /// <summary>Empty when the level is sound.</summary>
    public static IReadOnlyList<LevelFault> CheckFile(string path)
    {
        var file = Path.GetFileName(path);
        try
        {
            return JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(path)) is { } level
                ? Check(file, level)
                : [new LevelFault(file, null, "The file is empty.")];
        }
        catch (Exception e) when (e is JsonException or InvalidDataException)
        {
            return [new LevelFault(file, null, e.Message)];
        }
    }

    public static IReadOnlyList<LevelFault> Check(string file, JConfigTiledLevel level)
    {
        var check = new LevelCheck(file);
        check.CheckLayers(level);
        if (check.Parse(level) is { } config && check._faults.Count == 0)
        {
            check.CheckTileNames(level);
            check.CheckRules(config);
            check.CheckBoard(config);
            check.CheckElements(config);
        }
        return check._faults;
    }

    private void Fault(string? layer, string problem, IntVector2? cell = null) => _faults.Add(new LevelFault(_file, layer, problem, cell));

    private void CheckLayers(JConfigTiledLevel level)
    {
        var cells = level.Width * level.Height;
        foreach (var layer in level.Layers)
        {
            if (layer.Name is null || !KnownTiles.ContainsKey(layer.Name))
                Fault(layer.Name, "The game reads no layer of this name.");
            if (layer.Data.Length != cells)
                Fault(layer.Name, $"{layer.Data.Length} tiles for {cells} cells.");
        }
        foreach (var twice in level.Layers.CountBy(layer => layer.Name ?? "").Where(name => name.Value > 1))
            Fault(twice.Key, "There are several of this name; only the last one counts.");
        foreach (var missing in new[] { "board", "items" }.Except(level.Layers.Select(layer => layer.Name)))
            Fault(missing, "Every level needs it.");
    }

    private LevelConfig? Parse(JConfigTiledLevel level)
    {
        LevelConfig? config = null;
        try
        {
            Listen(null, () => config = new LevelConfig(level));
        }
        catch (InvalidDataException e)
        {
            Fault(null, e.Message);
        }
        return config;
    }

    /// <summary>What the game complains of meanwhile is a fault of the level.</summary>
    private void Listen(string? layer, Action action)
    {
        void Heard(LogEntry entry) => Fault(layer, entry.Text);
        EngineLog.Written += Heard;
        try
        {
            action();
        }
        finally
        {
            EngineLog.Written -= Heard;
        }
    }

    private void CheckTileNames(JConfigTiledLevel level)
    {
        foreach (var layer in level.Layers)
        {
            var names = layer.Data.Distinct().Select(tile => level.Tiles![tile]).Where(name => name.Length > 0);
            foreach (var name in names.Where(name => !KnownTiles[layer.Name!](name)))
                Fault(layer.Name, $"The tile '{name}' means nothing here.");
        }
    }

    private void CheckRules(LevelConfig level)
    {
        if (level.Column > MostCells || level.Row > MostCells)
            Fault(null, $"{level.Column} × {level.Row} cells; {MostCells} × {MostCells} have room in the window.");
        if (level.Moves <= 0)
            Fault(null, "The level gives no moves.");
        if (level.Targets.Length == 0)
            Fault(null, "A level without targets can never be won.");
        foreach (var target in level.Targets)
        {
            if (target.amount <= 0)
                Fault(null, $"The target {TargetKinds.NameOf(target.type)} asks for {target.amount}.");
            if (CountOnBoard(level, target.type) is { } count && target.amount > count)
                Fault(null, $"The target {TargetKinds.NameOf(target.type)} asks for {target.amount}, and the board holds {count}.");
            if (target.type == Target.BOOK && !level.TileLayerData.Exists(static tile => tile.Type == BoardCellType.BOOK_TARGET))
                Fault("board", "Books are only collected on a 'board_book_target'.");
            if (target.colorId != 0 && !level.UsingColors.Contains(target.colorId))
                Fault(null, $"The target {TargetKinds.NameOf(target.type)} asks for colour {target.colorId}, which is not in play.");
        }
        if (level.UsingColors.Count < MinColors)
            Fault(null, $"{level.UsingColors.Count} colours in play; with fewer than {MinColors} the board never comes to rest.");
        foreach (var (color, weight) in level.UsingColors.Zip(level.ColorWeight))
        {
            if (weight < MinColorWeight)
                Fault(null, $"Colour {color} has the weight {weight}; colours in play need {MinColorWeight} or more, and 'gems' switches them off.");
        }
    }

    private void CheckBoard(LevelConfig level)
    {
        var tiles = level.TileLayerData;
        if (!tiles.Any(tile => tile.Type is BoardCellType.SPAWN or BoardCellType.BOOK_SPAWN)
            && !level.BackgroundLayerData.Any(item => item?.Type == BackItemType.EXTRA_SPAWN))
            Fault("board", "Without a spawner the board never refills.");
        CheckPortals(tiles);
        CheckHats(level);
        CheckFalling(level);
        CheckConveyors(level);
        CheckCells(level);
    }

    private void CheckPortals(List<TileData> tiles)
    {
        var entries = tiles.Where(tile => tile.Type == BoardCellType.PORTAL_IN).Select(tile => tile.Index).ToList();
        var exits = tiles.Where(tile => tile.Type == BoardCellType.PORTAL_OUT).Select(tile => tile.Index).ToList();
        foreach (var portal in entries.Union(exits))
        {
            var (ins, outs) = (entries.Count(portal.Equals), exits.Count(portal.Equals));
            if (ins != 1 || outs != 1)
                Fault("board", $"Portal {portal} has {ins} entries and {outs} exits; it needs one of each.");
        }
    }

    private void CheckHats(LevelConfig level)
    {
        foreach (var hat in level.TileLayerData.Where(tile => tile.Type == BoardCellType.HAT).Select(tile => tile.Index).Distinct())
        {
            if (hat is < 1 or > 4)
                Fault("board", $"Hat {hat}: hats are numbered 1 to 4.");
            else if (level.HatsParams[hat] is null)
                Fault("board", $"Hat {hat} lets nothing go: nothing in 'hat_{hat}' has a weight.");
        }
    }

    /// <summary>Only a board without other faults can be followed from cell to cell.</summary>
    private void CheckFalling(LevelConfig level)
    {
        if (_faults.Count == 0 && FallingModel.Of(level).FindLoop() is { } loop)
            Fault("gravity", $"What falls can come back to {loop}, so the board may be long in coming to rest.", loop);

        var tiles = level.TileLayerData;
        var hats = Enumerable.Range(0, tiles.Count)
            .Where(i => tiles[i].Type == BoardCellType.HAT)
            .Select(i => CellOf(level, i));
        if (_faults.Count == 0 && FallingModel.Of(level).FindDry(hats) is { } dry)
            Fault("board", $"Nothing new ever falls to {dry}.");
    }

    private void CheckConveyors(LevelConfig level)
    {
        if (_faults.Count > 0)
            return;
        var contexts = new Contexts();
        var portals = new PortalsModel(level);
        new CreateBoardSystem(contexts, level, portals, new FallingModel(portals)).Initialize();
        var layout = new ConveyorLayout(level, contexts.board);
        foreach (var (i, ground) in level.BackgroundLayerData.Index())
        {
            if (ground is { Type: BackItemType.CONVEYOR })
                layout.Create(contexts.backItems, CellOf(level, i), ground);
        }
        Listen("back_items", new InitConveyorsSystem(contexts).Initialize);
    }

    private void CheckCells(LevelConfig level)
    {
        var tiles = level.TileLayerData;
        for (var i = 0; i < tiles.Count; i++)
        {
            var cell = CellOf(level, i);
            var belowIsCell = cell.y + 1 < level.Row && HoldsItems(tiles[i + level.Column].Type);
            if (tiles[i].Type == BoardCellType.PASS_THROUGH && level.GravityLayerData.Count == 0 && !belowIsCell)
                Fault("board", $"The pass-through at {cell} must lead straight into a cell.", cell);
            if (HoldsItems(tiles[i].Type))
                continue;
            if (level.ItemLayerData[i].Type != MidItemType.NONE)
                Fault("items", $"{level.ItemLayerData[i].Type} at {cell}, where no item can stand.", cell);
            if (level.ForegroundLayerData.ElementAtOrDefault(i) is { } cover)
                Fault("front_items", $"{cover.Type} at {cell}, where no item can stand.", cell);
        }
    }

    private void CheckElements(LevelConfig level)
    {
        var covers = level.ForegroundLayerData.OfType<ForegroundItemData>().ToList();
        CheckLanterns(level, covers);
        CheckGates(level);
        foreach (var kind in covers.Where(static cover => cover is { Kind: BlockerKind, Index: < 1 }).Select(static cover => cover.Kind!).Distinct())
            Fault("front_items", $"The tile '{kind.Tile}' has no lives: it needs a number, as '{kind.Tile}_1' has.");
        if (covers.Exists(static cover => cover.Type == FrontItemType.SLUDGER) && level.ItemLayerData.Any(static item => item.Type == MidItemType.STONING_EYE))
            Fault("front_items", "Sludgers and stoning eyes don't go together.");
        CheckLargeElements(level);
        CheckPaths(level);
    }

    /// <summary>Ingredients use up the path that they walk.</summary>
    private void CheckPaths(LevelConfig level)
    {
        var guides = level.GuidesLayerData.Index().Where(static guide => guide.Item.Direction != IntVector2.Zero)
            .ToDictionary(guide => CellOf(level, guide.Index), static guide => guide.Item.Direction);
        var cauldrons = CellsOf(MidItemType.CAULDRON).SelectMany(static cell => cell.CellsUpFrom(new IntVector2(2, 2))).ToList();
        var walked = new HashSet<IntVector2>();
        foreach (var start in CellsOf(MidItemType.CAULDRON_INGREDIENT))
        {
            var cell = start;
            while (guides.TryGetValue(cell, out var direction) && walked.Add(cell))
                cell += direction;
            if (walked.Contains(cell))
                Fault("guides", $"The path from {start} leads into one at {cell}, and ingredients use up the path that they walk.", cell);
            else if (!cauldrons.Contains(cell))
                Fault("guides", $"The path from {start} ends at {cell}, where no cauldron is.", cell);
        }

        IEnumerable<IntVector2> CellsOf(MidItemType type) =>
            level.ItemLayerData.Index().Where(item => item.Item.Type == type).Select(item => CellOf(level, item.Index));
    }

    private void CheckLanterns(LevelConfig level, List<ForegroundItemData> covers)
    {
        var colors = covers.Where(static cover => cover.Type == FrontItemType.LANTERN).Select(static lantern => lantern.Index).Distinct().ToList();
        foreach (int color in colors.Where(color => level.LanternHits.ElementAtOrDefault(color - 1) < 1))
            Fault(null, $"Lanterns of colour {color} take no gems: they have no hits in 'gem_lantern_hits'.");
        foreach (int color in colors.Except(level.UsingColors))
            Fault("front_items", $"A lantern waits for colour {color}, which is not in play.");
    }

    private void CheckGates(LevelConfig level)
    {
        foreach (var gate in level.GatesLayerData.DistinctBy(static gate => gate.Index))
        {
            if (level.GatesLocks.GetValueOrDefault(gate.Index) < 1)
                Fault(null, $"Gate {gate.Index} has no locks in 'gates_locks'.");
        }
        foreach (var gate in level.GatesLayerData.Where(gate => !level.UsingColors.Contains(gate.Color)).DistinctBy(static gate => gate.Index))
            Fault("gates", $"Gate {gate.Index} waits for keys of colour {gate.Color}, which is not in play.", gate.Position);
    }

    /// <summary>Those that take several cells.</summary>
    private void CheckLargeElements(LevelConfig level)
    {
        foreach (var mask in level.MasksLayerData)
        {
            CheckArea(level, "back_items_masks", mask.Name, mask.Position, mask.Size);
            if (!level.BackgroundLayerData.Where((item, i) => item?.Type == BackItemType.FOG && mask.Covers(CellOf(level, i))).Any())
                Fault("back_items_masks", $"The {mask.Name} at {mask.Position} lies under no fog, so nobody can find it.", mask.Position);
        }
        foreach (var (i, cover) in level.ForegroundLayerData.Index())
        {
            if (cover is not { Type: FrontItemType.AMETHYST })
                continue;
            if (cover.Index is < 1 or > 4)
                Fault("front_items", $"front_golem_{cover.Index}: amethysts are numbered 1 to 4.");
            else
                CheckAmethyst(level, CellOf(level, i), AmethystSize(cover.Index));
        }
        foreach (var (i, item) in level.ItemLayerData.Index())
        {
            if (item.Type == MidItemType.CAULDRON)
                CheckArea(level, "items", "cauldron", CellOf(level, i), new IntVector2(2, 2));
        }
    }

    private void CheckAmethyst(LevelConfig level, IntVector2 cell, IntVector2 size)
    {
        CheckArea(level, "front_items", "amethyst", cell, size);
        if (size != IntVector2.One && cell.CellsUpFrom(size).Any(part => level.BackgroundLayerData.ElementAtOrDefault(part.x + part.y * level.Column)?.Type == BackItemType.CONVEYOR))
            Fault("front_items", $"The amethyst at {cell} lies on a conveyor, which carries single cells.", cell);
    }

    private void CheckArea(LevelConfig level, string layer, string what, IntVector2 lowerLeft, IntVector2 size)
    {
        if (lowerLeft.x + size.x > level.Column || lowerLeft.y - size.y + 1 < 0)
            Fault(layer, $"The {what} at {lowerLeft} reaches over the board: its cell is the lower left one.", lowerLeft);
        else if (lowerLeft.CellsUpFrom(size).FirstOrDefault(IsHole, lowerLeft) is var hole && hole != lowerLeft)
            Fault(layer, $"The {what} at {lowerLeft} covers {hole}, where the board has no cell.", hole);

        bool IsHole(IntVector2 cell) => !HoldsItems(level.TileLayerData[cell.x + cell.y * level.Column].Type);
    }

    private static IntVector2 CellOf(LevelConfig level, int i) => new(i % level.Column, i / level.Column);

    /// <summary>Null for what can come anew while the level is played.</summary>
    private static int? CountOnBoard(LevelConfig level, Target target) => target switch
    {
        Target.SPIRIT => level.ForegroundLayerData.Count(cover => cover is ForegroundSpiritFrameData { WithinSpirit: true }),
        Target.GATE => level.GatesLayerData.Select(gate => (gate.Index, gate.Color)).Distinct().Count(),
        Target.MASK => level.MasksLayerData.Count,
        Target.BOOK when level.CollectibleMaxOnBoard < 1 || !level.TileLayerData.Exists(static tile => tile.Type == BoardCellType.BOOK_SPAWN) =>
            level.ItemLayerData.Count(static item => item.Type == MidItemType.BOOK),
        Target.COIN when !CanBringCoins(level) => level.ItemLayerData.Count(static item => item.Type == MidItemType.COIN),
        Target.ICE when !HatsGive(level, HatParams.Drop.Ice, HatParams.Drop.Ice2) => level.ForegroundLayerData.Count(static cover => cover?.Type == FrontItemType.ICE),
        Target.BARREL when !HatsGive(level, HatParams.Drop.Barrel, HatParams.Drop.Barrel3) => level.ForegroundLayerData.Count(static cover => cover?.Type == FrontItemType.BARREL),
        Target.CAULDRON => level.ItemLayerData.Count(static item => item.Type == MidItemType.CAULDRON),
        Target.GOLEM => level.ForegroundLayerData
            .Where(cover => cover?.Type == FrontItemType.AMETHYST)
            .Select(cover => AmethystSize(cover!.Index))
            .Sum(size => size.x * size.y),
        _ when TargetKinds.Find(target) is CoverKind { Tile.Length: > 0 } kind && target is not Target.MIST =>
            level.ForegroundLayerData.Count(cover => cover?.Kind == kind),
        _ => null,
    };

    private static bool CanBringCoins(LevelConfig level) =>
        level.CoinsWeight > 0
        || level.TileLayerData.Exists(static tile => tile.Type == BoardCellType.COIN_SPAWN)
        || level.ForegroundLayerData.Exists(static cover => cover?.Type == FrontItemType.CHEST)
        || HatsGive(level, HatParams.Drop.Coin, HatParams.Drop.Coin3);

    private static bool HatsGive(LevelConfig level, HatParams.Drop first, HatParams.Drop last) =>
        level.HatsParams.Exists(hat => hat?.GetAvailableDrop().Any(drop => drop >= first && drop <= last) == true);

    private static IntVector2 AmethystSize(int index) => index switch { 2 => new(1, 2), 3 => new(2, 2), 4 => new(2, 1), _ => new(1, 1) };

    private static bool HoldsItems(BoardCellType type) => type is not (BoardCellType.NONE or BoardCellType.PASS_THROUGH);
}
