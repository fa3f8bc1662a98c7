using Match3;
using Match3.Infrastructure;

namespace Common;

/// <summary>A level where elements meet that nobody would put together. The board has to bear it all the same.</summary>
public sealed class MixedLevel
{
    private const int Side = 9;

    private static readonly string[] _covers =
    [
        "front_chain_1", "front_chain_2", "front_box_1", "front_box_3", "front_ice_1", "front_ice_2", "front_amber_1", "front_amber_2",
        "front_sf_2", "front_sf_1_within", "front_sf_2_within", "front_mist", "front_golem_1", "front_barrel_1", "front_barrel_2",
        "front_chest", "front_lantern_1_1", "front_lantern_2_2",
    ];

    private static readonly string[] _guests =
        ["coin", "coin_dirty", "special_frog_empty", "special_rainbow_empty", "special_bomb", "special_rainbow", "special_bottle_h", "gate_key_0", "book"];

    private static readonly string[] _grounds = [".", ".", "back_sludge_1", "back_sludge_2", "back_fog_1", "back_fog_2", "back_paint_pink"];

    private static readonly string[] _targets =
        ["gem,12,1", "gem,99,2", "coin,5", "box,5", "ice,3", "barrel,2", "golem,4", "mist,1", "spirit,1", "sludge,1", "gate,1", "book,3", "bomb,1"];

    private readonly Random _random;
    private readonly Dictionary<string, string?[,]> _layers = [];

    private MixedLevel(int seed)
    {
        _random = new Random(seed);
        bool hasEye = Chance(25);
        Scatter(hasSludgers: !hasEye && Chance(35));
        if (Chance(25))
            AddMask();
        if (Chance(40))
            AddConveyor();
        if (Chance(20))
            AddCauldron();
        if (Chance(25))
            AddGate();
        if (hasEye)
            PutBare("items", _random.Next(Side), _random.Next(2, 7), Any("eye_rc", "eye_lc", "eye_ct", "eye_cb_off", "eye_rb"));
        if (Chance(20))
            (Layer("board")[Any(0, 1), 2], Layer("board")[Any(7, 8), 6]) = ("portal_in_1", "portal_out_1");
        AddSources();
        AddWallsAndHoles();
    }

    public static LevelConfig Make(int seed) => new(MakeRecord(seed));

    public static JConfigTiledLevel MakeRecord(int seed) => new MixedLevel(seed).Build();

    private JConfigTiledLevel Build()
    {
        var level = new LevelSample(Side, Side);
        foreach (var (name, tiles) in _layers)
            level.Layer(name, string.Join(' ', Enumerable.Range(0, Side * Side).Select(cell => tiles[cell % Side, cell / Side] ?? ".")));
        string[] targets = _random.GetItems(_targets, 2);
        var properties = level.Properties;
        (properties.Target1, properties.Target2) = (targets[0], targets[0] == targets[1] ? "" : targets[1]);
        properties.MovesCount = _random.Next(8, 40);
        properties.CoinsWeight = Chance(30) ? 10 : 0;
        properties.CoinsMoreThanTarget = 5;
        properties.MaxCollectibles = 2;
        properties.LanternsHits = "9,9,9,9,9,9";
        properties.GatesLocks = "1:4";
        properties.GateKeysWeight = "5,5,5,5";
        properties.Hat1 = "gem:10,coin:3,bomb:1,rocket_empty:1,ice:2,barrel:2";
        return level.Record;
    }

    private void Scatter(bool hasSludgers)
    {
        string[] guests = _random.GetItems(_guests, 3), covers = _random.GetItems(_covers, _random.Next(1, 6));
        if (hasSludgers)
            covers = [.. covers, "front_sludger"];
        int density = _random.Next(5, 35);
        bool hasGround = hasSludgers || Chance(50);
        for (int i = 0; i < Side * Side; i++)
        {
            var (x, y) = (i % Side, i / Side);
            string? cover = y > 0 && Chance(density) ? Any(covers) : null;
            string item = cover?.Contains("amber") == true && Chance(40) ? "lotus" : Chance(10) ? Any(guests) : "gem_random";
            bool cannotHoldBook = cover?.Contains("ice") == true || cover?.Contains("barrel") == true;
            Layer("board")[x, y] = y == 0 ? "board_spawn" : "board";
            Layer("front_items")[x, y] = cover;
            Layer("items")[x, y] = item == "book" && cannotHoldBook ? "gem_random" : item;
            Layer("back_items")[x, y] = hasGround ? Any(_grounds) : null;
        }
    }

    private void AddMask()
    {
        Layer("back_items_masks")[3, 2] = "mask_2_2";
        foreach (var (x, y) in new[] { (3, 2), (4, 2), (3, 1), (4, 1) })
            Layer("back_items")[x, y] = "back_fog_1";
    }

    /// <summary>A ring, or a row from side to side.</summary>
    private void AddConveyor()
    {
        bool isRing = Chance(70);
        var (left, right) = isRing ? (_random.Next(4), _random.Next(4, Side)) : (0, Side - 1);
        int top = _random.Next(3, 5), bottom = isRing ? top + _random.Next(1, 3) : top;
        for (int x = left; x <= right; x++)
        {
            for (int y = top; y <= bottom; y++)
            {
                bool isInside = x > left && x < right && y > top && y < bottom;
                if (!isInside)
                    Layer("back_items")[x, y] = "conveyor";
            }
        }
        Layer("back_items")[left, top] = "conveyor_r";
    }

    /// <summary>It stands in a corner. Its ingredient comes along the edge of the board.</summary>
    private void AddCauldron()
    {
        PutBare("items", 8, 7, null);
        PutBare("items", 7, 7, null);
        PutBare("items", 8, 8, null);
        PutBare("items", 7, 8, "cauldron");
        int start = _random.Next(4);
        PutBare("items", start, 8, "ingredient_1");
        for (int x = start; x < 7; x++)
            Layer("guides")[x, 8] = "guide_x_r";
    }

    private void AddGate()
    {
        int x = _random.Next(7), y = _random.Next(2, 6);
        string gate = $"front_gate_{_random.Next(1, 4)}_1";
        foreach (var (column, row) in new[] { (x, y), (x + 1, y), (x, y + 1) })
        {
            Layer("gates")[column, row] = gate;
            if (Layer("items")[column, row] == "lotus")
                Layer("items")[column, row] = "gem_random";
        }
    }

    private void AddSources()
    {
        foreach (string source in (string[])["board_hat_1", "board_coin_spawn", "board_book_spawn"])
        {
            if (Chance(20))
                Layer("board")[_random.Next(Side), 0] = source;
        }
        if (Chance(20))
            Layer("board")[_random.Next(6), 8] = "board_book_target";
        if (Chance(8))
            Layer("gravity")[_random.Next(2, 7), _random.Next(2, 6)] = Any("gravity_l", "gravity_r");
    }

    private void AddWallsAndHoles()
    {
        for (int i = Chance(30) ? _random.Next(1, 8) : 0; i > 0; i--)
            Layer("walls")[_random.Next(Side), _random.Next(Side)] = Any("wall_l", "wall_t", "wall_r", "wall_d", "wall_lt");
        for (int i = Chance(15) ? _random.Next(1, 4) : 0; i > 0; i--)
        {
            int x = _random.Next(6);
            Layer("board")[x, 7] = "board_none";
            PutBare("items", x, 7, null);
            Layer("back_items")[x, 7] = null;
        }
    }

    /// <summary>Puts a tile where no cover may lie.</summary>
    private void PutBare(string layer, int x, int y, string? tile)
    {
        Layer("front_items")[x, y] = null;
        if (Layer("items")[x, y] == "lotus")
            Layer("items")[x, y] = "gem_random";
        Layer(layer)[x, y] = tile;
    }

    private string?[,] Layer(string name)
    {
        if (!_layers.TryGetValue(name, out var layer))
            _layers[name] = layer = new string?[Side, Side];
        return layer;
    }

    private bool Chance(int percent) => _random.Next(100) < percent;

    private T Any<T>(params T[] choices) => choices[_random.Next(choices.Length)];
}
