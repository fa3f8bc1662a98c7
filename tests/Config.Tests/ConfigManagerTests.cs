/*
 * Checks where `ConfigManager` finds a record, in which order it tries the sources, and what it
 * reports when one is missing or damaged. Each test fills a `Store`, calls `SetReady` and then
 * reads through the static manager, whose complaints are collected in `Reports`. As the manager is
 * static, the store is disposed after each test.
 */
using Initialization;
using MessagePack;
using Mirel.Economy;
using Newtonsoft.Json;

namespace Config.Tests;

public sealed class ConfigManagerTests : IDisposable
{
    /// <summary>
    /// Names the one record that may be missing without a report.
    /// </summary>
    private readonly Store _store = new(optional: "rules/maybe");

    public void Dispose() => _store.Dispose();

    [Fact]
    public void The_first_source_with_a_sound_record_wins()
    {
        // Each price names its source: 1 is built in, 2 comes from the update, 7 and 9 from the
        // test packs.
        _store.Built(("configs/rules/bank", Price(1)));
        _store.Update(("configs/rules/bank", Price(2)));
        _store.Test(7, ("configs/rules/bank", Price(7)));
        _store.Test(9, ("configs/rules/bank", Price(9)));
        ConfigManager.SetReady();
        Assert.Equal((9, "rules/bank"), (Bank().Price, Bank().Self));
        // The second read gives the same object, even when asked for by its base type.
        Assert.Same(Bank(), ConfigManager.GetConfig<JConfigPure>("rules/bank"));
        Assert.Equal(Path.Combine("abtests", "pack9"), ConfigManager.GetProviderOf("rules/bank"));

        // Damages the winning pack on disk. The cache has to be dropped, or the sound record would
        // still be served.
        PackFolder.Write(Path.Combine(Storage.DataFolder, "abtests", "pack9"), ("configs/rules/bank", "{ \"price\": [ }"));
        ConfigManager.DropCache();
        // The update follows, not pack 7.
        Assert.Equal(2, Bank().Price);
        Assert.Equal(2, ConfigManager.GetRawConfig("rules\\bank")!.Value<int>("price"));
        // Two reports by now, after one typed and one raw read past the damaged file.
        Assert.Equal(2, _store.Reports.Count);

        // Takes away packs and update, which leaves only the built record with price 1.
        _store.Tests.Clear();
        _store.UpdateName = "";
        ConfigManager.DropCache();
        Assert.Equal(1, Bank().Price);

        // Asks the manager anew at each call, so that a dropped cache shows.
        static Bank Bank() => ConfigManager.GetConfig<Bank>("rules/bank")!;
    }

    [Fact]
    public void A_list_is_no_record_but_can_be_read_raw()
    {
        _store.Built(("configs/rules/list", "[1, 2]"));
        ConfigManager.SetReady();
        Assert.Equal(2, ConfigManager.GetRawConfig("rules/list")!.Count());
        // The same text that can be read raw gives null as a typed record.
        Assert.Null(ConfigManager.GetConfig<Bank>("rules/list"));
    }

    [Fact]
    public void Missing_records_are_reported_unless_they_are_optional()
    {
        ConfigManager.SetReady();
        Assert.Null(ConfigManager.GetConfig<Bank>("rules/maybe"));
        Assert.Null(ConfigManager.GetStringConfig("rules/maybe"));
        Assert.Empty(_store.Reports);

        Assert.False(ConfigManager.IsConfigExist("rules/maybe"));
        Assert.Equal(0, ConfigManager.GetConfigOrDefault<Bank>("rules/maybe").Price);
        Assert.Equal("not_exist", ConfigManager.GetProviderOf("rules/maybe"));

        Assert.Null(ConfigManager.GetConfig<Bank>("rules/none"));
        Assert.Null(ConfigManager.GetStringConfig("rules/none"));
        // The exact list also proves that the three questions about the optional record above
        // added nothing. Only a typed read names the type.
        Assert.Equal([$"Config file not found, name = rules/none type= {typeof(Bank).FullName}", "Config file not found, name = rules/none"], _store.Reports);
    }

    [Fact]
    public void Binary_records_win_over_texts_and_make_way_when_they_cannot_be_read()
    {
        string text = """{ "init_location": "location/text" }""";
        // Names another location than the text, so the result shows which form was read.
        byte[] sound = MessagePackSerializer.Serialize(new StartSettingsConfig(null, "location/binary", null));
        _store.Built(("configs/sound", text), ("configs/damaged", text), ("configs/rules/bank", Price(5)));
        // One record is sound, one lacks its last 3 bytes, one holds the bytes of another type,
        // and one has no text beside it.
        _store.Binary(("configs/sound", sound), ("configs/damaged", sound[..^3]), ("configs/rules/bank", sound), ("configs/only", sound));
        ConfigManager.SetReady();

        Assert.Equal("location/binary", ConfigManager.GetConfig<StartSettingsConfig>("sound")!.InitLocation);
        Assert.Empty(_store.Reports);
        Assert.Equal("location/text", ConfigManager.GetConfig<StartSettingsConfig>("damaged")!.InitLocation);
        Assert.Contains("[damaged]", Assert.Single(_store.Reports));
        Assert.Equal(5, ConfigManager.GetConfig<Bank>("rules/bank")!.Price);
        // Still the one report from the damaged record: the bank fell back to its text silently.
        Assert.Single(_store.Reports);

        Assert.True(ConfigManager.IsConfigExist("only"));
        // A record that is only binary exists, but has no text to give.
        Assert.Null(ConfigManager.GetStringConfig("only"));
    }

    /// <summary>
    /// `SetReady` is left out on purpose here. Readiness is static, so it must not survive from
    /// another test.
    /// </summary>
    [Fact]
    public void Nothing_is_read_by_path_before_the_store_is_ready()
    {
        _store.Built(("configs/rules/bank", Price(1)));
        Assert.Throws<InitializationException>(() => ConfigManager.GetConfig<Bank>("rules/bank"));
        Assert.Throws<InitializationException>(() => ConfigManager.IsConfigExist("rules/bank"));
        Assert.Equal(1, ConfigManager.GetConfigWithoutCheck<Bank>("rules/bank")!.Price);
    }

    /// <summary>
    /// The extra field, which `Bank` does not have, shows that unknown fields do not stop a read.
    /// </summary>
    private static string Price(int price) => $$"""{ "price": {{price}}, "unknown": true }""";

    private sealed class Bank() : JConfigPure(null, false)
    {
        /// <summary>
        /// The attribute lets Json.NET write through the private setter.
        /// </summary>
        [JsonProperty("price")]
        public int Price { get; private set; }
    }
}
