using Kernova.Bundles;
using Kernova.Configs;
using Kernova.Utils;
using Mirel.App;
using Newtonsoft.Json.Linq;

namespace Delivery;

public class ConfigsUpdateTests
{
    [Fact]
    public void An_update_replaces_the_last_one_only_when_it_is_whole()
    {
        using var island = new Island();
        Assert.Equal("as shipped", island.Start().Notice);

        Publish(island, "first");
        Assert.Equal("first", island.Start().Notice);
        Assert.Equal("first", island.Start(online: false).Notice);

        string second = Publish(island, "second");
        byte[] archive = File.ReadAllBytes(second);
        File.Delete(second);
        Assert.Equal("first", island.Start().Notice);
        File.WriteAllBytes(second, archive[..^5]);
        Assert.Equal("first", island.Start().Notice);
        File.WriteAllBytes(second, archive);
        Assert.Equal("second", island.Start().Notice);
        Assert.Empty(Directory.GetFiles(Island.At(""), "*.7z"));

        var version = JObject.Parse(File.ReadAllText(island.VersionPath));
        version["UpdateName"] = null;
        File.WriteAllText(island.VersionPath, version.ToString());
        Assert.Equal("as shipped", island.Start().Notice);
        Assert.False(Directory.Exists(Island.At("content")));
    }

    [Fact]
    public void A_damaged_update_is_fetched_again_and_an_interrupted_one_comes_back()
    {
        using var island = new Island();
        Publish(island, "first");
        island.Start();
        string pack = Island.At("content/Pack_0.bytes");
        byte[] sound = File.ReadAllBytes(pack);
        File.WriteAllBytes(pack, [.. sound[..^1], 0]);

        island.Start();
        Assert.Equal(sound, File.ReadAllBytes(pack));

        // Killed between the two steps of the replacement.
        Directory.Move(Island.At("content"), Island.At("content~old"));
        Directory.CreateDirectory(Island.At("content~new"));
        Assert.Equal("first", island.Start(online: false).Notice);
        Assert.False(Directory.Exists(Island.At("content~new")));
    }

    [Fact]
    public void Without_a_connection_only_a_sound_update_of_this_version_counts()
    {
        using var island = new Island();
        Publish(island, "first");
        island.Start();
        string pack = Island.At("content/Pack_0.bytes");
        byte[] sound = File.ReadAllBytes(pack);
        File.WriteAllBytes(pack, [.. sound[..^1], 0]);
        Assert.Equal("as shipped", island.Start(online: false).Notice);
        File.WriteAllBytes(pack, sound);
        Assert.Equal("first", island.Start(online: false).Notice);

        string version = Island.At(BundlesSysConst.VERSION_FILE);
        File.WriteAllText(version, File.ReadAllText(version).Replace($"\"{NativeHelper.GetCurrentVersion()}\"", "\"0.1\""));
        Assert.Equal("as shipped", island.Start(online: false).Notice);
        Assert.Equal("first", island.Start().Notice);
    }

    [Fact]
    public void A_lost_note_of_the_purge_costs_no_content()
    {
        using var island = new Island();
        Publish(island, "first");
        island.Start();
        Assert.Equal("as shipped", island.Visit("mill"));
        Engine.Preferences.Delete("RemoveOldContentPlayerPrefsKey");
        island.Run(new RemoveOldWebContentCommand());
        Assert.Equal("first", island.Start(online: false).Notice);
        Assert.Equal("as shipped", island.Visit("mill"));
    }

    [Fact]
    public void What_a_cut_off_download_has_left_goes_at_the_next_start()
    {
        using var island = new Island();
        island.Start();
        island.Visit("mill");
        string[] sound = Directory.GetFiles(Island.At(""), "*", SearchOption.AllDirectories);
        foreach (string file in (string[])["update.7z", "update.7z.part", "clusterBundles/mill-7.part", "clusterBundles/mill~new/locationsBundles/mill"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Island.At(file))!);
            File.WriteAllText(Island.At(file), "half");
        }
        island.Run(new RemoveBrokenDownloadsCommand());
        Assert.Equal(sound, Directory.GetFiles(Island.At(""), "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void The_checksum_of_a_folder_counts_what_matters()
    {
        string folder = Directory.CreateTempSubdirectory("pack-").FullName;
        string Checksum() => PackCRC.GetCRCForFolderFiles(folder, "*.bytes", 8);
        void Write(string name, string text)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, name))!);
            File.WriteAllText(Path.Combine(folder, name), text);
        }

        Assert.Equal("0", Checksum());
        Write("a", "12345678");
        string one = Checksum();
        foreach (string ignored in (string[])["Thumbs.db", "desktop.ini", ".hidden.bytes", "__MACOSX/a", "sub/.bytes-cache"])
            Write(ignored, "whatever");
        Write("a", "87654321");
        Assert.Equal(one, Checksum());

        (string Name, string Text)[] changes = [("a", "1234567"), ("thumbs.db", "x"), ("Readme.BYTES", "a long text"), ("Readme.BYTES", "a wrong text")];
        foreach (var (name, text) in changes)
        {
            string before = Checksum();
            Write(name, text);
            Assert.NotEqual(before, Checksum());
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_game_that_has_started_offline_finds_its_update_even_when_a_place_has_asked_the_server_first()
    {
        using var island = new Island();
        Publish(island, "late");
        var start = island.Start(online: false).Run(new InitBundlesModelCommand());
        new WaitForServerVersionCommand(start, new ActualizeConfigsUpdatesCommand()).Execute();
        BundlesModel.Instance.ParseServerVersion(File.ReadAllText(island.VersionPath));

        island.GoOnline();

        island.StepUntil(static () => BundlesModel.Instance.IsConfigsUpdateChangedThisSession);
    }

    /// <returns>The archive of the update.</returns>
    private static string Publish(Island island, string text)
    {
        island.Sources.Write("configs/notice.json", $$"""{ "text": "{{text}}" }""");
        return Path.Combine(island.Served, island.Publish(withUpdate: true).UpdateName + ".7z");
    }
}
