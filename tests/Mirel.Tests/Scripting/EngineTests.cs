using Kernova.Saves;

namespace Mirel.Tests.Scripting;

/// <summary>Which cases run, in which order, and what is left of them.</summary>
public sealed class EngineTests
{
    private const string Ask = """{"Dialog": {"Text": "Well?", "Answers": [{"Key": "yes"}, {"Key": "no"}]}}""";

    [Fact]
    public void The_script_is_looked_at_bit_by_bit_with_a_rest_at_the_end()
    {
        using var run = new ScriptUnderTest();
        run.Add([.. Enumerable.Range(1, 40).Select(static i => $$$"""{"Repeat": true, "Instructions": [{"Create": {"Name": "{{{i}}}"}}]}""")]);
        run.Engine.Start();
        run.Pass(25); // 400 ms
        int[] counts = [.. Enumerable.Range(0, 7).Select(_ =>
        {
            run.Pass(1);
            return run.World.Items.Count;
        })];
        Assert.Equal([15, 15, 30, 30, 40, 40, 40], counts);
        run.Pass(20);
        Assert.Equal(1, run.World.Items["1"]);
        run.Pass(10);
        Assert.Equal(2, run.World.Items["1"]);

        // Whoever can't wait for its turn.
        run.Engine.Hurry();
        Assert.All(run.World.Items.Values, static count => Assert.Equal(3, count));

        run.Engine.Stop();
        run.Engine.Hurry();
        run.Pass(60);
        Assert.Equal(3, run.World.Items["1"]);
    }

    [Theory]
    [InlineData("", "Have", 0, 1)]
    [InlineData("", "Use", 0, 1)]
    [InlineData("", "If", 1, 0)]
    [InlineData("\"Once\": true,", "Have", 0, 0)]
    [InlineData("\"Once\": true,", "Use", 0, 1)]
    [InlineData("\"Repeat\": true,", "If", 2, 1)]
    [InlineData("\"Once\": true, \"Repeat\": true,", "If", 2, 1)]
    public void Cases_leave_when_they_are_done(string flags, string condition, int runs, int left)
    {
        using var run = new ScriptUnderTest();
        run.World.Variables["x"] = 1;
        run.Add($$$"""{ {{{flags}}} "Condition": {"{{{condition}}}": {"Name": "x"}}, "Instructions": [{"Create": {"Name": "y"}}]}""");
        run.Script.RunNextPortion(15);
        run.Script.RunNextPortion(15);
        Assert.Equal((runs, left), (run.World.GetNumObjects("y"), run.Script.Cases.Count));
    }

    [Fact]
    public void Uses_events_and_steps_run_their_cases_at_once()
    {
        using var run = new ScriptUnderTest();
        run.Add(
            """{"Condition": {"Use": {"Name": "well", "State": "old"}}, "Instructions": [{"Create": {"Name": "old"}}, {"Change": {"IsUsed": true, "ToState": "new"}}]}""",
            """{"Condition": {"Use": {"Name": "well", "State": "old", "ToState": "broken", "By": "avatar/ilvie"}}, "Instructions": [{"Create": {"Name": "any"}}]}""",
            """{"Condition": {"Or": [{"Use": {"Name": "wood"}}, {"Use": {"Name": "tree"}}]}, "Instructions": [{"Create": {"Name": "log"}}]}""",
            """{"Repeat": true, "Condition": {"Event": {"Event": "Rain", "Item": "heavy"}}, "Instructions": [{"Create": {"Name": "water"}}]}""",
            """{"Repeat": true, "Condition": {"Have": {"Name": "avatar", "At": [1, 1]}}, "Instructions": [{"Create": {"Name": "here"}}]}""");

        // Both are asked before the first one changes the well.
        run.Use("well", "old");
        Assert.Equal("+1 old; well(4, 2) broken -> new; +1 any", run.TakeHeard());
        run.Use("well", "other");
        Assert.Equal("", run.TakeHeard());
        run.Use("tree");
        Assert.Equal("+1 log", run.TakeHeard());
        run.Engine.ExecuteEvent("Rain", null);
        run.Engine.ExecuteEvent("Rain", "light");
        run.Engine.ExecuteEvent("Rain", "heavy");
        run.Engine.CheckObjectPosition(run.World.Place.GetAvatar()!);
        Assert.Equal("+1 water; +1 here", run.TakeHeard());
        Assert.Equal(5, run.Script.Cases.Count);
    }

    /// <summary>Each of the three runs has its own answer, and the case follows itself within one call.</summary>
    [Fact]
    public void An_object_is_used_again_while_its_case_waits()
    {
        using var run = new ScriptUnderTest();
        run.Add(
            $$$"""{"Condition": {"Use": {"Name": "well", "State": "a"}}, "Instructions": [{{{Ask}}}, {"And": [{"Answer": {"Name": "yes"}}, {"Change": {"IsUsed": true, "ToState": "b"}}]}]}""",
            """{"Instructions": [{"Create": {"Name": "later"}}]}""");
        run.Use("well", "a");
        run.Use("well", "c");
        run.Use("well", "a");
        run.Script.RunNextPortion(15);
        Assert.Equal("Dialog Text:Well? Answers:[yes, no]", run.TakeHeard());
        run.Answer("yes");
        Assert.Equal("well(4, 2) broken -> b; Dialog Text:Well? Answers:[yes, no]", run.TakeHeard());
        run.Answer("no");
        Assert.Equal("+1 later", run.TakeHeard());
        Assert.False(run.Engine.IsExecuting);

        run.Use("well", "a");
        run.Use("well", "c");
        run.Answer("yes");
        Assert.Equal("Dialog Text:Well? Answers:[yes, no]; well(4, 2) b -> b", run.TakeHeard());
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void A_case_waits_only_once()
    {
        using var run = new ScriptUnderTest();
        run.Add(
            $$$"""{"Instructions": [{{{Ask}}}]}""",
            """{"Repeat": true, "Condition": {"Event": {"Event": "Rain", "Item": "heavy"}}, "Instructions": [{"Create": {"Name": "water"}}]}""");
        run.Script.RunNextPortion(1);
        run.Engine.ExecuteEvent("Rain", "heavy");
        run.Engine.ExecuteEvent("Rain", "heavy");
        run.TakeHeard();
        run.Answer("yes");
        Assert.Equal("+1 water", run.TakeHeard());
    }

    [Fact]
    public void A_walk_holds_the_script_until_the_last_one_has_arrived()
    {
        using var run = new ScriptUnderTest();
        run.Add(
            """{"Repeat": true, "Condition": {"Event": {"Event": "Go"}}, "Instructions": [{"Move": {"Name": "tree", "To": [[0, 0], [2, 0]], "Walk": true}}, {"Inc": {"Name": "done"}}]}""");
        for (int round = 1; round <= 2; round++)
        {
            run.Engine.ExecuteEvent("Go", null);
            run.World.Place.Arrive();
            Assert.Equal(round - 1, run.World.Variables.GetValueOrDefault("done"));
            run.Engine.ExecuteEvent("Go", null);
            run.World.Place.Arrive();
            Assert.Equal(round, run.World.Variables["done"]);
            run.World.Place.Arrive();
            run.World.Place.Arrive();
            run.World.Variables["done"] = round;
        }
        Assert.False(run.Engine.IsExecuting);
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void Saving_goes_on_however_a_case_ends()
    {
        using var world = new World();
        using var run = new ScriptUnderTest();
        var saving = SaveBehavior.Instance;
        string asking = $$$"""{"Instructions": [{{{Ask}}}, {"Create": {"Name": "plank"}}]}""";

        run.Add(asking).Script.Execute();
        Assert.False(saving.IsFlushEnabled);
        run.Answer("yes");
        Assert.True(saving.IsFlushEnabled);

        run.Add(asking).Script.Execute();
        saving.DisableFlush(this);
        run.Engine.DestroyCurrentScript();
        Assert.False(saving.IsFlushEnabled);
        saving.EnableFlush(this);
        Assert.True(saving.IsFlushEnabled);
        run.TakeHeard();
        run.Answer("yes");
        Assert.Equal("+1 plank", run.TakeHeard());

        run.Engine.SetScript(new());
        run.Add("""{"Condition": {"AB": {}}}""", """{"Instructions": [null]}""", """{"Instructions": [{"Create": {"Name": "plank"}}]}""").Script.Execute();
        Assert.Equal("+1 plank", run.TakeHeard());
        Assert.True(saving.IsFlushEnabled);
    }

    [Fact]
    public void A_text_that_is_no_script_adds_nothing()
    {
        using var run = new ScriptUnderTest();
        run.Add("""{"Instructions": [{"Create": {"Name": "plank"}}]}""").Add("""{"Instructions": 5}""").Add("oops").Script.Execute();
        Assert.Equal("+1 plank", run.TakeHeard());
        Assert.Equal(2, run.Faults.Count(static fault => fault.Contains("Cannot parse script!")));
    }
}
