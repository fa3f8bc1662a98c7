using Mirel.Tests.Economy;

namespace Mirel.Tests.LiveOps;

public sealed class FilmBonusTests : Purse
{
    private const string Bonuses = """
        { "groups": {
            "a": [{ "item": "coin", "value": 1 }, { "item": "coin", "value": 2 }],
            "b": [{ "item": "star", "value": 1 }], "c": [{ "item": "gem", "value": 1 }], "never": [{ "item": "house", "value": 1 }] },
          "chances": { "default": { "a": 1, "b": 1, "c": 1 } },
          "scenarios": [
            { "complex_show_number": 0, "type": "Single", "shows": [{ "show_number": 1, "group": "c" }] },
            { "complex_show_number": 3, "type": "Each", "shows": [{ "show_number": 2, "group": "b" }] }] }
        """;

    [Fact]
    public void Equal_groups_win_equally_often()
    {
        const int Films = 3000;
        using var run = Start((JConfigAdBonuses.CONFIG_NAME, Bonuses));
        var won = Enumerable.Range(0, Films).CountBy(static _ => AdsVideoManager.AdsBonuses.GetBonusGroupByChances()!).ToDictionary();
        Assert.All(["a", "b", "c"], group => Assert.InRange(won[group], Films / 4, Films / 2));
    }

    [Theory]
    [InlineData(0, 1, "c"), InlineData(0, 2, "b"), InlineData(6, 2, "b"), InlineData(4, 2, null), InlineData(3, 1, null)]
    public void Some_films_have_a_group_of_their_own(int complex, int show, string? group)
    {
        using var run = Start((JConfigAdBonuses.CONFIG_NAME, Bonuses));
        Assert.Equal(group is not null, AdsVideoManager.AdsBonuses.CheckScenarios(complex, show, out string? planned));
        Assert.Equal(group, planned);
    }

    [Fact]
    public void The_other_chests_hold_different_things_and_never_what_was_won()
    {
        using var run = Start((JConfigAdBonuses.CONFIG_NAME, Bonuses));
        var won = new TokenReward("star", 1);
        for (int i = 0; i < 20; i++)
        {
            var others = AdsVideoManager.AdsBonuses.GetGoodiesForRemainingChests(2, won);
            Assert.Equal(["coin", "gem"], others.Select(static reward => reward.Item).Order());
            Assert.Equal(3, AdsVideoManager.AdsBonuses.GetGoodiesForRemainingChests(3, won).Distinct().Count());
        }
    }

    [Fact]
    public void A_player_of_no_group_has_the_usual_settings()
    {
        using var run = Start(
            ("rules/segments/segment_adverts", """{ "segments": [{ "segment": "rich", "parameters": { "event": "ItemUsed", "item": "never" } }] }"""),
            (JConfigAdSettingsBySegment.CONFIG_PATH, """{ "settings": { "rich": { "max_shows_in_complex": 9 }, "default": { "max_shows_in_complex": 2 } } }"""));
        var segments = new AdsSegmentsController();
        Assert.Equal((2, 20, 86400), (segments.CurrentSettingsToken!.MaxShowsInComplex, segments.CurrentSettingsToken.MinDeltaTimeForReward, segments.CurrentSettingsToken.MaxDeltaTimeForReward));
        segments.CleanUp();
    }
}
