/*
 * Reads TokenEvent trees from JSON and checks their defaults, how and, or, not and template nodes
 * are judged, and how a saved tree is matched with its config. Judging walks the tree and hands
 * each leaf to a callback; a leaf counts as met once its Value is 0. Templates live in the static
 * JConfigEventTemplates, so a test that fills them relies on Dispose to reset them. World supplies
 * the parsing and collects logged faults.
 */
using Newtonsoft.Json;

namespace Mirel.Tests;

/// <summary>Conditions as configs write them and saves keep them.</summary>
public sealed class ConditionTests : IDisposable
{
    private const string Gain = """{"event":"ResourceGained","item":"resources/coin","value":5}""";

    private readonly World _world = new();

    public void Dispose()
    {
        JConfigEventTemplates.Reset();
        _world.Dispose();
    }

    [Fact]
    public void A_leaf_fills_in_what_the_config_leaves_out()
    {
        // The tuple is Value, EndValue, OriginalValue. Both values default to 1, and OriginalValue
        // follows Value unless the JSON gives its own, as a half-finished save does: 2 left of 5.
        Assert.Equal((1, 1, 1), Numbers("""{"event":"QuestComplete","item":"q"}"""));
        Assert.Equal((5, 1, 5), Numbers(Gain));
        Assert.Equal((2, 1, 5), Numbers("""{"event":"A","value":2,"original_value":5}"""));

        // For StartLocation the item is moved to Location and one fault is logged, so the config
        // still works but is reported.
        var start = World.Leaf("""{"event":"StartLocation","item":"forest"}""");
        Assert.Equal((null, "forest"), (start.Item, start.Location));
        Assert.Single(_world.Faults);
        Assert.Equal("{ QuestComplete q_12}", World.Leaf("""{"event":"QuestComplete","item":"q_12"}""").ToString());

        static (int, int, int) Numbers(string json) => World.Leaf(json) is var leaf ? (leaf.Value, leaf.EndValue, leaf.OriginalValue) : default;
    }

    /// <summary>
    /// The third argument lists the leaves in the order they were asked. An "and" asks its children
    /// even after a failure, while an "or" stops at the first that holds. An empty "or" gives way
    /// to the event beside it, and an unknown template fails without asking anything.
    /// </summary>
    [Theory]
    [InlineData("""{"and":[{"event":"yes"},{"event":"no"},{"event":"yes"}]}""", false, "yes no yes")]
    [InlineData("""{"and":{"event":"yes"}}""", true, "yes")]
    [InlineData("""{"or":[{"event":"no"},{"event":"yes"},{"event":"yes"}]}""", true, "no yes")]
    [InlineData("""{"or":[{"and":[{"event":"yes"},{"not":{"event":"yes"}}]},{"not":{"event":"no"}}]}""", true, "yes yes no")]
    [InlineData("""{"or":[],"event":"no"}""", false, "no")]
    [InlineData("""{"template":"nowhere"}""", false, "")]
    public void Conditions_combine(string json, bool holds, string asked)
    {
        var heard = new List<string>();
        bool result = World.Read<TokenEvent>(json).Check(leaf =>
        {
            heard.Add(leaf.Event!);
            leaf.Value = leaf.Event == "yes" ? 0 : leaf.Value;
            // True is returned for "no" leaves as well, so the outcome rests on Value alone: "no"
            // keeps its default of 1 and fails.
            return true;
        });
        Assert.Equal((holds, asked), (result, string.Join(' ', heard)));
    }

    /// <summary>A task begins anew when its saved conditions are not those of its config.</summary>
    [Fact]
    public void A_saved_condition_is_known_again_whatever_has_happened_since()
    {
        Dictionary<string, TokenEvent> templates = new() { ["rich"] = World.Read<TokenEvent>($$"""{"or":[{{Gain}}]}""") };
        JConfigEventTemplates.Instance.Events = templates;
        // The space between the closing braces is needed: in a raw string with two dollar signs,
        // two adjacent braces would be taken for the end of an interpolation.
        string[] configs =
        [
            Gain, $$"""{"and":[{{Gain}},{"not":{"or":[{{Gain}}]} }]}""", """{"template":"rich"}""", """{"and":[{"template":"rich"}]}""",
            """{"traffic":"commercial","campaign":{"item":["a","b"],"operator":"contains"}}""",
        ];
        foreach (string config in configs)
        {
            var running = World.Read<TokenEvent>(config);
            // Gives each leaf some progress, so that the comparison below has to look at original
            // values and not at current ones.
            running.AddListeners(static leaf => leaf.SetValue(3));
            string save = JsonConvert.SerializeObject(running);
            int faults = _world.Faults.Count;
            // A save is read before there are configs.
            JConfigEventTemplates.Instance.Events = [];
            var saved = World.Read<TokenEvent>(save);
            JConfigEventTemplates.Instance.Events = templates;
            Assert.Equal(faults, _world.Faults.Count);
            Assert.True(saved.CompareOriginal(World.Read<TokenEvent>(config)), config);
            Assert.Equal(running.CountValue(), saved.CountValue());
            Assert.All(configs.Where(other => other != config), other => Assert.False(saved.CompareOriginal(World.Read<TokenEvent>(other)), $"{config} is no {other}"));
            // Each config contains coin, rich or "a", so the replacements change every one of them
            // and none may still match its save.
            Assert.False(saved.CompareOriginal(World.Read<TokenEvent>(config.Replace("coin", "wood").Replace("rich", "poor").Replace("\"a\"", "\"c\""))));
        }
    }

    [Theory]
    [InlineData(null, "unknown", true)]
    [InlineData("unknown", "commercial", false)]
    [InlineData("organic", "organic", true)]
    [InlineData("summer_sale", "commercial", true)]
    [InlineData("winter_sale", "commercial", false)]
    public void Players_are_told_apart_by_how_they_came(string? source, string traffic, bool holds)
    {
        SaveFacade.UserInfo.InstallSource = source;
        // The region list includes this machine's own country, so the rows differ by install
        // source alone. The campaign matters only for commercial traffic: "organic" passes without
        // containing "summer", "winter_sale" does not.
        var condition = World.Read<TokenEvent>($$"""{"traffic":"{{traffic}}","campaign":{"item":"summer","operator":"contains"},"region":[{"item":["XX","{{NativeHelper.GetCountryCode()}}"],"operator":"equal"}]}""");
        Assert.Equal(holds, World.Holds(condition));
    }

    /// <summary>A script's condition can judge other conditions.</summary>
    [Fact]
    public void One_judgement_can_start_another()
    {
        List<TokenEvent> outer = [World.Leaf("""{"event":"A"}"""), World.Leaf("""{"event":"B"}""")];
        bool hasChanged = CheckEventDelegate.CheckAndChangeEvents(outer, static leaf =>
        {
            // The inner run happens while the outer list is being walked. It must not disturb the
            // outer result: A reaches 0 and is removed, B stays at 1.
            List<TokenEvent> inner = [World.Leaf("""{"event":"C"}""")];
            Assert.False(CheckEventDelegate.CheckAndChangeEvents(inner, static _ => false));
            leaf.Value = leaf.Event == "A" ? 0 : 1;
            return leaf.IsChecked();
        });
        Assert.True(hasChanged);
        Assert.Equal("B", ((TokenActivationEvent)Assert.Single(outer)).Event);
    }
}
