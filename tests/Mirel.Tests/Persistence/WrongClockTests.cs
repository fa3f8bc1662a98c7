using Mirel.Tests.Economy;
using Offers;

namespace Mirel.Tests.Persistence;

/// <summary>A player has endless lives for a day, a story of two days, and crystals for each of three days.</summary>
public sealed class WrongClockTests : Purse
{
    private const int Hour = 60 * 60;
    private const int Day = 24 * Hour;

    private static readonly (string, string)[] Records =
    [
        ("daily_delivery/clock", """{ "rewards": [{ "real": [1, 10, 100] }] }"""),
        ("rules/quest_lines", """{ "side": [{ "item": "quest_lines/test", "duration": 2, "ready_for_release": true }] }"""),
        ("quest_lines/test", """{ "born": ["quests/test/one"], "location": "location/grandfather" }"""),
        ("quests/test/one", """{ "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon" }] }] }"""),
    ];

    private int _sinceStart;
    private int _crystals;

    private static GlobalQuestLine Story => QuestRun.Manager.QuestLines[0];

    /// <param name="hoursWrong">At each start between two with the right time. Each takes what there is.</param>
    [Theory]
    [InlineData(-5 * 24), InlineData(5 * 24), InlineData(-90 * 24), InlineData(90 * 24), InlineData(-7), InlineData(31)]
    [InlineData(-5 * 24, -5 * 24), InlineData(5 * 24, 5 * 24), InlineData(-5 * 24, 5 * 24), InlineData(5 * 24, -5 * 24), InlineData(24, 48), InlineData(-48, -24)]
    public void Whoever_starts_with_a_wrong_clock_keeps_everything_and_gets_no_more(params int[] hoursWrong)
    {
        Begin();
        foreach (int hours in hoursWrong)
            Play(hoursLater: 2, hours);
        Assert.Equal((Day - _sinceStart - (2 * Hour), (2 * Day) - _sinceStart - (2 * Hour)), Play(hoursLater: 2));
        for (int day = 0; day < 4; day++)
            Play(hoursLater: 24);
        Assert.Equal((-1, 0), Play(hoursLater: 24));
        Assert.Equal(111, _crystals);
    }

    [Fact]
    public void Time_passes_by_a_clock_that_stays_behind()
    {
        Begin();
        for (int start = 1; start <= 5; start++)
        {
            // How long the first absence was nobody knows.
            int passed = (start - 1) * 10 * Hour;
            Assert.Equal((Day - passed is > 0 and var left ? left : -1, (2 * Day) - passed), Play(hoursLater: 10, hoursWrong: -5 * 24));
        }
    }

    [Theory]
    [InlineData(-5 * 24), InlineData(5 * 24)]
    public void What_somebody_gets_while_the_clock_is_wrong_lasts_when_it_is_right_again(int hoursWrong)
    {
        Begin();
        Play(hoursLater: 2, hoursWrong, static () => AbilitiesManager.Instance.StartNewAbilityOrProlongExisting(Abilities.endless_lives, Day));
        // Before the clock was ahead, two hours had passed, and two more since.
        Assert.Equal((2 * Day) - (4 * Hour), Play(hoursLater: 2).Lives);
    }

    /// <summary>Times end in 2038.</summary>
    [Fact]
    public void A_clock_that_once_was_decades_ahead_prolongs_nothing_later()
    {
        Play(hoursLater: 0, hoursWrong: 20 * 365 * 24);
        Begin();
        Assert.Equal((Day - (2 * Hour), (2 * Day) - (2 * Hour)), Play(hoursLater: 2));
        for (int day = 0; day < 4; day++)
            Play(hoursLater: 24);
        Assert.Equal(111, _crystals);
    }

    private void Begin()
    {
        (_sinceStart, _crystals) = (0, 0);
        Play(hoursLater: 0, hoursWrong: 0, static () =>
        {
            AbilitiesManager.Instance.StartNewAbilityOrProlongExisting(Abilities.endless_lives, Day);
            OffersModel.Instance.CreateDailyRewardProvider(JConfigDailyDeliveryReward.Get("daily_delivery/clock"), "test");
            Story.Accept();
        });
    }

    /// <returns>The seconds that are left.</returns>
    private (int Lives, int Story) Play(int hoursLater, int hoursWrong = 0, Action? act = null)
    {
        _sinceStart += hoursLater * Hour;
        SynchronousDateTime.DebugTimeShift = (365 * Day) + _sinceStart + (hoursWrong * Hour);
        using var run = new QuestRun(Start(Records));
        OffersModel.Instance.InitDailyRewardProviderFromSave();
        act?.Invoke();
        _crystals += OffersModel.Instance.DailyProvider?.ClaimBonus() ?? 0;
        SaveFacade.Instance.Save();
        return (AbilitiesManager.Instance.TimeLeft(Abilities.endless_lives), Story.IsActive ? Story.TimeLeft : 0);
    }
}
