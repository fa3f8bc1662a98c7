using ContentBuilder.Packs;
using Kernova.ABTests;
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

    /// <returns>The archive.</returns>
    private static string Publish(Island island, string name, string text)
    {
        using var variant = new Sources();
        variant.Write("configs/notice.json", $$"""{ "text": "{{text}}" }""");
        return Path.Combine(island.Served, "abtests", Publishing.AddVariant(name, variant.PathOf(""), NativeHelper.GetCurrentVersion(), island.Served) + ".7z");
    }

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
