using Kernova.Configs.Packed;
using MessagePack;
using Mirel.Quests;
using Newtonsoft.Json.Linq;

public class BuildTests
{
    private const string Square = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10"><rect width="10" height="10"/></svg>""";

    [Theory]
    [InlineData("configs/rules/bank.json", "{\n  \"a\": 1,\n  \"b\": }", 3, "Unexpected character")]
    [InlineData("configs/rules/bank.json", "{ \"a\": 1,\n  \"a\": 2 }", 2, "already exists")]
    [InlineData("localization/English.csv", "Play,play\nGo on, please,go", 2, "3 parts")]
    [InlineData("localization/English.csv", "Play,play\nStart,play", 2, "line 1 already")]
    [InlineData("art/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 8 8\"\n  data-pivot=\"4\"/>", 1, "must be 2 numbers")]
    [InlineData("art/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 8 8\">\n<path>\n</svg>", 3, "path")]
    [InlineData("art/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 3000 8\"><rect width=\"3000\" height=\"8\"/></svg>", 0, "data-scale")]
    [InlineData("sounds/a.sound", "voice soft fall=1\n\nplay loud C4", 3, "no voice \"loud\"")]
    [InlineData("sounds/a.sound", "voice soft fall=1\nplay soft H4", 2, "no note")]
    [InlineData("fonts/a.font", "{\n  \"face\": \"OpenSans-Regular\"\n}", 3, "Characters")]
    [InlineData("templates/UI/a.xml", "<Object name=\"A\">\n  <NoSuchThing/>\n</Object>", 2, "NoSuchThing")]
    [InlineData("templates/UI/a.xml", "<Object name=\"A\">\n  <Text>\n</Object>", 3, "end tag")]
    [InlineData("objects/a.json", "{\n  \"look\": \"nowhere\"\n}", 2, "no picture \"nowhere\"")]
    [InlineData("objects/a.json", "{\n  \"look\": { \"tile\": \"placeholder_tip\" },\n  \"actve\": true\n}", 3, "actve")]
    [InlineData("objects/a.json", "{ \"look\": {\n  \"tile\": \"placeholder_tip\",\n  \"lihgt\": true } }", 3, "lihgt")]
    [InlineData("objects/a.json", "{ \"look\": [], \"visual\": { \"type\": \"GAFASSEMBLY\",\n  \"z_depth\": \"two\" } }", 2, "two")]
    [InlineData("objects/a.json", "{ \"look\": [], \"state\": { \"start\": { \"frame\":\n  \"strat\" } } }", 2, "no look \"strat\"")]
    [InlineData("objects/a.json", "{ \"look\": [], \"state\": { \"start\": { \"tipicon\":\n  { \"swf\": \"icons\", \"id\": \"nowhere\" } } } }", 2, "no picture \"icons/nowhere\"")]
    [InlineData("objects/a.json", "{ \"look\": [], \"state\": {\n  \"start\": { \"script\": { \"type\": \"RepairWindow\", \"state\": \"start\" } } } }", 2, "objects/a|start")]
    [InlineData("objects/a.json", "{ \"look\": [], \"state\": { \"start\": { \"timer\": { \"state\": \"start\", \"dispatch\": [\n  { \"event\": \"LampsLit\" }] } } } }", 2, "LampsLit")]
    [InlineData("places/a.place", "plan\n  1 ..\n  0 .,\nsigns\n  .  grass\n", 5, "no object \"grass\"")]
    [InlineData("places/a.place", "plan\n  2 ..\n  0 ..\n", 3, "comes 1, not 0")]
    [InlineData("places/a.place", "plan\n  0 .,\n", 2, "what '.' is")]
    [InlineData("sounds/banks/a.bank", "{ \"bang\": { \"sounds\": [\"nowhere\"] } }", 0, "nowhere")]
    [InlineData("clips/ui/a.clip", "{ \"length\": 1,\n  \"tracks\" 5 }", 2, "Invalid character")]
    public void Mistakes_are_told_with_their_place(string file, string text, int line, string message)
    {
        using var sources = new Sources();
        sources.Write(file, text);

        var error = Assert.Single(sources.Build().DistinctBy(error => error.File));

        Assert.Equal((Path.GetFullPath(sources.PathOf(file)), line), (Path.GetFullPath(error.File), error.Line));
        Assert.Contains(message, error.Message);
        Assert.Single(sources.Build().DistinctBy(again => again.File));
    }

    [Theory]
    [InlineData("match3/config", "{\n  \"lives\": { \"max\":\n \"many\" }\n}", 3, "many")]
    [InlineData("match3/config", "{\n  \"lives\": {\n \"maxx\": 5 }\n}", 3, "maxx")]
    [InlineData("start_settings", "{ \"start_items\": [\n  { \"item\": \"resources/real\", \"time\": \"2 years\" }\n] }", 2, "2years")]
    [InlineData("rules/features", "{ \"main_ui\": { \"MainUI.ChestsButton\": { \"activation_events\": { \"or\": [\n  { \"event\": \"Match3LevlCompleted\" }] } } } }", 2, "did you mean Match3LevelCompleted?")]
    [InlineData("quests/daily", "{ \"tasks\": [\n  null] }", 2, "null")]
    [InlineData("match3/levels/new/1", "{ \"width\": 3,\n  \"version\": 1,\n  \"height\": [] }", 3, "height")]
    [InlineData("match3/levels/2", "{ \"layers\": [{ \"opacity\": 1 }],\n  \"properties\": { \"gemz\": \"1,1,1\" } }", 2, "gemz")]
    [InlineData("match3/levels_order", "{ \"questlines\": { \"mainline\": [\"1\", \"1|hard\",\n  \"11|hard\"] } }", 2, "match3/levels/11")]
    [InlineData("match3/levels_order", "{ \"questlines\": { \"mainline\": [\"1\"],\n  \"other\": 5 } }", 2, "other")]
    [InlineData("rules/daily_bonus", "{ \"days\": [{ \"reward\":\n  { \"item\": \"craft_items/wnad\" } }] }", 2, "craft_items/wnad")]
    [InlineData("start_settings", "{ \"start_items\": [\n  { \"item\": \"craft_items/wnad\", \"value\": 1 }] }", 2, "craft_items/wnad")]
    [InlineData("quests/daily", "{ \"tasks\": [{ \"events\": [\n  { \"event\": \"ObjectStateChanged\", \"item\": \"objects/well|repiared\" }] }] }", 2, "objects/well|repiared")]
    [InlineData("quests/daily", "{ \"tasks\": [{\n  \"target\": \"objects/wel\" }] }", 2, "objects/wel")]
    [InlineData("rules/balance/home", "{ \"recipes\": { \"default\": { \"resources/real\": { \"recipe\": {\n  \"craft_items/wnad\": -1 } } } } }", 2, "craft_items/wnad")]
    [InlineData("rules/prices", "{ \"prices\": { \"default\": { \"bundles\": {\n  \"craft_items/wnad|3\": { \"item\": \"resources/real\", \"value\": 5 } } } } }", 2, "craft_items/wnad")]
    [InlineData("quests/daily", "{ \"tasks\": [{ \"events\": [\n  { \"event\": \"TimePeriod\", \"item\": \"treee\" }] }] }", 2, "period \"treee\"")]
    [InlineData("quests/daily", "{ \"tasks\": [{ \"events\": [\n  { \"template\": \"nobody\" }] }] }", 2, "condition \"nobody\"")]
    [InlineData("quest_lines/home", "{ \"born\": [],\n  \"quests_count\": 1 }", 2, "has 0 quests, not 1")]
    [InlineData("rules/talk_effects", "{ \"effects\": { \"a\": {\n  \"offset\": 7 } } }", 2, "[x, y], not 7")]
    [InlineData("rules/news", "{ \"news\": [{ \"id\": \"a\",\n  \"image\": \"live/nowhere\" }] }", 2, "live/nowhere")]
    public void Records_are_read_by_their_classes(string record, string text, int line, string message)
    {
        using var sources = new Sources();
        sources.Write("configs/match3/levels/1.json", File.ReadAllText(SourceTree.Path("content/configs/match3/levels/1.json")));
        sources.Write("configs/no/class.json", """{ "anything": "goes" }""");
        sources.Write("configs/resources/real.json", "{}");
        sources.Write("objects/well.json", """{ "look": [], "state": { "start": {}, "repaired": {} } }""");
        Assert.Empty(sources.Build());
        sources.Write($"configs/{record}.json", text);

        var error = Assert.Single(sources.Build());

        Assert.Equal((Path.GetFullPath(sources.PathOf($"configs/{record}.json")), line), (error.File, error.Line));
        Assert.Contains(message, error.Message);
    }

    [Fact]
    public void Content_may_wait_for_an_event_that_it_sends_itself()
    {
        using var sources = new Sources();
        sources.Write("configs/rules/features.json", """{ "main_ui": { "MainUI.ChestsButton": { "activation_events": { "event": "LampsLit" } } } }""");
        Assert.Contains("LampsLit", Assert.Single(sources.Build()).Message);
        sources.Write("objects/lamp.json", """{ "look": [], "state": { "start": { "click": { "dispatch": [{ "event": "LampsLit" }] } } } }""");
        Assert.Empty(sources.Build());
    }

    [Fact]
    public void Levels_are_checked_at_their_tiles()
    {
        using var sources = new Sources();
        string[] lines = File.ReadAllLines(SourceTree.Path("content/configs/match3/levels/1.json"));
        int line = Array.FindIndex(lines, static text => text.Contains("gem_random"));
        lines[line] = lines[line].Replace("gem_random", "gem_rnadom");
        sources.Write("configs/match3/levels/1.json", string.Join('\n', lines));

        var error = Assert.Single(sources.Build());

        Assert.Equal(line + 1, error.Line);
        Assert.Contains("'gem_rnadom'", error.Message);
    }

    [Fact]
    public void Folders_differ_in_more_than_letter_case()
    {
        using var sources = new Sources();
        sources.Write("files/Maps/a.txt", "a");
        sources.Write("files/maps/b.txt", "b");
        Assert.Contains("letter case", Assert.Single(sources.Build()).Message);
    }

    [Theory]
    [InlineData("{ \"Instructions\": [\n{ \"Kil\": {} }] }", 2, "Kil")]
    [InlineData("{ \"Condition\": { \"Have\": {\n\"Nmae\": \"x\" } } }", 2, "Nmae")]
    [InlineData("{ \"Instructions\": [{ \"Kill\": { \"Limit\":\n\"many\" } }] }", 2, "many")]
    [InlineData("{ \"Instructions\": [{ \"Kill\": {\n\"Name\": \"objects/wel\" } }] }", 2, "objects/wel")]
    [InlineData("{ \"Condition\": { \"Use\": {\n\"Name\": \"weter\" } } }", 2, "weter")]
    [InlineData("{ \"Instructions\": [{ \"Drop\": {\n\"Name\": \"resources/enregy\" } }] }", 2, "resources/enregy")]
    [InlineData("{ \"Instructions\": [{ \"Change\": { \"Name\": \"objects/well\",\n\"ToState\": \"strat\" } }] }", 2, "strat")]
    [InlineData("{ \"Instructions\": [{ \"Move\": { \"Name\": \"avatar\",\n\"To\": [4, 1] } }] }", 2, "[[x, y], …], not [4,1]")]
    [InlineData("{ \"Condition\": { \"Have\": { \"Name\": \"avatar\",\n\"At\": \"4, 1\" } } }", 2, "[x, y]")]
    [InlineData("{ \"Condition\": { \"Have\": { \"Name\": \"avatar\",\n\"Inside\": [3, 0, 6, 3] } } }", 2, "[[x, y, width, height], …]")]
    [InlineData("{ \"Instructions\": [{ \"Kill\": { \"Name\": \"objects/w*\", \"Limit\": 1 } }, { \"Move\": { \"Name\": \"water\", \"Flip\": true } }, { \"Kill\": { \"Name\": \"_all\" } }, { \"Change\": { \"Name\": \"objects/well\", \"ToState\": \"destroy\" } }] }", 0, null)]
    public void Scripts_are_read_as_the_game_reads_them(string script, int line, string? message)
    {
        using var sources = new Sources();
        sources.Write("objects/well.json", """{ "lib": { "object": "shared/well" }, "tags": ["water"] }""");
        sources.Write("configs/scripts/home/garden.json", $"[{script}]");

        var errors = sources.Build().Where(static error => error.File.EndsWith("garden.json")).ToList();

        Assert.Equal(message is null ? [] : [line], errors.Select(static error => error.Line));
        Assert.All(errors, error => Assert.Contains(message!, error.Message));
    }

    [Fact]
    public void Only_what_changed_is_made_again()
    {
        using var sources = new Sources();
        sources.Write("art/a.svg", Square);
        sources.Write("files/notes/a.txt", "one");
        sources.Write("files/notes/b.txt", "two");
        Assert.Empty(sources.Build());
        var (atlas, text) = (sources.TimeOf("atlas@1x.atlas"), sources.TimeOf("notes/a.txt"));

        sources.Write("files/notes/a.txt", "changed");
        File.Delete(sources.PathOf("files/notes/b.txt"));
        Assert.Empty(sources.Build());

        Assert.Equal(atlas, sources.TimeOf("atlas@1x.atlas"));
        Assert.NotEqual(text, sources.TimeOf("notes/a.txt"));
        Assert.False(sources.Has("notes/b.txt"));
    }

    [Fact]
    public void A_file_can_move_to_another_folder_that_is_copied()
    {
        using var sources = new Sources();
        string[] folders = ["clips", "files"];
        foreach (var folder in folders)
            sources.Write($"{folder}/stays-in-{folder}.txt", new string('a', 1_000_000));
        sources.Write("files/a.txt", "moves");
        Assert.Empty(sources.Build());
        for (var i = 0; i < 2; i++)
        {
            File.Move(sources.PathOf($"{folders[1 - i % 2]}/a.txt"), sources.PathOf($"{folders[i % 2]}/a.txt"));
            Assert.Empty(sources.Build());
            Assert.True(sources.Has("a.txt"));
        }
    }

    /// <summary>Some clocks stand still between two changes.</summary>
    [Fact]
    public void A_change_counts_though_time_and_length_stay()
    {
        using var sources = new Sources();
        sources.Write("files/a.txt", "one");
        Assert.Empty(sources.Build());
        var time = File.GetLastWriteTimeUtc(sources.PathOf("files/a.txt"));

        sources.Write("files/a.txt", "two");
        File.SetLastWriteTimeUtc(sources.PathOf("files/a.txt"), time);
        Assert.Empty(sources.Build());

        Assert.Equal("two", File.ReadAllText(Path.Combine(sources.Output, "a.txt")));
    }

    [Fact]
    public void Files_of_one_time_and_length_can_change_places()
    {
        using var sources = new Sources();
        foreach (var name in (string[])["one", "two"])
        {
            sources.Write($"files/{name}", name);
            File.SetLastWriteTimeUtc(sources.PathOf($"files/{name}"), DateTime.UnixEpoch);
        }
        Directory.SetLastWriteTimeUtc(sources.PathOf("files"), DateTime.UnixEpoch);
        Assert.Empty(sources.Build());

        File.Move(sources.PathOf("files/one"), sources.PathOf("one"));
        File.Move(sources.PathOf("files/two"), sources.PathOf("files/one"));
        File.Move(sources.PathOf("one"), sources.PathOf("files/two"));
        Assert.Empty(sources.Build());

        Assert.Equal("two", File.ReadAllText(Path.Combine(sources.Output, "one")));
    }

    [Fact]
    public void A_change_during_the_build_leaves_no_trace_once_it_is_undone()
    {
        using var sources = new Sources();
        sources.Write("note.txt", "one");
        Copy(meanwhile: "another");
        Copy(meanwhile: "one");
        Assert.Equal("one", File.ReadAllText(Path.Combine(sources.Output, "note.txt")));

        void Copy(string meanwhile)
        {
            var workshop = new ContentBuilder.Workshop(sources.PathOf(""), sources.Output, sources.Output + "-stamps");
            workshop.Make("note", workshop.Files("", "*"), written =>
            {
                sources.Write("note.txt", meanwhile);
                File.Copy(sources.PathOf("note.txt"), written.PathOf("note.txt"), overwrite: true);
            });
            Assert.Empty(workshop.Run());
            sources.Write("note.txt", "one");
        }
    }

    [Fact]
    public void A_changed_template_is_checked_with_all_that_are_made_of_it()
    {
        using var sources = new Sources();
        sources.Write("templates/door.xml", """<Object name="Door"><Object name="Knob"/></Object>""");
        sources.Write("templates/house.xml", """<Object name="House"><Use template="door" name="Front"/></Object>""");
        sources.Write("templates/street.xml", """<Object name="Street"><Use template="house" name="First"><Object name="Front"><Object name="Knob" position="1 2"/></Object></Use></Object>""");
        sources.Write("templates/tree.xml", """<Object name="Tree"/>""");
        Assert.Empty(sources.Build());

        sources.Write("templates/door.xml", """<Object name="Door"><Object name="Bell"/></Object>""");
        Assert.EndsWith("street.xml", Assert.Single(sources.Build()).File);
        Assert.EndsWith("street.xml", Assert.Single(sources.Build()).File);

        sources.Write("templates/door.xml", """<Object name="Door"><Object name="Knob" active="false"/></Object>""");
        Assert.Empty(sources.Build());
    }

    [Fact]
    public void A_picture_that_is_gone_is_missed_by_what_showed_it()
    {
        using var sources = new Sources();
        sources.Write("art/a.svg", Square);
        sources.Write("art/b.svg", Square);
        sources.Write("templates/a.xml", """<Object name="A"><SpriteRenderer sprite="a"/></Object>""");
        Assert.Empty(sources.Build());

        File.Delete(sources.PathOf("art/a.svg"));

        Assert.EndsWith("a.xml", Assert.Single(sources.Build()).File);
    }

    [Fact]
    public void Configs_lie_in_the_pack_where_the_index_says()
    {
        using var sources = new Sources();
        sources.Write("configs/rules/pears.json", """{ "price": 5 }""");
        sources.Write("configs/rules/äpfel.json", "\uFEFF" + """{ "name": "Äpfel" }""");
        sources.Write("configs/map.json", "[1, 2]");
        Assert.Empty(sources.Build());

        var index = JObject.Parse(File.ReadAllText(Path.Combine(sources.Output, "Packs/Index.bytes")));
        string Record(string folder, string name)
        {
            var place = ((string)index[folder]![name]!).Split('_').Select(int.Parse).ToArray();
            Assert.Equal(0, place[2]);
            return System.Text.Encoding.UTF8.GetString(File.ReadAllBytes(Path.Combine(sources.Output, "Packs/Pack_0.bytes")), place[0], place[1]);
        }

        Assert.Equal("""{ "price": 5 }""", Record("configs/rules", "pears"));
        Assert.Equal("""{ "name": "Äpfel" }""", Record("configs/rules", "äpfel"));
        Assert.Equal("[1, 2]", Record("configs", "map"));
    }

    [Fact]
    public void Records_lie_in_the_binary_pack_unless_they_would_lose_something()
    {
        using var sources = new Sources();
        sources.Write("configs/coin.json", "{}");
        sources.Write("configs/lives.json", "{}");
        sources.Write("configs/quests/paid.json", """{ "title": "a", "reward": [{ "item": "coin", "value": 5 }] }""");
        sources.Write("configs/quests/timed.json", """{ "title": "b", "reward": [{ "item": "lives", "time": "1h" }] }""");
        Assert.Empty(sources.Build());
        var (name, place) = Assert.Single(PackedConfigsIndex.Create(ReadAll("PacksBinary/IndexBinary.bytes"))!.MetaData["configs/quests"]);
        var quest = MessagePackSerializer.Deserialize<JConfigQuest>(ReadAll("PacksBinary/Pack_0.bytes").AsMemory(place.Offset, place.Length));
        Assert.Equal(("paid", "a", 5), (name, quest.Title, quest.RewardList[0].Value));

        byte[] ReadAll(string file) => File.ReadAllBytes(Path.Combine(sources.Output, file));
    }

    [Fact]
    public void All_languages_need_all_texts()
    {
        using var sources = new Sources();
        sources.Write("localization/English.csv", "# comment\n\"Go on, \"\"please\"\"\",go\nPlay,play");
        sources.Write("localization/German.csv", "Spielen,play");

        var error = Assert.Single(sources.Build());

        Assert.EndsWith("German.csv", error.File);
        Assert.Contains("\"go\"", error.Message);
        Assert.Contains("line 2", error.Message);
    }

    [Fact]
    public void Windows_and_records_name_texts_that_exist()
    {
        using var sources = new Sources();
        sources.Write("localization/English.csv", "Play,play\nA well,well.title");
        sources.Write("templates/UI/a.xml", "<Text name=\"A\">\n  <UILocalizedText localizationKey=\"paly\"/></Text>");

        var error = Assert.Single(sources.Build());

        Assert.Equal((2, true), (error.Line, error.File.EndsWith("a.xml")));
        Assert.Contains("\"paly\"", error.Message);
        sources.Write("localization/English.csv", "Play,play\nPlay,paly\nA well,well.title");
        Assert.Empty(sources.Build());

        sources.Write("configs/well.json", "{ \"product\": \"mirel.well\",\n\"title\": \"well.titel\" }");
        error = Assert.Single(sources.Build());
        Assert.Equal((2, true), (error.Line, error.File.EndsWith("well.json")));
        Assert.Contains("\"well.titel\"", error.Message);
    }

    [Fact]
    public void Packages_hold_their_own_pictures_and_templates()
    {
        using var sources = new Sources();
        sources.Write("templates/UI/frame.xml", """<Object name="Frame"/>""");
        sources.Write("packages/Objects/tree.package/art/tree.svg", Square);
        sources.Write("packages/Objects/tree.package/templates/tree.xml", """<Object name="Tree"><SpriteRenderer sprite="tree"/><Use template="ui/frame" name="Frame"/></Object>""");
        Assert.Empty(sources.Build());

        var package = AssetPackage.Open(Path.Combine(sources.Output, "Objects/tree.zip"));
        Assert.Equal(10, package.Get<Sprite>("tree")!.Region.Width);
        Assert.Equal("Tree", package.Get<SceneObject>()!.Name);
        package.Close(withAssets: true);

        sources.Write("packages/Objects/tree.package/templates/tree.xml", "<Object name=\"Tree\">\n  <SpriteRenderer sprite=\"bush\"/></Object>");
        var error = Assert.Single(sources.Build());
        Assert.Equal((2, true), (error.Line, error.File.EndsWith("tree.package/templates/tree.xml")));
    }
}
