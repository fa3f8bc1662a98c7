using Match3.Infrastructure;

namespace Match3.Tests;

public class LevelConfigTests
{
    [Theory]
    [InlineData("board", "portal_in_12 board_hat_3 board_spawn_2 board_none board .",
        "PORTAL_IN 12, HAT 3, NONE -1, NONE -1, BOARD -1, NONE -1")]
    [InlineData("items", "gem_random gem_love special_bomb_empty empty eye_rb_off eye_xt",
        "GEM -1, GEM 6, EMPTY_SPECIAL -1 SPECIAL_BOMB, EMPTY_SPECIAL -1 NONE, STONING_EYE -1 (1,1) off, STONING_EYE -1 (0,-1)")]
    [InlineData("items", "special_bottle_v special_bottle_h coin_very_dirty gate_key ingredient_2 strange",
        "SPECIAL_ROCKET_COLUMN -1, SPECIAL_ROCKET_ROW -1, COIN 3, GATE_KEY 0, CAULDRON_INGREDIENT 2, NONE -1")]
    [InlineData("back_items", ". back_fog_2 conveyor_r_4 conveyor_u strange back_extra_spawn",
        "null, FOG 2 (0,0), CONVEYOR 4 (1,0), CONVEYOR -1 (0,-1), NONE -1 (0,0), EXTRA_SPAWN -1 (0,0)")]
    [InlineData("front_items", ". front_ice_2 strange front_mist front_lantern_3_2 front_sf_within_2",
        "null, ICE 2, null, DARKNESS -1, LANTERN 3 order 2, SPIRIT_FRAME 2 within")]
    [InlineData("walls", "wall_lt . . . . wall_rd",
        "WALL_VERTICAL (-1,0), WALL_HORIZONTAL (0,-1), WALL_VERTICAL (2,1), WALL_HORIZONTAL (2,1)")]
    [InlineData("gravity", ". gravity . . gravity_l strange", "Down (1,0), Left (1,1)")]
    [InlineData("guides", ". guide_x_l guide . . .", "(0,0), (-1,0), (0,0), (0,0), (0,0), (0,0)")]
    [InlineData("gates", ". . . front_gate_2_5 . strange", "5 of 2 (0,1)")]
    [InlineData("back_items_masks", ". . . . mask_3_2 .", "mask_3_2 (3,2) (1,1)")]
    [InlineData("sludger_spawn", ". sludger_spawn sludger_spawn_1 . . .", "(1,0)")]
    public void Names_of_tiles_tell_what_stands_in_the_cells(string layer, string tiles, string expected)
    {
        var level = new LevelSample().Layer(layer, tiles).Parse(out _);
        IEnumerable<string> found = layer switch
        {
            "board" => level.TileLayerData.Select(tile => $"{tile.Type} {tile.Index}"),
            "items" => level.ItemLayerData.Select(item => $"{item.Type} {item.Index}" + item switch
            {
                EmptySpecialItemData empty => $" {empty.Reborn}",
                EyeItemData eye => $" {eye.Direction}" + (eye.IsOff ? " off" : ""),
                _ => "",
            }),
            "back_items" => level.BackgroundLayerData.Select(item => item is null ? "null" : $"{item.Type} {item.Index} {item.Direction}"),
            "front_items" => level.ForegroundLayerData.Select(item => item is null ? "null" : $"{item.Type} {item.Index}" + item switch
            {
                ForegroundLanternData lantern => $" order {lantern.Order}",
                ForegroundSpiritFrameData { WithinSpirit: true } => " within",
                _ => "",
            }),
            "walls" => level.WallsLayerData.Select(wall => $"{wall.Orientation} {wall.Position}"),
            "gravity" => level.GravityLayerData.Select(cell => $"{cell.Direction} {cell.Position}"),
            "guides" => level.GuidesLayerData.Select(guide => $"{guide.Direction}"),
            "gates" => level.GatesLayerData.Select(gate => $"{gate.Index} of {gate.Color} {gate.Position}"),
            "back_items_masks" => level.MasksLayerData.Select(mask => $"{mask.Name} {mask.Size} {mask.Position}"),
            _ => level.SludgersSpawnData.Select(cell => $"{cell.Position}"),
        };
        Assert.Equal(expected, string.Join(", ", found));
    }

    [Fact]
    public void Properties_become_rules()
    {
        var sample = new LevelSample();
        sample.Properties.Gems = "1,0,1,1,0,1,1";
        sample.Properties.GemsWeight = "10,10,20,20,30,30,40";
        sample.Properties.GateKeysWeight = "5,6,x";
        sample.Properties.LanternsHits = "x,4";
        sample.Properties.GatesLocks = "1 : 2, 3:4, 1:5, 1:2:3";
        sample.Properties.BoostersPriority = "rainbow, 2frogs ,bomb";
        sample.Properties.Target1 = "Lotus,5";
        sample.Properties.Target2 = "dragon,5";
        var level = sample.Layer("items", "lotus lotus gem_random gem_random gem_random gem_random").Parse(out var errors);

        Assert.Equal([1, 3, 4, 6], level.UsingColors);
        Assert.Equal([10, 20, 20, 30], level.ColorWeight);
        Assert.Equal([5, 0, 0, 0], level.GateKeyWeight);
        Assert.Equal([1, 4, 1, 1, 1, 1], level.LanternHits);
        Assert.Equal(new Dictionary<int, int> { [1] = 5, [3] = 4 }, level.GatesLocks);
        Assert.Equal([BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, BOOSTER_TYPE.BEGIN_2FROGS_BREAKER], level.BoostersPriority!);
        Assert.Equal((Target.LOTUS, 5, 0), (level.Targets.Single().type, level.Targets[0].amount, level.Targets[0].colorId));
        Assert.Equal(3, level.RandomLotusCount);
        Assert.Equal(
        [
            "Wrong 'gates_locks' param: '1:2:3'",
            "Cannot define booster type for name bomb",
            "Level error: can't parse level target 'dragon', reset to 'none'",
        ], errors);
    }

    [Fact]
    public void What_lies_on_the_board_sets_its_targets()
    {
        var sample = new LevelSample();
        sample.Properties.Target1 = "sludge,1";
        sample.Properties.Target2 = "mist,1";
        sample.Properties.GatesLocks = "";
        var level = sample
            .Layer("back_items", "back_sludge_1 back_sludge_2 back_fog_1 . . back_sludge")
            .Layer("front_items", "front_mist . . front_mist . .")
            .Parse(out var errors);
        Assert.Equal([3, 2], level.Targets.Select(target => target.amount));
        Assert.Empty(errors);
    }

    [Theory]
    [InlineData("gems", null)]
    [InlineData("gems", "1,x")]
    [InlineData("gems_weight", "20,")]
    [InlineData("target_2", null)]
    [InlineData("target_1", "gem,many")]
    [InlineData("gates_locks", "a:1")]
    public void A_level_that_cannot_be_played_says_why(string property, string? text)
    {
        var sample = new LevelSample();
        switch (property)
        {
            case "gems":
                sample.Properties.Gems = text;
                break;
            case "gems_weight":
                sample.Properties.GemsWeight = text;
                break;
            case "target_1":
                sample.Properties.Target1 = text;
                break;
            case "target_2":
                sample.Properties.Target2 = text;
                break;
            default:
                sample.Properties.GatesLocks = text;
                break;
        }
        var fault = Assert.Throws<InvalidDataException>(() => sample.Parse(out _));
        Assert.Contains(property.Split('_')[0].TrimEnd('s'), fault.Message);
    }

    [Fact]
    public void Tiles_without_names_are_reported_with_their_layer()
    {
        var record = new LevelSample().Record;
        record.Layers[1].Data[2] = 99;
        var fault = Assert.Throws<InvalidDataException>(() => new LevelConfig(record));
        Assert.Equal("Layer 'items': Tile 99 has no name.", fault.Message);
    }

    [Fact]
    public void Hats_drop_by_weight()
    {
        var sample = new LevelSample();
        sample.Properties.Hat1 = "GEM:3, bomb : 1,gem:2,frog";
        var level = sample.Parse(out var errors);
        Assert.Equal(2, errors.Count(error => error == "Can't parse hat param: 'GEM:3, bomb : 1,gem:2,frog'"));
        Assert.Equal([false, true, false, false, false], level.HatsParams.Select(hat => hat is not null));

        var hat = level.HatsParams[1]!;
        Assert.Equal([HatParams.Drop.Gem, HatParams.Drop.Bomb], hat.GetAvailableDrop());
        Assert.Equal("Gem Gem Gem Bomb", string.Join(' ', Enumerable.Range(0, 4).Select(draw => hat.GetRandomDrop(new Fixed(draw)))));
    }

    private sealed class Fixed(int draw) : IRandomProvider
    {
        public int Next(int minValue, int maxValue)
        {
            Assert.Equal((0, 4), (minValue, maxValue));
            return draw;
        }

        public void Reset()
        {
        }
    }
}
