using ContentBuilder;
using ContentBuilder.Configs;
using ContentBuilder.Packs;
using Kernova.ABTests;
using Kernova.Configs;
using Kernova.UI;
using Kernova.Utils;
using Mirel.Persistence;

namespace Delivery;

public class VariantTests
{
    private const string Service = "variants/abtest/v1/key/";
    private const string Bold = """{ "test_id": 7, "name": "words", "group": "b", "group_id": 2, "url": "ab_bold" }""";

    [Fact]
    public void A_variant_comes_changes_and_leaves_without_a_trace()
    {
        using var island = new Island();
        island.Start();
        Publish(island, "bold", "bold");
        (string Answer, string Notice, bool IsChanged)[] days =
        [
            ($"[{Bold}]", "bold", true),
            ($"[{Bold}]", "bold", false),
            ("", "as shipped", true),
            ("[]", "as shipped", false),
        ];
        foreach (var (answer, notice, isChanged) in days)
        {
            Assert.Equal((notice, isChanged), Ask(island, answer));
            Assert.Equal(notice == "bold", Directory.Exists(Island.At("abtests/ab_bold")));
        }
    }

    [Fact]
    public void Players_keep_the_variant_they_have_until_another_one_is_whole()
    {
        using var island = new Island();
        island.Start();
        Publish(island, "bold", "bold");
        Ask(island, $"[{Bold}]");
        foreach (string nonsense in (string[])["[", "{}", "7", "<html>"])
            Assert.Equal(("bold", false), Ask(island, nonsense));

        string archive = Publish(island, "bold", "bolder");
        byte[] whole = File.ReadAllBytes(archive);
        island.Start();
        Ask(island, $"[{Bold}]");
        Publish(island, "bold", "boldest");
        byte[] next = File.ReadAllBytes(archive);
        File.WriteAllBytes(archive, next[..^5]);
        Restart(island);
        Assert.Equal(("bolder", false), Ask(island, $"[{Bold}]"));
        File.WriteAllBytes(archive, next);
        Assert.Equal(("boldest", true), Ask(island, $"[{Bold}]"));
        Assert.NotEqual(whole, next);

        Publish(island, "shy", "shy");
        Restart(island);
        Assert.Equal(("shy", true), Ask(island, $"[{Bold.Replace("ab_bold", "ab_shy")}]"));
        Assert.Equal([Island.At("abtests/ab_shy")], Directory.GetFileSystemEntries(Island.At("abtests")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData("../saves")]
    [InlineData("/tmp")]
    public void No_name_from_outside_leads_out_of_the_folder_for_packs(string name)
    {
        using var island = new Island();
        island.Start();
        Directory.CreateDirectory(Island.At("saves"));
        Directory.CreateDirectory(Island.At("abtests/other"));
        Assert.Equal(("as shipped", false), Ask(island, $"[{Bold.Replace("ab_bold", name)}, null]"));

        SaveFacade.AbTests.AddObject(3, new TokenABTest { TestId = 3, Url = name });
        Ask(island, "[]");
        Assert.False(ABTestsFacade.HasActiveTests());
        Assert.True(Directory.Exists(Island.At("saves")) && Directory.Exists(Island.At("abtests/other")));
    }

    [Fact]
    public void A_pack_that_takes_too_long_is_for_the_next_start()
    {
        using var island = new Island();
        island.Start();
        Publish(island, "bold", "bold");
        Ask(island, $"[{Bold}]");
        Publish(island, "bold", "bolder");
        Restart(island);
        var late = new ABTestConfigLoadPackCommand(ABTestsFacade.GetTestsByIdDescending().Single());
        late.Execute();
        late.LeaveForNextStart();
        island.StepUntil(() => late.Complete);
        ConfigManager.DropCache();
        Assert.Equal("bold", island.Notice);

        Restart(island);
        Assert.Equal(("bolder", true), Ask(island, $"[{Bold}]"));
        Assert.Equal(("as shipped", true), Ask(island, "[]"));
        Assert.Empty(Directory.GetFileSystemEntries(Island.At("abtests")));
    }

    [Fact]
    public void A_variant_brings_windows_and_their_pictures()
    {
        using var island = new Island();
        foreach (string window in (string[])["Info.Hello", "Info.Bye", "frame"])
            island.Sources.Write($"templates/UI/{window}.xml", """<Object name="as shipped"/>""");
        island.Ship();
        island.Publish();
        using var variant = new Sources();
        variant.Write("templates/UI/Info.Hello.xml", """<Object name="bold"><SpriteRenderer sprite="hello/star"/></Object>""");
        variant.Write("art/hello/star.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><circle cx="4" cy="4" r="3"/></svg>""");
        AddVariant(island, "bold", variant);

        island.Start();
        Assert.True(island.Run(new ExtractUIBundlesCommand(isUsed: true)).Success);
        Assert.Equal(("as shipped", true), Ask(island, $"[{Bold}]"));
        var hello = UILoader.Instance.GetPrefabOrPanic("Info.Hello")!;
        Assert.Equal(("bold", 8), (hello.Name, hello.Get<SpriteRenderer>()!.Sprite!.Size.X));
        Assert.Equal("as shipped", UILoader.Instance.GetPrefabOrPanic("Info.Bye")!.Name);
        Assert.False(File.Exists(Island.At("abtests/ab_bold/UI/GUI/Info.Bye")));
    }

    [Fact]
    public void A_variant_is_read_among_the_records_of_its_game()
    {
        using var game = new Sources();
        game.Write("configs/quests/first.json", """{ "born": ["quests/last"] }""");
        game.Write("configs/quests/last.json", "{}");
        Assert.Empty(game.Build());
        using var variant = new Sources();
        variant.Write("configs/quests/last.json", """{ "born": ["quests/first"] }""");
        Check();
        variant.Write("configs/quests/last.json", """{ "born": ["quests/frist"] }""");
        Assert.Contains("quests/frist", Assert.Throws<AggregateException>(Check).Message);

        void Check() => VariantCheck.Run(new Workshop(variant.PathOf(""), ".", "."), game.Output, typeof(SaveFacade).Assembly);
    }

    /// <returns>The archive.</returns>
    private static string Publish(Island island, string name, string text)
    {
        using var variant = new Sources();
        variant.Write("configs/notice.json", $$"""{ "text": "{{text}}" }""");
        return AddVariant(island, name, variant);
    }

    private static string AddVariant(Island island, string name, Sources variant) =>
        Path.Combine(island.Served, "abtests", Publishing.AddVariant(name, variant.PathOf(""), island.Sources.Output, NativeHelper.GetCurrentVersion(), island.Served) + ".7z");

    /// <summary>The game starts anew with yesterday's save.</summary>
    private static void Restart(Island island)
    {
        TokenABTest[] stored = [.. ABTestsFacade.GetTestsByIdDescending()];
        island.Start();
        foreach (var test in stored)
            SaveFacade.AbTests.AddObject(test.TestId, test);
    }

    private static (string? Notice, bool IsChanged) Ask(Island island, string answer)
    {
        island.Server.On(Service, answer);
        var variants = island.Run(new InitABTestsCommand());
        Assert.True(variants.Success);
        return (island.Notice, variants.IsTestsChanged);
    }
}
