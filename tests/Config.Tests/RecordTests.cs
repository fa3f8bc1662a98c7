using Events;
using Kernova.Utils.Math;
using MessagePack;
using Mirel.Economy;
using Mirel.Social;
using Newtonsoft.Json;

namespace Config.Tests;

public sealed class RecordTests : IDisposable
{
    private readonly Store _store = new();

    public void Dispose()
    {
        StartSettingsConfig.Reset();
        _store.Dispose();
    }

    [Fact]
    public void A_record_read_too_early_is_read_again()
    {
        _store.Built(("configs/start_settings", """{ "init_quest_line": "", "start_items": [{ "item": "a" }, { "item": "b", "value": 5 }, { "item": "c", "time": "2h" }] }"""));
        var early = StartSettingsConfig.Instance;
        Assert.Equal(("quest_lines/grandfather", "location/grandfather"), (early.InitQuestLine, early.InitLocation));
        Assert.Equal([1, 5, 7200], early.StartItems!.Select(item => item.Value));
        Assert.Same(early, StartSettingsConfig.Instance);

        _store.Update(("configs/start_settings", """{ "init_location": "location/new" }"""));
        ConfigManager.SetReady();
        Assert.Equal("location/new", StartSettingsConfig.Instance.InitLocation);
        Assert.Same(StartSettingsConfig.Instance, StartSettingsConfig.Instance);
    }

    [Fact]
    public void Default_records_stand_in_for_missing_ones()
    {
        ConfigManager.SetReady();
        Assert.Same(Rules.GetInstance("rules/test"), Rules.GetInstance("rules/test"));
        Assert.Equal(2, _store.Logged.Count(line => line.Contains("Config file do not exist, configPath =")));
        Assert.Same(Ability.NULL, Ability.Get(""));
        Assert.Same(Ability.NULL, Ability.Get("abilities/none"));
        Assert.Same(Ability.NULL, Ability.Get("abilities/none"));
        Assert.Single(_store.Reports);

        _store.Update(("configs/rules/test", """{ "mode": " Second ", "numbers": 5, "names": ["a", null, "b"], "wait": "08:30" }"""));
        var rules = Rules.GetInstance("rules/test");
        Assert.Equal((Mode.second, 30600), (rules.Mode, rules.Wait));
        Assert.Equal([5], rules.Numbers);
        Assert.Equal(["a", "b"], rules.Names);
        Assert.Equal("""{"mode":"second","numbers":5,"names":["a","b"],"wait":30600}""", JsonConvert.SerializeObject(rules));
        Rules.Reset();
    }

    [Theory]
    [InlineData("\"SECOND\"", 7)]
    [InlineData("7", 7)]
    [InlineData("\"42\"", 42)]
    [InlineData("\"third\"", 0)]
    public void Enums_are_read_by_name(string json, int value) =>
        Assert.Equal(value, (int)JsonConvert.DeserializeObject<Mode>(json, new EnumAsStringConverter<Mode>()));

    [Theory]
    [InlineData("90", 90)]
    [InlineData("\"90\"", 90)]
    [InlineData("\"2d\"", 172800)]
    [InlineData("\"1 h\"", 3600)]
    [InlineData("\"15m\"", 900)]
    [InlineData("\"10x\"", null)]
    [InlineData("\"8:30\"", null)]
    [InlineData("\"\"", null)]
    public void Durations_are_read_in_seconds(string json, int? seconds)
    {
        int Read() => JsonConvert.DeserializeObject<int>(json, new TimespanToSecondsConverter());
        if (seconds is null)
            Assert.Equal($"Unknown timespan format: '{json.Trim('"')}'", Assert.Throws<FormatException>(() => Read()).Message);
        else
            Assert.Equal(seconds, Read());
    }

    [Fact]
    public void Pictures_are_named_by_objects_or_texts()
    {
        _store.Built(
            ("configs/craft_items/wax", """{ "lib": { "icon": { "id": "wax", "swf": "tipicon" }, "back_icon": "people/fox", "newsicon": null } }"""),
            ("configs/craft_items/bare", "{}"));
        ConfigManager.SetReady();
        var icon = TokenLibObject.GetFromConfig("craft_items/wax")!;
        Assert.Equal(("icon/wax", "icon_wax", true), (icon.GetPath(), icon.GetVisualTokenName(), icon.HasIcon));
        Assert.EndsWith("/m3/content/icons/icon/wax.png", icon.GetUrl());
        Assert.Null(TokenLibObject.GetFromConfig("craft_items/bare"));
        Assert.Equal("Lib not found in config for item = craft_items/bare", Assert.Single(_store.Reports));

        var lib = ConfigManager.GetFromRaw<Mirel.Location.Config.TokenLib>(ConfigManager.GetRawConfig("craft_items/wax")!["lib"]!)!;
        Assert.Equal("people/fox", lib.BackIcon!.GetPath());
        Assert.Null(lib.NewsIcon);
        Assert.Equal("""{"icon":"icon/wax","back_icon":"people/fox","newsicon":null,"object":null}""", JsonConvert.SerializeObject(lib));
        Assert.ThrowsAny<Exception>(() => ConfigManager.GetFromRaw<Mirel.Location.Config.TokenLib>("""{ "icon": 5 }"""));
        Assert.Equal(("icon/none", false), (new TokenLibObject(null, null).GetPath(), new TokenLibObject(null, null).HasIcon));
    }

    [Theory]
    [InlineData(typeof(Mirel.Quests.TokenTask), """{ "icon": "people/fox" }""", "icon", "people/fox")]
    [InlineData(typeof(Mirel.LiveOps.JConfigM3WheelOfFortune), """{ "spin_countdown": "2h" }""", "spin_countdown", "7200")]
    [InlineData(typeof(Mirel.Social.JConfigRate), """{ "rate_mode": "new_one" }""", "rate_mode", "our_window")]
    public void What_people_write_is_understood(Type type, string json, string member, string value) =>
        Assert.Equal(value, (string?)Newtonsoft.Json.Linq.JObject.FromObject(JsonConvert.DeserializeObject(json, type)!)[member]);

    [Fact]
    public void Records_travel_as_arrays_of_their_numbered_members()
    {
        var person = new TokenLibPerson("fox", "characters", 0.5f, true, null, new Vector2IntSys(3, -1));
        byte[] bytes = MessagePackSerializer.Serialize(person);
        Assert.Equal("96A3666F78A6706572736F6ECA3F000000C3C09203FF", Convert.ToHexString(bytes));
        var read = MessagePackSerializer.Deserialize<TokenLibPerson>(bytes);
        Assert.Equal((person.GetPath(), person.Offset), (read.GetPath(), read.Offset));

        Assert.Equal("9290C0", Convert.ToHexString(MessagePackSerializer.Serialize(new object?[] { new List<TokenReward>(), null })));
        var rewards = MessagePackSerializer.Deserialize<List<TokenReward>>(MessagePackSerializer.Serialize(new List<TokenReward> { new("a", 0) }));
        Assert.Equal(new TokenReward("a", 0), Assert.Single(rewards));

        var shared = MessagePackSerializer.Deserialize<TokenEvent>(MessagePackSerializer.Serialize<TokenEvent>(new TokenTemplateEvent { Template = "rich" }));
        Assert.Equal("rich", Assert.IsType<TokenTemplateEvent>(shared).Template);
    }

    [Fact]
    public void Visuals_come_from_updates_and_built_in_texts()
    {
        _store.Built(("visuals/error_object", """{ "type": "error" }"""), ("visuals/lamp", """{ "type": "old" }"""));
        _store.Update(("visuals/lamp", "{ broken"), ("visuals/tree", """{ "type": "new" }"""));
        Assert.Equal(("old", false), Type("lamp"));
        Assert.Equal(("new", false), Type("tree"));
        Assert.Equal(("error", true), Type("none"));

        static (string?, bool) Type(string name) => ((string?)VisualsManager.GetToken(name, out bool isError)["type"], isError);
    }

    [Fact]
    public void Maps_are_equal_by_what_is_in_them()
    {
        Dictionary<string, string?> one = new() { ["a"] = "1", ["b"] = null }, turned = new() { ["b"] = null, ["a"] = "1" };
        Assert.True(GenericCollectionsComparer.DictEquals(one, turned));
        Assert.True(GenericCollectionsComparer.DictEquals<string, string?>(null, null));
        Dictionary<string, string?>?[] others = [null, [], new() { ["a"] = "1" }, new() { ["a"] = "1", ["c"] = null }, new() { ["a"] = "2", ["b"] = null }];
        Assert.DoesNotContain(others, other => GenericCollectionsComparer.DictEquals(one, other));
    }

    private enum Mode
    {
        first,
        second = 7,
    }

    private sealed class Rules() : JConfigInstance<Rules>("rules/test")
    {
        [JsonProperty("mode"), JsonConverter(typeof(EnumAsStringConverter<Mode>))]
        public Mode Mode { get; set; }

        [JsonProperty("numbers"), JsonConverter(typeof(SingleOrListConverter<int>))]
        public List<int> Numbers { get; set; } = [];

        [JsonProperty("names"), JsonConverter(typeof(SingleOrListConverter<string>))]
        public List<string> Names { get; set; } = [];

        [JsonProperty("wait"), JsonConverter(typeof(TimespanToSecondsConverter))]
        public int Wait { get; set; }
    }

    private sealed class Ability : JConfigWithCache<Ability>;
}
