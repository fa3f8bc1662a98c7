using System.Globalization;
using Kernova.Saves;

namespace Mirel.LiveOps;

public sealed class MiniEventsData : EmptyChangableData
{
    [JsonProperty("active")]
    public Dictionary<string, TokenCachedMiniEvent> Active { get; } = [];

    [JsonProperty("completions")]
    public Dictionary<string, TokenCachedCompletionInfo> Completions { get; } = [];

    /// <summary>When the period ends in which the event was last started, in Unix seconds.</summary>
    [JsonProperty("periodends")]
    public Dictionary<string, int> PeriodEnds { get; } = [];

    /// <summary>The last run of each event that has ended.</summary>
    [JsonProperty("ended")]
    public Dictionary<string, TokenCachedMiniEvent> Ended { get; } = [];
}

/// <summary>Older saves knew a single event.</summary>
public sealed class MiniEventsDataOld : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenCachedMiniEvent? Info { get; set; }
}

/// <summary>The running mini-events and how often each has ended, by name.</summary>
public sealed class MiniEventsEntry(ISaver saver) : AbstractMirelEntry<MiniEventsData>(saver), ILastingEntry
{
    private const string OldName = "mini_events.sav";

    public bool HasCachedEvents => Data.Active.Count > 0;

    public Dictionary<string, TokenCachedMiniEvent> GetAllCachedEvents => Data.Active;

    public override string GetKey() => "minievents";

    public override void Load()
    {
        base.Load();
        if (Data.Active.Count == 0 && Data.Completions.Count == 0 && _saver.Exists(OldName))
            Convert(_saver.Read<MiniEventsDataOld>(OldName)?.Info);
    }

    public TokenCachedMiniEvent? GetCachedEvent(string? name) => name is null ? null : Data.Active.GetValueOrDefault(name);

    public TokenCachedMiniEvent? GetCachedEventByType(MiniEvents.EventType type) =>
        Data.Active.Values.Where(running => running.Type == type).MinBy(static running => running.StartTime);

    public string? Segment(string? name) => GetCachedEvent(name)?.Segment;

    public int StartTime(string? name) => GetCachedEvent(name)?.StartTime ?? -1;

    public int Duration(string? name) => GetCachedEvent(name)?.Duration ?? -1;

    public int Progress(string? name) => GetCachedEvent(name)?.Progress ?? -1;

    public List<int>? ReceivedRewards(string? name) => GetCachedEvent(name)?.ReceivedRewards;

    public int CompleteTime(string? name) => GetCachedEvent(name) is { } running ? running.StartTime + running.Duration : -1;

    public TokenCachedCompletionInfo? GetCompletionInfo(string? name) => name is null ? null : Data.Completions.GetValueOrDefault(name);

    public int GetPeriodEndForMiniEvent(string? name) => name is not null && Data.PeriodEnds.TryGetValue(name, out int end) ? end : -1;

    /// <summary>An event that is running starts anew.</summary>
    public void WriteStartedEvent(TokenMiniEvent started, string segment)
    {
        if (!Data.Active.TryGetValue(started.Name, out var running))
            Data.Active.Add(started.Name, running = new TokenCachedMiniEvent());
        running.Name = started.Name;
        (running.StartTime, running.Clock) = (SynchronousDateTime.UtcNowTimeStamp, OwnClock.Start());
        running.Duration = started.Duration;
        running.ReceivedRewards = [];
        running.DrawnGifts = [];
        running.Progress = 0;
        running.Type = started.EventType;
        running.Segment = segment;
        SetChanged();
    }

    public void IncrementProgress(string? name) =>
        Change(name, static running => running.Progress++, "Failed to increment progress for event {0}, does not exist!");

    public void ResetProgress(string? name) =>
        Change(name, static running => running.Progress = 0, "Failed to reset progress for event {0}, does not exist!");

    public void SaveReceivedReward(string? name, int milestone) =>
        Change(name, running => running.ReceivedRewards.Add(milestone), "Failed to save received reward for event {0}, does not exist!");

    /// <summary>What a gift of a running event holds is drawn once, so that the player gets what was shown.</summary>
    public List<TokenReward> GetOrDrawGift(string name, int milestone, Func<List<TokenReward>> draw)
    {
        if (GetCachedEvent(name) is not { } running)
            return draw();
        if (!running.DrawnGifts.TryGetValue(milestone, out var gift))
        {
            running.DrawnGifts.Add(milestone, gift = draw());
            SetChanged();
        }
        return gift;
    }

    /// <returns>How often the event has ended; null when it was not running.</returns>
    public TokenCachedCompletionInfo? CompleteEvent(string? name, bool allRewardsCollected)
    {
        if (name is null || !Data.Active.Remove(name, out var ended))
        {
            ReportMissing(name, "Failed to complete event with type {0}, does not exist!");
            return null;
        }
        if (!Data.Completions.TryGetValue(name, out var completion))
            Data.Completions.Add(name, completion = new TokenCachedCompletionInfo());
        if (allRewardsCollected)
            completion.SucceedCount++;
        else
            completion.ExpiresCount++;
        ended.IsExpired = IsTimeOver(ended);
        ended.ExpiryTime = ended.IsExpired ? SynchronousDateTime.UtcNowTimeStamp : 0;
        Data.Ended[name] = ended;
        SetChanged();
        return completion;
    }

    public void AddTimrePeriod(string name, int periodEnd)
    {
        Data.PeriodEnds[name] = periodEnd;
        SetChanged();
    }

    public void PassTime(int saved)
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        foreach (var (name, run) in Data.Ended.Concat(Data.Active).ToList())
        {
            int setBack = run.Clock.Pass(saved);
            run.StartTime -= setBack;
            if (run.ExpiryTime != 0)
                run.ExpiryTime -= setBack;
            // The period is that of the last start.
            if (Data.PeriodEnds.ContainsKey(name) && Data.Active.GetValueOrDefault(name, run) == run)
                Data.PeriodEnds[name] -= setBack;
            SetChanged();
        }
        // What had run out by a clock that was ahead goes on. What has begun since waits in its place: perhaps the clock is behind now.
        // Such as: the tree ends on Monday, the next one begins, and on Tuesday the clock shows Sunday. Nobody can tell which of the
        // three was wrong, so Monday's tree goes on. On Wednesday the clock is right: its time is over, and the next one is back.
        foreach (var (name, run) in Data.Ended.Where(static run => run.Value is { IsExpired: true, Clock.Behind: 0 } && !IsTimeOver(run.Value)).ToList())
        {
            Data.Ended.Remove(name);
            if (Data.Active.GetValueOrDefault(name) is { } other)
                (Data.Ended[name], other.IsExpired) = (other, true);
            (Data.Active[name], run.IsExpired) = (run, false);
        }
        // Without a next one it is over all the same, and the player has seen how it ended.
        foreach (var (name, run) in Data.Active.Where(run => run.Value.ExpiryTime != 0 && now >= run.Value.ExpiryTime && !Data.Ended.ContainsKey(run.Key)).ToList())
        {
            Data.Active.Remove(name);
            (Data.Ended[name], run.IsExpired) = (run, true);
        }
    }

    public string? ParamsToJson() => JsonCoder.Encode(Data, isIndented: true);

    private static bool IsTimeOver(TokenCachedMiniEvent run) => run.Duration > 0 && SynchronousDateTime.UtcNowTimeStamp >= run.StartTime + run.Duration;

    private void Change(string? name, Action<TokenCachedMiniEvent> change, string error)
    {
        if (GetCachedEvent(name) is not { } running)
        {
            ReportMissing(name, error);
            return;
        }
        change(running);
        running.ExpiryTime = 0;
        SetChanged();
    }

    private void ReportMissing(string? name, string error) => BugTrack.NotifyError(BugData.Get(this).Add(string.Format(CultureInfo.InvariantCulture, error, name)));

    private void Convert(TokenCachedMiniEvent? old)
    {
        if (old is null)
            return;
        if (old.Name.IsFilled())
        {
            old.Type = MiniEvents.EventType.ProgressStair;
            Data.Active[old.Name] = old;
        }
        foreach (var completion in old.CompletionsList ?? [])
            Data.Completions[$"{completion.Name}|{MiniEvents.EventType.ProgressStair}"] = completion;
        SetChanged();
    }
}
