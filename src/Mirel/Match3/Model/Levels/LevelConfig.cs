
/*
 * Turns the raw data of a level into the typed form that the board works with. The constructor
 * does all the work in a fixed order: the size first, since many layer parsers take the width,
 * then the layers, then the text settings, and last the targets, some of whose amounts are counted
 * from the layers. The private helpers write straight into the properties, so they rely on what
 * earlier steps have filled. Missing tiles, properties, gems or gem weights end in an
 * InvalidDataException, while an unknown booster name is only logged and dropped.
 */
namespace Match3.Infrastructure;

/// <summary>A level as the board reads it: its cells, what stands in them, and the rules of the game on it.</summary>
/// <remarks>Layers that the level doesn't have are empty lists.</remarks>
public sealed class LevelConfig
{
    private readonly IReadOnlyDictionary<int, string> _tileNames;

    /// <exception cref="InvalidDataException">The level can't be played; the message says why.</exception>
    public LevelConfig(JConfigTiledLevel levelData)
    {
        var properties = levelData.Properties ?? throw new InvalidDataException("The level has no 'properties'.");
        _tileNames = levelData.Tiles ?? throw new InvalidDataException("The level has no 'tiles'.");
        Column = levelData.Width;
        Row = levelData.Height;
        // Must stay ahead of the layers: ReadLayer hands Column to the parsers as the width of a
        // row.
        if (Column <= 0 || Row <= 0)
            throw new InvalidDataException($"A board of {Column} x {Row} cells can't be played.");

        foreach (var layer in levelData.Layers)
        {
            // Adds the layer's name to the message, since a parser gets only the numbers and can't
            // tell which layer they came from. Other exception types pass through unchanged.
            try
            {
                ReadLayer(layer);
            }
            catch (InvalidDataException e)
            {
                throw new InvalidDataException($"Layer '{layer.Name}': {e.Message}", e);
            }
        }

        HatsParams =
        [
            null,
            HatParams.Get(properties.Hat1),
            HatParams.Get(properties.Hat2),
            HatParams.Get(properties.Hat3),
            HatParams.Get(properties.Hat4),
        ];
        SetupLantern(properties.LanternsHits);
        SetupColorsAndWeights(properties);
        SetupGateLocks(properties.GatesLocks);
        // Keeps the order of the text. Unknown names come back as NONE and are filtered out, so
        // "rainbow,xyz" gives one entry, and a text with only unknown names gives an empty list,
        // not null.
        if (!string.IsNullOrEmpty(properties.BoostersPriority))
            BoostersPriority =
            [
                .. properties.BoostersPriority.Split(',')
                    .Select(name => BoosterFromName(name.Trim()))
                    .Where(booster => booster != BOOSTER_TYPE.NONE),
            ];

        Moves = properties.MovesCount;
        Targets = properties.GetTargets();
        // Overwrites the amount written in the target's text with the number of such cells on the
        // board: with 12 sludge cells, "sludge,5" becomes 12. Both Targets and the layers must be
        // filled by now. Empty cells may be null entries, hence the null-conditional access.
        FillTargets(Target.SLUDGE, BackgroundLayerData.Count(item => item?.Type == BackItemType.SLUDGE));
        FillTargets(Target.MIST, ForegroundLayerData.Count(item => item?.Type == FrontItemType.DARKNESS));
        CollectibleMaxOnBoard = properties.MaxCollectibles;
        CoinsWeight = properties.CoinsWeight;
        CoinsMoreThanTarget = properties.CoinsMoreThanTarget;
        CoinsSpawnLives = properties.CoinsSpawnLives;
        // Needs the targets and the items layer, so it can't move above them.
        RandomLotusCount = CalculateRandomLotusCount();
        Music = properties.Music;
        Background = properties.Background;
    }

    /// <summary>
    /// Colour numbers start at 1, while positions in the text settings start at 0. SetupLantern
    /// adds its entries in this order, so the list must stay ascending and without gaps for entry c
    /// - 1 to match colour c.
    /// </summary>
    public List<int> SupportedColors { get; } = [1, 2, 3, 4, 5, 6];

    /// <summary>The board's width.</summary>
    public int Column { get; }

    /// <summary>The board's height.</summary>
    public int Row { get; }

    /// <summary>
    /// A text that is no number has already become 0 in the token, so this doesn't throw for it.
    /// </summary>
    public int Moves { get; }

    /// <summary>
    /// Holds no entry of type NONE, so it may have zero, one or two entries. The amounts of sludge
    /// and mist targets come from the board.
    /// </summary>
    public LevelTarget[] Targets { get; }

    public List<TileData> TileLayerData { get; private set; } = [];

    public List<GravityData> GravityLayerData { get; private set; } = [];

    public List<WallData> WallsLayerData { get; private set; } = [];

    public List<GuidesData> GuidesLayerData { get; private set; } = [];

    public List<SludgerSpawnData> SludgersSpawnData { get; private set; } = [];

    public List<MaskData> MasksLayerData { get; private set; } = [];

    public List<BackgroundItemData?> BackgroundLayerData { get; private set; } = [];

    public List<MiddleItemData> ItemLayerData { get; private set; } = [];

    public List<ForegroundItemData?> ForegroundLayerData { get; private set; } = [];

    public List<GateData> GatesLayerData { get; private set; } = [];

    public List<BoosterSpawnPointData> BoosterSpawnPointsLayerData { get; private set; } = [];

    /// <summary>Lotuses still to be placed at random cells; negative when the board holds more than the target asks for.</summary>
    public int RandomLotusCount { get; }

    /// <summary>Entry c - 1 is for lanterns of colour c; empty when the level sets none.</summary>
    public List<int> LanternHits { get; } = [];

    /// <summary>Entry n is for hat n: entry 0 is always null, like that of a hat without a table.</summary>
    public List<HatParams?> HatsParams { get; }

    /// <summary>The locks of each gate, by its index.</summary>
    public Dictionary<int, int> GatesLocks { get; } = [];

    /// <summary>The colours in play, ascending. The two weights lists run beside this one: they are not indexed by colour.</summary>
    public List<int> UsingColors { get; } = [];

    public List<int> ColorWeight { get; } = [];

    public List<int> GateKeyWeight { get; } = [];

    /// <summary>Null when the level doesn't care.</summary>
    public List<BOOSTER_TYPE>? BoostersPriority { get; }

    public int CollectibleMaxOnBoard { get; }

    public int CoinsMoreThanTarget { get; }

    public int CoinsWeight { get; }

    public int CoinsSpawnLives { get; }

    public string? Music { get; }

    public string? Background { get; }

    /// <summary>
    /// Fills the one property that belongs to the layer's name. Names match exactly, including
    /// case; a layer with another name, or with none, is ignored. If a name occurs twice, the later
    /// layer replaces the list of the earlier one.
    /// </summary>
    private void ReadLayer(LevelLayerToken layer)
    {
        var data = layer.Data;
        switch (layer.Name)
        {
            case "board":
                TileLayerData = TileData.ParseData(data, _tileNames);
                break;
            case "gravity":
                GravityLayerData = GravityData.ParseData(data, Column, _tileNames);
                break;
            case "walls":
                WallsLayerData = WallData.ParseData(data, Column, _tileNames);
                break;
            case "guides":
                GuidesLayerData = GuidesData.ParseData(data, Column, _tileNames);
                break;
            case "sludger_spawn":
                SludgersSpawnData = SludgerSpawnData.ParseData(data, Column, _tileNames);
                break;
            case "back_items_masks":
                MasksLayerData = MaskData.ParseData(data, Column, _tileNames);
                break;
            case "back_items":
                BackgroundLayerData = BackgroundItemData.ParseData(data, _tileNames);
                break;
            case "items":
                ItemLayerData = MiddleItemData.ParseData(data, _tileNames);
                break;
            case "front_items":
                ForegroundLayerData = ForegroundItemData.ParseData(data, _tileNames);
                break;
            case "booster_spawn_points":
                BoosterSpawnPointsLayerData = BoosterSpawnPointData.ParseData(data, Column, _tileNames);
                break;
            case "gates":
                GatesLayerData = GateData.ParseData(data, Column, _tileNames);
                break;
        }
    }

    /// <summary>
    /// Null leaves the list empty. Otherwise the list gets one entry for each supported colour, and
    /// a piece that is missing or no number counts as 1: "3,,2" gives 3, 1, 2, 1, 1, 1.
    /// </summary>
    private void SetupLantern(string? hits)
    {
        if (hits is null)
            return;
        var pieces = hits.Split(',');
        foreach (var color in SupportedColors)
            LanternHits.Add(LevelText.NumberOrNull(pieces.ElementAtOrDefault(color - 1)) ?? 1);
    }

    /// <summary>
    /// Builds three lists that share one index, adding to all of them or to none. Gems "1,0,1" with
    /// weights "10,20,30" and key weights "5" give colours 1 and 3, colour weights 10 and 30, and
    /// key weights 5 and 0.
    /// </summary>
    private void SetupColorsAndWeights(LevelPropertiesToken properties)
    {
        if (properties.Gems is null || properties.GemsWeight is null)
            throw new InvalidDataException("A level must have 'gems' and 'gems_weight'.");
        var flags = properties.Gems.Split(',');
        var weights = properties.GemsWeight.Split(',');
        var keyWeights = (properties.GateKeysWeight ?? "").Split(',');
        // Stops at the end of the shorter text, so a flag without a weight leaves its colour out
        // of play.
        for (var i = 0; i < flags.Length && i < weights.Length; i++)
        {
            var color = i + 1;
            // The flag is parsed before the colour is checked, so a flag that is no number throws
            // even past the sixth place. The weight of a skipped colour is never parsed.
            if (LevelText.Number(flags[i], "flag in 'gems'") <= 0 || !SupportedColors.Contains(color))
                continue;
            UsingColors.Add(color);
            ColorWeight.Add(LevelText.Number(weights[i], "weight in 'gems_weight'"));
            // Unlike the colour weight, this one is optional: a missing or unreadable piece
            // becomes 0 instead of throwing.
            GateKeyWeight.Add(LevelText.NumberOrNull(keyWeights.ElementAtOrDefault(i)) ?? 0);
        }
    }

    /// <summary>The level editor writes an empty text when there are no gates.</summary>
    private void SetupGateLocks(string? locks)
    {
        if (string.IsNullOrWhiteSpace(locks))
            return;
        // Spaces go first, so "1 : 3, 2:5" reads like "1:3,2:5".
        foreach (var piece in locks.Replace(" ", "").Split(','))
        {
            // A piece without exactly one colon is logged and skipped, but one with a colon and a
            // part that is no number makes the whole level fail. When a gate is listed twice, the
            // later count wins.
            if (piece.Split(':') is [var gate, var count])
                GatesLocks[LevelText.Number(gate, "gate in 'gates_locks'")] = LevelText.Number(count, "lock count in 'gates_locks'");
            else
                Log.Error($"Wrong 'gates_locks' param: '{piece}'");
        }
    }

    /// <summary>
    /// Changes the target objects in place, for each target of the type. Without such a target it
    /// does nothing.
    /// </summary>
    private void FillTargets(Target type, int amount)
    {
        foreach (var target in Targets.Where(target => target.type == type))
            target.amount = amount;
    }

    /// <summary>
    /// Uses the first lotus target only and counts 0 if there is none. A target of 10 with 4
    /// lotuses in the items layer leaves 6 to place.
    /// </summary>
    private int CalculateRandomLotusCount() =>
        (Targets.FirstOrDefault(target => target.type == Target.LOTUS)?.amount ?? 0)
        - ItemLayerData.Count(item => item.Type == MidItemType.LOTUS);

    /// <summary>
    /// Ignores case but not spaces, so the caller trims the name. NONE marks an unknown name, which
    /// the constructor filters out.
    /// </summary>
    private static BOOSTER_TYPE BoosterFromName(string name)
    {
        switch (name.ToLowerInvariant())
        {
            case "rainbow":
                return BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER;
            case "bomb_n_rocket":
                return BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER;
            case "2frogs":
                return BOOSTER_TYPE.BEGIN_2FROGS_BREAKER;
            default:
                Log.Error($"Cannot define booster type for name {name}");
                return BOOSTER_TYPE.NONE;
        }
    }
}
