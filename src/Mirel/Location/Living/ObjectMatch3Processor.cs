using GameCommands.KontagentCustomEvents;
using Match3;
using Mirel.Location.Config;
using UI.Setup.Match3;

namespace Mirel.Location;

/// <summary>
/// Plays the match-3 level that an object's state asks for. A game can end at any moment of it: what the last run of this state
/// has left behind is settled before another one starts.
/// </summary>
public sealed class ObjectMatch3Processor(LocationObject obj)
{
    private StateModifierScript? _currentScript;

    /// <summary>What the running level is for.</summary>
    public TokenStateScript? ScriptToken { get; private set; }

    private static Match3Entry Saved => SaveFacade.Match3;

    /// <summary>Null for objects that take a single level.</summary>
    private MultitaskSession? Session => MultitaskSessions.Instance.GetSession(obj);

    public void RunMatch3Script(StateModifierScript script, TokenStateScript record)
    {
        (_currentScript, ScriptToken) = (script, record);
        if (!ObjectScene.IsSceneLoading)
        {
            SettleOrStart();
            return;
        }
        // The place has just been entered: what is won now must be seen, and heard of by the rest of the game.
        ObjectScene.WhenFree(() =>
        {
            if (_currentScript == script && !script.IsLeft)
                SettleOrStart();
        });
    }

    /// <summary>The player comes back without a win.</summary>
    public void FailScript() => EndScript(static script => script.Fail());

    private void SettleOrStart()
    {
        int stage = Session?.Stage ?? 0;
        if (Session is { } session && IsSessionFinished(session) || Saved.IsSessionWon(obj.Identifier, obj.StateName, stage))
        {
            OnWinM3Level();
            return;
        }
        if (Saved.IsSessionTargetsReached(obj.Identifier, obj.StateName, stage))
        {
            CompleteReachedM3Session();
            return;
        }
        TryHandleAbandonedM3Session(stage);
        StartM3Session();
    }

    private bool IsSessionFinished(MultitaskSession session) => session.Stage >= ScriptToken?.Stages;

    /// <summary>The last game ended after the first move of this level: that costs a life, as leaving it does.</summary>
    private void TryHandleAbandonedM3Session(int currentStage)
    {
        int firstMove = Saved.GetSessionFirstMoveTimestamp(obj.Identifier, obj.StateName, currentStage);
        if (firstMove == 0)
            return;
        SaveFacade.Instance.KeepTogether(() =>
        {
            PortfolioManager.Instance.TrySpendLifeAtTimestamp(firstMove);
            Saved.ForgetSession(obj.Identifier);
        });
    }

    /// <summary>Who has no life is asked first.</summary>
    private void StartM3Session() => M3LevelController.StartLevelFromScriptMachine(obj, ScriptToken!, OnCompleteM3Level);

    private void OnCompleteM3Level(M3Level? level)
    {
        if (level is { IsWin: true })
            OnWinM3Level();
        else
            FailScript();
        // Who has no life or no level left for the next one of several.
        if (level is null)
            ObjectScene.LeaveEndedLevel();
    }

    private void OnWinM3Level()
    {
        var session = Session;
        if (session is not null && !IsSessionFinished(session))
        {
            session.Stage++;
            if (!IsSessionFinished(session))
            {
                FailScript();
                LevelNeighbours.Quests.ReportStage(session);
                return;
            }
        }
        EndScript(script =>
        {
            if (session is not null)
                MultitaskSessions.Instance.Complete(session);
            script.Complete();
        });
    }

    /// <summary>The last game ended between the last move and the win: the player gets it now, without playing.</summary>
    private void CompleteReachedM3Session()
    {
        if (M3LevelController.GetLevelPathForScript(ScriptToken!) is not { } name)
        {
            OnWinM3Level();
            return;
        }
        var source = new TrackParams(Match3LevelSource.LocationObject, obj.Location.Name, obj.Name);
        var level = new M3Level(name, name, source) { CollectedCoins = Saved.GetLastSessionCollectedCoins() };
        level.GoOnFrom(Saved.GetLastSessionRest()).WinMatch3Silent();
        InterfaceController.Instance.ShowWindow(Match3Win.Create(level.CoinsReward, level.EnergyReward, OnWinM3Level, showStageUpAnimation: false));
    }

    /// <summary>The run is forgotten with it: an object that comes back to this state is played for again.</summary>
    private void EndScript(Action<StateModifierScript> end)
    {
        if (_currentScript is not { } script)
            return;
        (_currentScript, ScriptToken) = (null, null);
        SaveFacade.Instance.KeepTogether(() =>
        {
            Saved.ForgetSession(obj.Identifier);
            end(script);
        });
    }
}
