using Newtonsoft.Json.Linq;

namespace Match3.Tests;

public class LevelCheckTests
{
    private static readonly string Content = SourceTree.Path("content/configs/match3");

    [Fact]
    public void All_levels_of_the_game_are_sound()
    {
        var files = Directory.GetFiles(Path.Combine(Content, "levels"), "*.json", SearchOption.AllDirectories);
        Assert.Empty(files.SelectMany(LevelCheck.CheckFile));

        var order = JObject.Parse(File.ReadAllText(Path.Combine(Content, "levels_order.json")));
        var played = order["questlines"]!.Values<JProperty>().SelectMany(line => line!.Value).Select(level => ((string)level!).Split('|')[0]).ToList();
        Assert.NotEmpty(played);
        Assert.Empty(played.Append(Infrastructure.GameRecordHandler.DEFAULT_DEBUG_LEVEL_NAME).Except(files.Select(Path.GetFileNameWithoutExtension)));
    }

    [Theory]
    [InlineData("board", "portal_in_1 board_spawn portal_out_2 board board board", "Portal 1 has 1 entries and 0 exits")]
    [InlineData("board", "board board board board board board", "never refills")]
    [InlineData("board", "board_spawn_2 board_spawn board_spawn board board board", "'board_spawn_2' means nothing")]
    [InlineData("board", "board_spawn board_spawn board_spawn board board board_pass_through", "pass-through at (2,1)")]
    [InlineData("board", "board_spawn board_spawn board_spawn board board", "5 tiles for 6 cells")]
    [InlineData("board", "board_spawn board_spawn board_hat_5 board board board", "numbered 1 to 4")]
    [InlineData("items", "cauldron . gem_random gem_random gem_random gem_random", "cauldron at (0,0) reaches over the board")]
    [InlineData("back_items_masks", ". . . . mask_3_1 .", "mask_3_1 at (1,1) reaches over the board")]
    [InlineData("back_items_masks", ". . . mask_2_1 . .", "mask_2_1 at (0,1) lies under no fog")]
    [InlineData("front_items", "front_lantern_1_1 . . . . .", "'gem_lantern_hits'")]
    [InlineData("front_items", "front_lantern_5_1 . . . . .", "colour 5, which is not in play")]
    [InlineData("front_items", "front_box . . . . .", "'front_box' has no lives")]
    [InlineData("board", "board_spawn board_none board board board_none board", "Nothing new ever falls to (2,0)")]
    [InlineData("gates", ". . . front_gate_2_5 . .", "Gate 5 has no locks")]
    [InlineData("gates", ". . . front_gate_6_1 . .", "colour 6, which is not in play")]
    [InlineData("gravity", "gravity_r gravity . gravity_u gravity_l .", "can come back to (0,0)")]
    [InlineData("back_items", "conveyor conveyor conveyor . . .", "3 lost conveyors parts detected")]
    [InlineData("back_items", "conveyor_r . conveyor . . .", "1 lost conveyors parts detected")]
    [InlineData("decoration", ". . . . . .", "no layer of this name")]
    public void Faults_in_layers_are_named(string layer, string tiles, string problem) =>
        Assert.Contains(LevelCheck.Check("7.json", new LevelSample().Layer(layer, tiles).Record), fault =>
            fault.File == "7.json" && (fault.Layer ?? layer) == layer && fault.Problem.Contains(problem));

    [Fact]
    public void What_is_large_needs_cells_below_all_of_it()
    {
        var sample = new LevelSample().Layer("board", "board_spawn board_none board_spawn board board board");
        Assert.Empty(LevelCheck.Check("7.json", sample.Layer("items", "gem_random . gem_random gem_random gem_random gem_random").Record));

        Assert.Contains(LevelCheck.Check("7.json", sample.Layer("items", ". . gem_random cauldron . gem_random").Record),
            static fault => fault.Problem == "The cauldron at (0,1) covers (1,0), where the board has no cell.");

        // A conveyor carries single cells.
        sample = new LevelSample().Layer("back_items", "conveyor_r conveyor conveyor . . .");
        Assert.Empty(LevelCheck.Check("7.json", sample.Layer("front_items", "front_golem_1 . . front_golem_4 . .").Record));
        Assert.Contains(LevelCheck.Check("7.json", sample.Layer("front_items", ". . . front_golem_2 . .").Record),
            static fault => fault.Problem.StartsWith("The amethyst at (0,1) lies on a conveyor"));
    }

    [Theory]
    [InlineData("guide__r guide__r . . guide__r guide__r . .", null)]
    [InlineData("guide__r guide__r . . guide__r guide__u . .", "The path from (0,1) leads into one at (1,0)")]
    [InlineData("guide__r guide__l . . guide__r guide__r . .", "The path from (0,0) leads into one at (0,0)")]
    [InlineData("guide__r guide__r . . guide__r . . .", "The path from (0,1) ends at (1,1), where no cauldron is")]
    public void Each_ingredient_needs_a_path_of_its_own(string guides, string? problem)
    {
        var sample = new LevelSample(4).Layer("items", "ingredient_1 gem_random . . ingredient_2 gem_random cauldron .").Layer("guides", guides);
        var faults = LevelCheck.Check("7.json", sample.Record);
        if (problem is null)
            Assert.Empty(faults);
        else
            Assert.StartsWith(problem, Assert.Single(faults).Problem);
    }

    [Fact]
    public void Faults_in_properties_are_named()
    {
        var sample = new LevelSample();
        Assert.Empty(LevelCheck.Check("7.json", sample.Record));

        sample.Properties.MovesCount = 0;
        sample.Properties.GemsWeight = "20,5,20,20,0,0";
        sample.Properties.Target1 = "gem,10,5";
        Assert.Equal(
        [
            "7.json: The level gives no moves.",
            "7.json: The target GEM asks for colour 5, which is not in play.",
            "7.json: Colour 2 has the weight 5; colours in play need 10 or more, and 'gems' switches them off.",
        ], LevelCheck.Check("7.json", sample.Record).Select(fault => fault.ToString()));

        sample.Properties.Target1 = "box,3";
        Assert.Contains(LevelCheck.Check("7.json", sample.Record), fault => fault.Problem == "The target BOX asks for 3, and the board holds 0.");

        foreach (string kind in (string[])["barrel", "ice", "cauldron"])
        {
            sample.Properties.Target1 = $"{kind},2";
            Assert.Contains(LevelCheck.Check("7.json", sample.Record), fault => fault.Problem == $"The target {kind.ToUpperInvariant()} asks for 2, and the board holds 0.");
        }

        sample.Properties.Target1 = "dragon,10";
        Assert.Contains(LevelCheck.Check("7.json", sample.Record), fault => fault.Problem.Contains("'dragon'"));

        // They would be gone before the player begins, and their targets reached.
        sample = new LevelSample().Layer("front_items", "front_lantern_1_1 . . . . .").Layer("gates", ". . . front_gate_2_1 . .");
        (sample.Properties.LanternsHits, sample.Properties.GatesLocks) = ("0,1,1,1,1,1", "1:0");
        Assert.Equal(["Lanterns of colour 1 take no gems: they have no hits in 'gem_lantern_hits'.", "Gate 1 has no locks in 'gates_locks'."],
            LevelCheck.Check("7.json", sample.Record).Select(static fault => fault.Problem));

        // What nothing brings can't be collected.
        sample = new LevelSample().Layer("board", "board_spawn board_book_spawn board_spawn board board board");
        (sample.Properties.Target1, sample.Properties.Target2) = ("book,3", "coin,2");
        Assert.Equal(
        [
            "The target BOOK asks for 3, and the board holds 0.",
            "Books are only collected on a 'board_book_target'.",
            "The target COIN asks for 2, and the board holds 0.",
        ], LevelCheck.Check("7.json", sample.Record).Select(static fault => fault.Problem));
        (sample.Properties.MaxCollectibles, sample.Properties.CoinsWeight) = (1, 5);
        Assert.Empty(LevelCheck.Check("7.json", sample.Layer("board", "board_spawn board_book_spawn board_spawn board board_book_target board").Record));

        Assert.Equal("10 × 9 cells; 9 × 9 have room in the window.", Assert.Single(LevelCheck.Check("7.json", new LevelSample(10, 9).Record)).Problem);
    }
}
