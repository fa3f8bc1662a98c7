using GameCore.Scripting;
using Kernova.Utils.Math;
using Newtonsoft.Json;

namespace Mirel.Tests.Scripting;

/// <summary>What each word of the script language means.</summary>
public sealed class LanguageTests
{
    [Fact]
    public void Only_an_area_of_rectangles_tells_them()
    {
        List<Vector4<ValueIntObject?>> areas = [new()];
        IInsideValue area = new InsideNear { RectList = areas };
        Assert.Same(areas, area.GetValue());
        Assert.Throws<NotImplementedException>(new InsideNear().GetValue);
    }

    [Theory]
    // Groups
    [InlineData("""{"And": []}""", true)]
    [InlineData("""{"Or": []}""", false)]
    [InlineData("""{"Not": {"Or": [{"Have": {"Name": "plank"}}, {"Have": {"Name": "rope"}}]}}""", false)]
    [InlineData("""{"If": {"Name": "five"}, "Unless": {"Name": "five"}}""", false)]
    [InlineData("""{"Talk": {"Text": "counts as true"}}""", true)]
    // Items and objects
    [InlineData("""{"Have": {"Name": "plank"}}""", true)]
    [InlineData("""{"Have": {"Name": "plank", "Value": 3}}""", false)]
    [InlineData("""{"Have": {"Name": "plank", "Operator": "equal", "Value": 3}}""", true)]
    [InlineData("""{"have": {"name": "pl*", "operator": "equal", "value": "5"}}""", true)]
    [InlineData("""{"Have": {"Name": "tree", "Operator": "equal", "Value": 2}}""", true)]
    [InlineData("""{"Have": {"Name": "wood", "State": "2", "Operator": "equal", "Value": 2}}""", true)]
    [InlineData("""{"Have": {"Name": "well", "StateExcept": "broken"}}""", false)]
    [InlineData("""{"Have": {"Name": "well", "At": [5, 3]}}""", true)]
    [InlineData("""{"Have": {"Name": "something", "At": [6, 3]}}""", false)]
    [InlineData("""{"Have": {"Name": "tree", "PropsFilter": {"stage": {"Operator": "more", "Value": 1}}}}""", true)]
    [InlineData("""{"Have": {"Name": "tree", "PropsFilter": {"stage": {"Operator": "more", "Value": 2}}}}""", false)]
    [InlineData("""{"Have": {"IsUsed": true}}""", false)]
    [InlineData("""{"Have": {"Name": "avatar", "Inside": [[0, 0, 1, 9], [1, 1, 1, 1]]}}""", true)]
    [InlineData("""{"Have": {"Name": "avatar", "Inside": [[2, 0, 9, 9], [1, 1, 0, 1]]}}""", false)]
    [InlineData("""{"Have": {"Name": "tree", "Inside": {"Near": {"Name": "well"}}, "Operator": "equal", "Value": 1}}""", true)]
    [InlineData("""{"Have": {"Name": "well", "Inside": {"Near": {"Name": "well"}}}}""", false)]
    [InlineData("""{"Have": {"Name": "well", "Inside": {"Near": {"Name": "well", "Transform": [[0, 0, 0, 0]]}}}}""", true)]
    [InlineData("""{"OrSum": {"Filters": [{"Name": "plank"}, {"Name": "plaster"}], "Operator": "moreequal", "Value": 5}}""", true)]
    // Variables, place and time
    [InlineData("""{"If": {"Name": "five", "Operator": "more", "Value": 4}}""", true)]
    [InlineData("""{"If": {"Name": "five", "Location": "location/nowhere"}}""", false)]
    [InlineData("""{"Unless": {"Name": "none"}}""", true)]
    [InlineData("""{"If": {"Location": "game", "Name": "location", "Operator": "equal", "StringValue": "location/text"}}""", true)]
    [InlineData("""{"If": {"Location": "game", "Name": "avatar", "Operator": "contains", "StringValue": "ilvie"}}""", true)]
    [InlineData("""{"If": {"Quest": "quests/well", "TaskId": 1, "Operator": "equal", "Value": 0}}""", true)]
    [InlineData("""{"CurrentDate": {"Day": "monday"}}""", true)]
    [InlineData("""{"CurrentDate": {"Day": "Monday"}}""", false)]
    [InlineData("""{"CurrentDate": {"Operator": "more", "Value": 1700000000}}""", true)]
    // Quests and levels
    [InlineData("""{"Running": {"Name": "quests/well"}}""", true)]
    [InlineData("""{"Running": {"Name": "quests/well", "TaskId": 1}}""", false)]
    [InlineData("""{"Running": {"Name": "quest_lines/*", "Restarted": true}}""", false)]
    [InlineData("""{"After": {"Name": "quests/well", "TaskId": 1}}""", true)]
    [InlineData("""{"After": {"Name": "quests/*"}}""", true)]
    [InlineData("""{"After": {"Name": "quest_lines/late"}}""", false)]
    [InlineData("""{"After": {"Name": "quest_lines/late", "Failed": true}}""", true)]
    [InlineData("""{"After": {"Name": "match3/levels/1"}}""", true)]
    [InlineData("""{"Before": {"Name": "match3/levels/2"}}""", true)]
    [InlineData("""{"Before": {"Name": "quests/well"}}""", false)]
    [InlineData("""{"Before": {"Name": "quests/w*"}}""", false)]
    [InlineData("""{"Before": {"Name": "quests/never"}}""", true)]
    // Only what sets a case off makes these true
    [InlineData("""{"Use": {"Name": "well"}}""", false)]
    [InlineData("""{"Event": {"Event": "Rain"}}""", false)]
    [InlineData("""{"Answer": {"Name": "yes"}}""", false)]
    public void Conditions(string condition, bool holds)
    {
        using var run = new ScriptUnderTest();
        SynchronousDateTime.Synchronize(new DateTime(2026, 12, 21, 12, 0, 0, DateTimeKind.Utc));
        run.World.Variables["five"] = 5;
        (run.World.Items["plank"], run.World.Items["plaster"]) = (3, 2);
        run.World.Quests["quest_lines/late"] = new TextQuest("late", isLine: true) { Expired = true };
        run.World.Quests["quests/well"] = new TextQuest("well") { TaskCompleted = true };
        run.World.Quests["quests/roof"] = new TextQuest("roof") { Completed = true };
        (run.World.Levels["match3/levels/1"], run.World.Levels["match3/levels/2"]) = (true, false);

        Assert.Equal(holds, JsonConvert.DeserializeObject<TellingOperation>(condition)!.Check(new CaseContext()));
        Assert.Empty(run.Faults);
    }

    [Theory]
    // Change
    [InlineData("""{"Change": {"Name": "well", "ToState": "whole"}}""", "well(4, 2) broken -> whole")]
    [InlineData("""{"Change": {"Name": "well", "ToState": ""}}""", "well(4, 2) broken -> start")]
    [InlineData("""{"Change": {"Name": "tree", "Limit": 1, "ToObject": "stone", "ToState": "x"}}""", "tree(1, 3) goes; stone(1, 3) comes; tree(5, 1) goes; stone(5, 1) comes")]
    [InlineData("""{"Change": {"Name": "stone", "PropsValue": {"frame": {"Value": 2, "StringValue": "open"}, "state": {"StringValue": "wet"}}}}""", "stone(3, 1) shows picture 2; stone(3, 1) shows picture open; stone(3, 1) start -> wet")]
    // Create
    [InlineData("""{"Create": {"Name": "plank"}}""", "+1 plank")]
    [InlineData("""{"Create": {"Name": "frog", "At": [1, 1], "State": "wet"}}""", "frog(1, 1) comes")]
    [InlineData("""{"Create": {"Name": "frog", "Limit": 5, "To": [[0, 0], [2, 0]]}}""", "frog(0, 0) comes; frog(2, 0) comes")]
    [InlineData("""{"Create": {"Name": "frog", "Limit": 9, "ToInside": [[3, 1, 1, 2]]}}""", "frog(3, 2) comes")]
    // Kill
    [InlineData("""{"Kill": {"Name": "tree", "Limit": 1}}""", "tree(1, 3) goes")]
    [InlineData("""{"Kill": {"Name": "plank", "Mode": "inventory"}}""", "-3 plank")]
    [InlineData("""{"Kill": {"Name": "quests/well", "Mode": "quest"}}""", "quests/well ends")]
    [InlineData("""{"Kill": {"IsUsed": true}}""", "")]
    [InlineData("""{"Kill": {"Name": "_nobody"}}""", "")]
    // Selections
    [InlineData("""{"Select": {"Name": "something", "ResultName": "_all"}}, {"Kill": {"Name": "_all", "State": "2", "Limit": 1}}""", "tree(1, 3) goes")]
    [InlineData("""{"Select": {"Name": "pl*", "ResultName": "_items"}}, {"Kill": {"Name": "_items", "Limit": 1}}""", "-1 plank")]
    [InlineData("""{"Select": {"Name": "stone", "ResultName": "_a"}}, {"Select": {"Name": "well", "ResultName": "_b"}}, {"Set": {"Name": "_c", "Evaluation": {"Concat": ["_a", "_b"]}}}, {"Set": {"Name": "_d", "State": "_c"}}, {"Kill": {"Name": "_d"}}""", "stone(3, 1) goes; well(4, 2) goes")]
    // Move
    [InlineData("""{"Move": {"Name": "wood", "To": [[0, 0]]}}""", "tree(1, 3) is at (0, 0); tree(5, 1) is at (0, 0)")]
    [InlineData("""{"Move": {"Name": "wood", "Transform": [[1, -1, 0, 0], [1, 0, 0, 0]]}}""", "tree(1, 3) is at (2, 2); tree(5, 1) is at (6, 0)")]
    [InlineData("""{"Move": {"Name": "stone", "Flip": true}}""", "stone(3, 1) turns")]
    [InlineData("""{"Move": {"Name": "stone", "ToObject": "well"}}""", "stone(3, 1) is at (4, 2)")]
    [InlineData("""{"Move": {"Name": "stone", "ToInside": [[0, 0, 1, 1]]}}""", "stone(3, 1) is at (0, 0)")]
    [InlineData("""{"Move": {"Name": "stone", "To": [[0, 0]], "Walk": true, "Async": true}}, {"Create": {"Name": "plank"}}""", "stone(3, 1) walks to (0, 0); +1 plank")]
    // Variables and flow
    [InlineData("""{"Set": {"Name": "_n", "State": "five"}}, {"Inc": {"Name": "_n"}}, {"And": [{"If": {"Name": "_n", "Operator": "equal", "Value": 6}}, {"Create": {"Name": "rope"}}]}""", "+1 rope")]
    [InlineData("""{"Inc": {"Name": "five"}}, {"Or": [{"If": {"Name": "five", "Operator": "equal", "Value": 6}}, {"Create": {"Name": "rope"}}]}""", "")]
    [InlineData("""{"Not": {"And": [{"Have": {"Name": "rope"}}, {"Create": {"Name": "rope"}}]}}, {"Create": {"Name": "nail"}}""", "+1 nail")]
    [InlineData("""{"Inc": {"Name": "quest_lines/main", "Mode": "quest"}}""", "quest_lines/main lasts 86400 s longer")]
    [InlineData("""{"Inc": {"Name": "quest_lines/main", "Mode": "quest", "Value": 60}}""", "quest_lines/main lasts 60 s longer")]
    [InlineData("""{"Inc": {"Name": "quests/well", "Mode": "quest", "TaskId": 1}}, {"And": [{"If": {"Quest": "quests/well", "TaskId": 1}}, {"Create": {"Name": "rope"}}]}""", "+1 rope")]
    [InlineData("""{"End": {"Name": "quests/well", "TaskId": 1, "force": true}}, {"End": {"Name": "quest_lines/main"}}""", "quests/well: task ends, complete False; quest_lines/main ends")]
    [InlineData("""{"Start": {"Name": "match3/levels/3"}}, {"Start": {"Name": "quest_lines/main"}}, {"Start": {"Name": "quests/roof"}}""", "match3/levels/3 starts; quest_lines/main starts; quests/roof starts in quest_lines/main")]
    [InlineData("""{"Timer": {"Name": "t", "Action": "start", "Value": 60}}, {"Or": [{"Timer": {"Name": "t", "Action": "check"}}, {"Create": {"Name": "rope"}}]}""", "+1 rope")]
    [InlineData("""{"Talk": {"Name": "avatar", "Text": "Hello!", "Value": 2500}}, {"Dialog": {"Text": "Well?"}}""", "avatar/ilvie says \"Hello!\"; Dialog Text:Well?")]
    public void Instructions(string instructions, string heard)
    {
        using var run = new ScriptUnderTest();
        SynchronousDateTime.Synchronize();
        run.World.Variables["five"] = 5;
        run.World.Items["plank"] = 3;
        run.World.Quests["quest_lines/main"] = new TextQuest("quest_lines/main", isLine: true);
        run.World.Quests["quests/well"] = new TextQuest("quests/well");

        run.Add($$$"""{"Instructions": [{{{instructions}}}]}""").Script.Execute();

        Assert.Equal(heard, run.TakeHeard());
        Assert.Empty(run.Faults);
        Assert.False(run.Engine.IsExecuting);
    }

    [Fact]
    public void Timers_last_no_longer_when_the_clock_is_set_back()
    {
        using var run = new ScriptUnderTest();
        SynchronousDateTime.Synchronize();
        run.Add("""{"Instructions": [{"Timer": {"Name": "t", "Action": "start", "Value": 60}}]}""",
            """{"Repeat": true, "Instructions": [{"And": [{"Timer": {"Name": "t", "Action": "check"}}, {"Create": {"Name": "rope"}}]}]}""");
        Assert.Equal("", Look(0));
        Assert.Equal("", Look(-86_400));
        Assert.Equal("", Look(58));
        Assert.Equal("+1 rope", Look(3));

        string Look(int seconds)
        {
            SynchronousDateTime.Synchronize(SynchronousDateTime.NetworkNow.AddSeconds(seconds));
            run.Script.Execute();
            return run.TakeHeard();
        }
    }

    [Theory]
    [InlineData("""{"Interact": {}}""")]
    [InlineData("""{"Random": {"Values": [1]}}""")]
    [InlineData("""{"Change": {"Name": "well"}}""")]
    [InlineData("""{"Move": {"Name": "well", "Flip": true, "By": [[1, 0]]}}""")]
    [InlineData("""{"Move": {"Name": "well"}}""")]
    [InlineData("""{"Create": {"Name": "rope", "Limit": {"Random": {"Values": []}}}}""")]
    [InlineData("""{"AB": {}}""")]
    [InlineData("""{"If": {}}""")]
    [InlineData("""{"Timer": {"Name": "t"}}""")]
    [InlineData("{}")]
    public void What_fails_is_reported_and_the_case_goes_on(string instruction)
    {
        using var run = new ScriptUnderTest();
        run.Add($$$"""{"Instructions": [{{{instruction}}}, {"Create": {"Name": "plank"}}]}""").Script.Execute();
        Assert.Equal("+1 plank", run.TakeHeard());
        Assert.NotEmpty(run.Faults);
    }

    [Fact]
    public void Values_are_drawn_by_lot()
    {
        using var run = new ScriptUnderTest();
        var number = JsonConvert.DeserializeObject<ValueIntObject>("""{"Random": {"Values": [5, {"Min": 7, "Max": 9}]}}""")!;
        int drawn = number;
        Assert.True(drawn is 5 or 7 or 8);
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(drawn, (int)number));

        var text = JsonConvert.DeserializeObject<ValueStringObject>("""{"Random": {"Values": ["a", "b"]}}""")!;
        Assert.Equal(["a", "b"], Enumerable.Range(0, 100).Select(_ => text.GetValue()).Distinct().Order());

        // All objects of one name, or all of the other, but never some of each.
        run.Add("""{"Instructions": [{"Kill": {"Name": {"Random": {"Values": ["tree", "stone"]}}, "Limit": 2}}]}""").Script.Execute();
        Assert.True(run.TakeHeard() is "tree(1, 3) goes; tree(5, 1) goes" or "stone(3, 1) goes");
    }

    [Fact]
    public void Cells_come_in_order()
    {
        Assert.Equal("(4, 4) (4, 5) (4, 6) (5, 6) (6, 6) (6, 5) (6, 4) (5, 4)", Take(new NearRectPositionsSet(new(4, 4), new(3, 3))));
        var loop = PositionsSet.MakeFrom(new Vector2IntSys(1, 2), new Vector2IntSys(3, 4));
        loop.Loop = true;
        Assert.Equal("(1, 2) (3, 4) (1, 2)", Take(loop, 3));

        var spiral = new NearPointPositionsSet(new(5, 5));
        spiral.Randomize();
        var cells = new List<Vector2IntSys>();
        while (spiral.Next() is { } cell)
            cells.Add(cell);
        Assert.Equal(37 * 37, cells.Distinct().Count());
        int[] distances = [.. cells.Select(static cell => int.Max(Math.Abs(cell.X - 5), Math.Abs(cell.Y - 5)))];
        Assert.Equal(distances.Order(), distances);

        static string Take(PositionsSet set, int count = 99) =>
            string.Join(' ', Enumerable.Range(0, count).Select(_ => set.Next()).TakeWhile(static cell => cell is not null));
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(2, "tree")]
    [InlineData(5, "")]
    public void Things_of_one_name_can_go_together(int count, string left)
    {
        ILocation place = new TextPlace("test", "T T T w\n\nT  tree  #wood\nw  treehouse  #tree", static _ => { });
        place.DeleteObjects("tree", count);
        Assert.Equal(left, string.Join(' ', place.GetAllObjects().Select(static obj => obj.Name).Where(static name => name == "tree")));
        Assert.Single(place.GetObjectsByName("treehouse"));
    }
}
