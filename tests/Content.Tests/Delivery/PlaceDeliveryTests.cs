using Kernova;
using Kernova.Bundles;
using Kernova.Commands;
using Kernova.Signals;
using Kernova.Utils;
using Microsoft.Extensions.Time.Testing;

namespace Delivery;

public class PlaceDeliveryTests
{
    [Fact]
    public void A_place_is_fetched_once_and_then_opens_without_a_connection()
    {
        using var island = new Island();

        Assert.Equal("as shipped", island.Start(online: false).Visit("home"));
        Assert.Equal("as shipped", island.Start().Visit("mill"));
        Assert.Equal("as shipped", island.Start(online: false).Visit("pond"));

        Assert.Single(island.Server.Requests, static line => line.Contains("clusterBundles"));
        Assert.Empty(island.Notices);
    }

    [Theory]
    [InlineData("locationsBundles/mill", true)]
    [InlineData("locationsBundles/mill", false)]
    [InlineData("packsDescriptions/mill", false)]
    public void A_damaged_byte_is_found_and_repaired(string file, bool online)
    {
        using var island = new Island();
        island.Start().Visit("mill");
        byte[] sound = File.ReadAllBytes(Island.At(file));
        File.WriteAllBytes(Island.At(file), [.. sound[..^9], (byte)(sound[^9] ^ 4), .. sound[^8..]]);

        Assert.Equal("as shipped", island.Start(online).Visit("mill"));

        Assert.Equal(sound, File.ReadAllBytes(Island.At(file)));
    }

    [Fact]
    public void The_old_content_serves_until_the_new_one_is_there()
    {
        using var island = new Island();
        island.Start().Visit("mill");
        island.Visit("edge");
        island.WritePlace("mill", "rebuilt");
        string pack = Path.Combine(island.Served, "clusterBundles/Android", island.Publish().ClustersInfo["mill"]);
        byte[] archive = File.ReadAllBytes(pack);

        File.Delete(pack);
        Assert.Equal("as shipped", island.Start().Visit("mill"));
        File.WriteAllBytes(pack, archive[..^1]);
        Assert.Equal("as shipped", island.Start().Visit("mill"));
        Assert.Equal("as shipped", island.Start(online: false).Visit("mill"));
        Assert.Empty(island.Notices);

        File.WriteAllBytes(pack, archive);
        Assert.Equal("rebuilt", island.Start().Visit("mill"));
        Assert.Equal("rebuilt", island.Start(online: false).Visit("mill"));
        Assert.Single(Directory.GetFiles(Island.At("clusterBundles"), "mill-*"));
        Assert.Single(Directory.GetFiles(Island.At("clusterBundles"), "forest-edge-*"));
    }

    [Fact]
    public void A_slow_server_holds_nobody_up_who_has_the_content()
    {
        using var island = new Island();
        island.Start().Visit("mill");
        island.WritePlace("mill", "rebuilt");
        string pack = island.Publish().ClustersInfo["mill"];
        island.Start();
        var clock = new FakeTimeProvider();
        Time.Clock = clock;

        bool isAsked = false;
        Task Drip(string request, Stream answer)
        {
            isAsked = true;
            return Task.Delay(Timeout.Infinite);
        }
        island.Server.On("clusterBundles/Android/" + pack, Drip);
        island.Server.On(Path.GetFileName(island.VersionPath), Drip);
        foreach (ICommand command in (ICommand[])[new InitBundlesModelCommand(), PreparePackContentCommand.GetForLocation("mill")])
        {
            isAsked = false;
            command.Execute();
            island.StepUntil(() => isAsked);
            clock.Advance(TimeSpan.FromSeconds(6));
            island.StepUntil(() => command.Complete);
            Assert.True(command.Success || command is InitBundlesModelCommand { NeedRetryVersionDownload: true });
        }
        Assert.Equal("as shipped", island.Start(online: false).Visit("mill"));
    }

    [Fact]
    public void The_first_place_opens_as_shipped_when_its_new_pack_is_out_of_reach()
    {
        using var island = new Island();
        island.WritePlace("home", "painted");
        string pack = Path.Combine(island.Served, "clusterBundles/Android", island.Publish().ClustersInfo["builtInScenes"]);
        byte[] archive = File.ReadAllBytes(pack);
        File.Delete(pack);

        Assert.Equal("as shipped", island.Start().Visit("home"));
        File.WriteAllBytes(pack, archive);
        Assert.Equal("painted", island.Start().Visit("home"));
        AssetsDebugger.UseSourceLocations.ShippedValue = true;
        Assert.Equal("as shipped", island.Visit("home"));
    }

    [Fact]
    public void Without_any_content_the_player_tries_again_until_it_comes()
    {
        using var island = new Island();
        string[] files = Directory.GetFiles(island.Served, "*", SearchOption.AllDirectories);
        string pack = files.Single(static file => Path.GetFileName(file).StartsWith("mill-"));
        File.Move(pack, pack + "~");
        island.Answers.Enqueue(null);
        island.Answers.Enqueue(() => File.WriteAllText(pack, "no archive"));
        island.Answers.Enqueue(() => File.Move(pack + "~", pack, overwrite: true));

        Assert.Equal("as shipped", island.Start().Visit("mill"));

        Assert.Equal(3, island.Notices.OfType<NoticeDownloadErrorSignal>().Count());
    }

    [Fact]
    public void A_start_without_the_servers_version_goes_on_when_it_arrives()
    {
        using var island = new Island();
        File.Move(island.VersionPath, island.VersionPath + "~");
        island.Answers.Enqueue(null);
        island.Answers.Enqueue(() => File.Move(island.VersionPath + "~", island.VersionPath));

        Assert.Equal("as shipped", island.Start().Visit("mill"));

        Assert.Equal(2, island.Notices.OfType<NoticeDownloadErrorSignal>().Count());
    }

    [Fact]
    public void Who_waits_for_a_connection_goes_on_by_itself_when_the_version_arrives()
    {
        using var island = new Island();
        island.Start(online: false);
        var way = PreparePackContentCommand.GetForLocation("mill");
        way.Execute();
        island.StepUntil(() => island.Notices.Count == 1);
        Assert.IsType<NoInternetSignal>(island.Notices[0]);

        island.GoOnline();
        BundlesModel.Instance.ParseServerVersion(File.ReadAllText(island.VersionPath));
        BundlesModel.Instance.NotifyOnVersionSynchronized();

        island.StepUntil(() => way.Complete);
        Assert.True(way.Success);
    }

    [Fact]
    public void Without_a_server_places_come_from_beside_the_game()
    {
        using var island = new Island();
        DateTime Touched() => Directory.GetFiles(Storage.ContentFolder, "*", SearchOption.AllDirectories).Max(File.GetLastWriteTimeUtc);

        island.Ship(withPlaces: true);
        island.Start(local: true, online: false);
        int shipped = Directory.GetFiles(Storage.ContentFolder, "*", SearchOption.AllDirectories).Length;
        var touched = Touched();
        Assert.Equal("as shipped", island.Visit("mill"));
        Assert.Equal("as shipped", island.Visit("home"));

        Assert.Equal((shipped, touched), (Directory.GetFiles(Storage.ContentFolder, "*", SearchOption.AllDirectories).Length, Touched()));
        File.WriteAllText(Directory.GetFiles(Storage.ContentFolder, "forest-edge-*", SearchOption.AllDirectories)[0], "damaged");
        Assert.Null(island.Start(local: true, online: false).Visit("edge"));
        Assert.Equal(shipped, Directory.GetFiles(Storage.ContentFolder, "*", SearchOption.AllDirectories).Length);
    }

    [Theory]
    [InlineData(false, "as shipped")]
    [InlineData(true, "rebuilt")]
    public void A_new_version_of_the_game_brings_places_that_fit(bool isNewer, string found)
    {
        using var island = new Island();
        island.Start().Visit("mill");
        island.WritePlace("mill", "rebuilt");
        island.Ship(withPlaces: true);
        string version = Island.At(BundlesSysConst.VERSION_FILE);
        if (isNewer)
            File.WriteAllText(version, File.ReadAllText(version).Replace($"\"{NativeHelper.GetCurrentVersion()}\"", "\"0.1\""));
        for (int i = 0; i < 2; i++)
            Assert.Equal(found, island.Start(online: false).Visit("mill"));
        Assert.Empty(island.Notices);
    }

    [Fact]
    public void Names_from_the_server_cannot_lead_out()
    {
        using var island = new Island();
        string outside = Path.Combine(Storage.Root, "data", "save.db");
        island.Start().Visit("mill");
        File.WriteAllText(outside, "all progress");
        File.WriteAllText(Island.At("packsDescriptions/mill"), """{ "mill": 5, "save.db": 1, "locationsBundles/../save.db": 1, "locationsBundles/mill": 1 }""");
        File.WriteAllText(island.VersionPath, """{ "UpdateName": "../../out", "ClustersInfo": { "mill": "mill-/../../save.db", "forest": "forest-1" }, "Checksums": { "a": "b" } }""");

        island.Start();
        Assert.Null(BundlesModel.Instance.GetServerClusterPackName("mill"));
        island.Run(new RemoveClustersContentCommand("mill"));

        Assert.Equal("all progress", File.ReadAllText(outside));
        Assert.False(File.Exists(Island.At("locationsBundles/mill")));
        Assert.DoesNotContain(island.Server.Requests, static line => line.Contains("out.7z"));
    }
}
