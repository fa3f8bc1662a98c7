/*
 * Keeps match-3 progress under one save key: levels started and completed, counters per questline,
 * boosters whose unlocking was shown, a win not yet handed out, and the last session started from
 * a location object. Methods that change the data finish with SetChanged, and those that find
 * nothing to change mostly return before it. A session goes from StartNewSession through the first
 * move and MarkTargetsReached to AddCompletedLevel, and is dropped by CompleteSession or
 * ForgetSession. During play it is found by level name; the location side finds it by object,
 * state and stage.
 */
using Kernova.Saves;
using Match3;
using Match3.ECS;

namespace Match3;

public sealed class Match3Data : EmptyChangableData
{
    [JsonProperty("completed_levels")]
    public List<string> CompletedLevels { get; } = [];

    [JsonProperty("started_levels")]
    public List<string> StartedLevels { get; } = [];

    /// <summary>
    /// Null until the first booster is saved; readers take null as an empty list.
    /// </summary>
    [JsonProperty("unlocked_boosters")]
    public List<BOOSTER_TYPE>? UnlockedBoosters { get; set; }

    [JsonProperty("qline_counters")]
    public Dictionary<string, int> QLineCounters { get; } = [];

    /// <summary>
    /// There is one slot, so a new session replaces the former one even if that was never settled.
    /// </summary>
    [JsonProperty("last_started_session")]
    public TokenM3Session? LastSession { get; set; }

    [JsonProperty("unsettled_win", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public TokenUnsettledWin? UnsettledWin { get; set; }

    [JsonProperty("last_level_record")]
    public GameRecordData LastLevelRecord { get; set; } = new();
}

/// <summary>
/// The player's levels. A level started from an object of a location is a session until it is settled, so that it can
/// be settled later when the game ended meanwhile.
/// </summary>
public sealed class Match3Entry(ISaver saver) : AbstractMirelEntry<Match3Data>(saver)
{
    /// <summary>
    /// Hands out the stored object itself. A change made inside it is not reported;
    /// UpdateGameRecord is what reports one.
    /// </summary>
    public GameRecordData LastLevelRecord => Data.LastLevelRecord;

    public override string GetKey() => "match3";

    /// <summary>A level of the play button that is as good as won, until the player has got the win.</summary>
    public TokenUnsettledWin? UnsettledWin
    {
        get => Data.UnsettledWin;
        set
        {
            Data.UnsettledWin = value;
            SetChanged();
        }
    }

    public bool IsLevelStarted(string level) => Data.StartedLevels.Contains(level);

    public int CompletedLevelsCount => Data.CompletedLevels.Count;

    public bool IsLevelCompleted(string level) => Data.CompletedLevels.Contains(level);

    public void AddStartedLevel(string level)
    {
        if (IsLevelStarted(level))
            return;
        Data.StartedLevels.Add(level);
        SetChanged();
    }

    public void AddCompletedLevel(string level)
    {
        // The session is looked up before the early return because a replayed level is already in
        // the list, yet its session must still be marked won. Level "a" won again with a session
        // adds no second "a" but sets IsCompleted; without a session nothing changes and nothing
        // is reported.
        var session = FindSession(level);
        if (IsLevelCompleted(level) && session is null)
            return;
        if (!IsLevelCompleted(level))
            Data.CompletedLevels.Add(level);
        // Also for a level won before: the object waits for this run.
        session?.IsCompleted = true;
        SetChanged();
    }

    /// <summary>
    /// Clears levels and counters only. The session, the unsettled win, the boosters and the last
    /// record stay as they are.
    /// </summary>
    public void ResetCompletedLevelsByMigration()
    {
        Data.CompletedLevels.Clear();
        Data.StartedLevels.Clear();
        Data.QLineCounters.Clear();
        SetChanged();
    }

    public void UpdateGameRecord(GameRecordData record)
    {
        Data.LastLevelRecord = record;
        SetChanged();
    }

    /// <summary>
    /// A missing questline counts as 0, and so does a negative stored value: after
    /// SetLevelCounter(q, -3) this gives 0, and the next increment stores 1.
    /// </summary>
    public int GetLevelCounter(string questline) => int.Max(0, Data.QLineCounters.GetValueOrDefault(questline));

    public void IncrementLevelCounter(string questline) => SetLevelCounter(questline, GetLevelCounter(questline) + 1);

    public void SetLevelCounter(string questline, int count)
    {
        // Zero is stored as absence, which reads back as 0 and keeps the dictionary free of idle
        // questlines.
        if (count == 0)
            Data.QLineCounters.Remove(questline);
        else
            Data.QLineCounters[questline] = count;
        SetChanged();
    }

    public bool IsBoosterUnlockAnimated(BOOSTER_TYPE type) => Data.UnlockedBoosters?.Contains(type) ?? false;

    public void SaveBoosterUnlockState(BOOSTER_TYPE type)
    {
        if (IsBoosterUnlockAnimated(type))
            return;
        (Data.UnlockedBoosters ??= []).Add(type);
        SetChanged();
    }

    /// <summary>
    /// The new token starts with no win, no reached targets, 0 coins and first move 0, so nothing
    /// of the former run leaks into this one.
    /// </summary>
    public void StartNewSession(string objectId, string state, string level, int stage)
    {
        Data.LastSession = new TokenM3Session
        {
            LocationObjectId = objectId,
            LocationObjectState = state,
            LocationObjectStateStage = stage,
            M3levelName = level,
        };
        SetChanged();
    }

    public void MarkSessionFirstMove(string level)
    {
        // The time is written only if the session belongs to this level; a repeated call
        // overwrites the earlier time.
        FindSession(level)?.FirstMoveTimestamp = SynchronousDateTime.UtcNowTimeStamp;
        SetChanged();
    }

    /// <summary>A lost attempt is paid for: the next start charges nothing for it.</summary>
    public void ClearSessionFirstMove(string level)
    {
        if (FindSession(level) is not { } session)
            return;
        session.FirstMoveTimestamp = 0;
        SetChanged();
    }

    /// <summary>
    /// Can be called again while the session is not completed: the flag, coins and rest are
    /// replaced together, and leaving out the rest clears the old one. After completion the figures
    /// are frozen. An IsCompleted of null counts as not completed.
    /// </summary>
    public void MarkTargetsReached(string level, int coinsCollected, TokenLevelRest? rest = null)
    {
        if (FindSession(level) is not { } session || session.IsCompleted == true)
            return;
        (session.IsTargetsReached, session.CoinsCollected, session.Rest) = (true, coinsCollected, rest);
        SetChanged();
    }

    public bool IsSessionWon(string objectId, string state, int stage) => FindSession(objectId, state, stage)?.IsCompleted ?? false;

    public bool IsSessionTargetsReached(string objectId, string state, int stage) => FindSession(objectId, state, stage)?.IsTargetsReached ?? false;

    public int GetSessionFirstMoveTimestamp(string objectId, string state, int stage) => FindSession(objectId, state, stage)?.FirstMoveTimestamp ?? 0;

    /// <summary>
    /// Takes whatever session is stored, without comparing level or object, so it must be read
    /// before the session is dropped.
    /// </summary>
    public int GetLastSessionCollectedCoins() => Data.LastSession?.CoinsCollected ?? 0;

    public TokenLevelRest? GetLastSessionRest() => Data.LastSession?.Rest;

    /// <summary>
    /// Drops the session without looking at IsCompleted and without adding to the completed levels;
    /// AddCompletedLevel has to come first, since it needs the session to mark the win.
    /// </summary>
    public void CompleteSession(string level)
    {
        if (FindSession(level) is null)
        {
            Log.Error($"Can't complete m3 session for level '{level}'!");
            return;
        }
        Data.LastSession = null;
        SetChanged();
    }

    /// <summary>The object's last run is settled, or counts no more.</summary>
    public void ForgetSession(string objectId)
    {
        // A session of another object is left alone, so settling one object can't lose the run of
        // another.
        if (Data.LastSession?.LocationObjectId != objectId)
            return;
        Data.LastSession = null;
        SetChanged();
    }

    private TokenM3Session? FindSession(string level) => Data.LastSession is { } session && session.M3levelName == level ? session : null;

    /// <summary>
    /// All three must match: a session for stage 0 is not found for stage 1, and a saved session
    /// with a null stage matches no number.
    /// </summary>
    private TokenM3Session? FindSession(string objectId, string state, int stage) =>
        Data.LastSession is { } session
            && (session.LocationObjectId, session.LocationObjectState, session.LocationObjectStateStage) == (objectId, state, stage)
            ? session
            : null;
}
