using Match3.Infrastructure;

namespace Mirel.Tests.Location;

/// <summary>Objects that take several levels in a row.</summary>
public sealed class StageTests : IStageQuests, IStageTask, IDisposable
{
    private const string Well = """
        { "active": true, "state": {
            "start": { "click": { "state": "play" } },
            "play": { "script": { "type": "M3Level", "stages": 3, "state": "done" } },
            "once": { "click": { "state": "single" } },
            "single": { "script": { "type": "M3Level", "state": "done" } },
            "done": { "click": { "state": "start" } } } }
        """;

    private readonly PlaceUnderTest _place = new PlaceUnderTest().Kind("well", Well).Kind("pond", Well).Put("well", 3, 3).Put("pond", 9, 9).Open();
    private readonly MultitaskSessions _sessions = new();
    private bool _isTaskKnown;

    public StageTests() => LevelNeighbours.Quests = this;

    public event Action? Completed;

    public string? ActiveQuest => _isTaskKnown ? "quests/well" : null;

    public int? Id => 7;

    public string Title => "The well";

    public TokenLibObject? Icon => null;

    public LocationObject Target => _place.Find("well");

    public IStageTask? FindOpenTask(LocationObject obj) => _isTaskKnown && obj == Target ? this : null;

    public void Dispose()
    {
        LevelNeighbours.Reset();
        _place.Dispose();
    }

    [Theory]
    [InlineData("start", "play", 3), InlineData("play", "play", 3), InlineData("once", "single", 0), InlineData("single", null, 0), InlineData("done", null, 0)]
    public void The_state_in_which_levels_count_is_its_own_or_the_next_one(string state, string? staged, int total)
    {
        Target.SetState(state);
        Assert.Equal(staged, MultitaskSession.GetActiveStagedStateName(Target));
        Assert.Equal(total, _sessions.GetSession(Target)?.TotalStages ?? 0);
    }

    [Fact]
    public void A_won_stage_outlives_a_restart_whether_its_task_is_known_or_not()
    {
        _sessions.GetSession(Target)!.Stage = 1;
        LevelNeighbours.Stages = _sessions;
        Assert.Equal(1, Target.ScriptingObject.Stage);
        Assert.Null(SaveFacade.Quests.GetMultitaskSession("quests/well", "7"));
        _sessions.GetSession(_place.Find("pond"))!.Stage = 2;
        Assert.Equal((1, 2), (new MultitaskSessions().GetStage(Target), new MultitaskSessions().GetStage(_place.Find("pond"))));
        _isTaskKnown = true;
        var session = _sessions.GetSession(this)!;
        Assert.Equal((1, 3), (SaveFacade.Quests.GetMultitaskSession("quests/well", "7")!.Stage, session.TotalStages));

        var later = new MultitaskSessions();
        Assert.Equal(1, later.GetStage(Target));
        later.SetActiveTarget(Target);
        Assert.True(later.CurrentTaskHasUncompletedStages);
        later.CurrentSession!.Stage = 2;
        Assert.False(later.CurrentTaskHasUncompletedStages);
        Assert.Equal(2, MultitaskSessions.GetSessionFromSave("quests/well", 7)!.Stage);

        // Another quest is over, then this one.
        later.ClearSessions("quests/we");
        SaveFacade.Quests.ClearMultitaskSessions("quests/we");
        Assert.Equal((Target, 2), (later.CurrentTarget, new MultitaskSessions().GetStage(Target)));
        Completed!();
        Assert.Equal("MultitaskSession'{2/3; obj: objects/well|play, task: 7}", later.CurrentSession.ToString());
        later.ClearSessions("quests/well");
        SaveFacade.Quests.ClearMultitaskSessions("quests/well");
        Assert.Equal((null, 0, 2), (later.CurrentTarget, later.GetStage(Target), later.GetStage(_place.Find("pond"))));
        // It has got all that it wanted, and nobody has asked for it: the next time begins anew.
        later.Complete(later.GetSession(_place.Find("pond"))!);
        Assert.Equal((0, 0), (later.GetStage(_place.Find("pond")), new MultitaskSessions().GetStage(_place.Find("pond"))));
    }

    [Fact]
    public void The_next_stage_starts_as_by_a_tap_but_never_for_a_level_that_the_object_has_not_asked_for()
    {
        _sessions.GetSession(Target);
        _sessions.SetActiveTarget(Target);
        Assert.True(_sessions.StartNextStage());
        Assert.Equal("play", Target.StateName);

        _sessions.SetActiveTarget(null);
        Assert.False(_sessions.CurrentTaskHasUncompletedStages);
        Assert.False(_sessions.StartNextStage());
    }
}
