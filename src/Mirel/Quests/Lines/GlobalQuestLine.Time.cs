/*
 * Decides how long a questline lasts, and what happens when its time is up or more is given. The
 * end is held twice, in the save and in EndTime, and HasEndTime copies it from the save through
 * GetEndTime. TryExpireQuestline compares it with the clock and expires an active questline or
 * withdraws an offered one. Prolong and ForceProlong clear the expired mark in the save and then
 * go through QuestList.Init and Run, which reads the state from there.
 */
namespace Mirel.Quests;

// Times are Unix seconds.
public partial class GlobalQuestLine
{
    /// <summary>As last asked for; null for no end.</summary>
    public virtual int? EndTime { get; protected set; }

    /// <summary>Takes the time from the save.</summary>
    public bool HasEndTime
    {
        // Reading this has effects: it replaces EndTime, and GetEndTime may change the end in the
        // saved record as well.
        get
        {
            EndTime = GetEndTime();
            return EndTime is not null;
        }
    }

    /// <summary>
    /// Uses EndTime as last read and doesn't refresh it. 0 means either that the end has passed or
    /// that there is none.
    /// </summary>
    public int TimeLeft => EndTime is { } end ? int.Max(0, end - SynchronousDateTime.UtcNowTimeStamp) : 0;

    /// <summary>
    /// HasEndTime must come first: it refreshes what TimeLeft reads, and keeps a questline without
    /// an end, whose TimeLeft is 0 too, from counting as expired.
    /// </summary>
    public bool CheckIfExpired() => HasEndTime && TimeLeft < 1;

    public void IncreaseEndTime(int seconds)
    {
        if (!HasEndTime)
            return;
        // Counts from the old end, not from now: an end of 1000 and 60 seconds give 1060.
        EndTime += seconds;
        if (Saved is not { } saved)
            return;
        // Without this the next HasEndTime would bring the old end back from the save.
        saved.EndTime = EndTime;
        SaveFacade.Quests.SaveQuestLine(Name, saved);
    }

    /// <summary>Asked every frame. One that nobody has accepted in its season is no longer offered.</summary>
    public virtual void TryExpireQuestline()
    {
        // Both branches leave the state they ask for, so the next frame doesn't repeat them.
        if (IsActive && CheckIfExpired())
            ExpireQuestline();
        else if (IsAvailable && QuestLineSettings.IsDisappeared)
            Withdraw();
    }

    /// <summary>The player has paid for more time.</summary>
    public void Prolong()
    {
        if (Saved is not { Cleared: false } saved)
        {
            Restart();
            return;
        }
        if (QuestLineSettings.Prolong is null)
            Log.Error(this, "Try to prolong but no prolong parameters in json, quest line =", Name);
        // The new time counts from now, not from the old end: at 5000 with 3600 seconds it ends at
        // 8600. Without prolong settings 0 seconds are added.
        int now = SynchronousDateTime.UtcNowTimeStamp;
        (saved.Expired, saved.LastProlong, saved.EndTime) = (false, now, now + (QuestLineSettings.Prolong?.DurationSec ?? 0));
        saved.Clock = OwnClock.Start();
        // Must come before Run, whose InitState takes Expired from the save.
        SaveFacade.Quests.SaveQuestLine(Name, saved);
        new TrackClusterProgressCommand(TrackClusterProgressCommand.ClusterProgressType.Prolong, this).Execute();
        // Expiry has destroyed the list, so it is set up again before Run starts its quests.
        QuestList.Init();
        Run();
        // Run has refreshed EndTime by now; before it, the reminder would be judged by the old
        // end.
        PlanReminder();
        OnQuestLineProlong?.Invoke(this);
    }

    /// <summary>More days for nothing.</summary>
    /// <exception cref="InvalidOperationException">It has never started.</exception>
    public void ForceProlong(int daysCount)
    {
        int seconds = daysCount * TokenQuestLine.SecondsOfDay;
        if (Saved is not { } saved)
            throw new InvalidOperationException($"{Name} has never started.");
        // An expired questline gets its days from now, as its old end has passed; a running one
        // gets them on top of its end.
        if (saved.Expired)
        {
            EndTime = SynchronousDateTime.UtcNowTimeStamp + seconds;
            (saved.Expired, saved.EndTime) = (false, EndTime);
            QuestList.Init();
            Run();
        }
        else
        {
            IncreaseEndTime(seconds);
        }
        SaveFacade.Quests.UpdateQuestLine(QuestLineSettings);
    }

    /// <summary>Also after a restart.</summary>
    public void TellTimeIsUp()
    {
        var exit = new ExitQuestlineCommand(Name);
        if (QuestLineSettings.Prolong is null)
        {
            QuestNeighbours.Windows.ShowExpiredForever(this, exit.Execute);
            return;
        }
        // The callback handles refusal alone; prolonging isn't done here.
        QuestNeighbours.Windows.ShowExpiredCanProlong(this, hasProlonged =>
        {
            if (!hasProlonged)
                exit.Execute();
        });
    }

    /// <summary>Never earlier than its start and its duration. Without a limit a saved end no longer counts.</summary>
    protected virtual int? GetEndTime()
    {
        if (Saved is not { EndTime: { } end } saved)
            return null;
        // The result is also written back to the record. Started at 1000 with 600 seconds, a saved
        // end of 1500 becomes 1600, while 2000 stays.
        saved.EndTime = QuestLineSettings.HasTimeLimit ? int.Max(end, saved.TimeStarted + QuestLineSettings.DurationSec) : null;
        return saved.EndTime;
    }

    /// <summary>Who is away is told before the end.</summary>
    private void PlanReminder()
    {
        if (EndTime is { } end && TimeLeft > 0)
            NotificationManager.AddQuestlineExpireNotification(Name, end);
    }

    private void ExpireQuestline()
    {
        // State and save change first, so that whoever hears the signal or the event below finds
        // the questline expired and its quests stopped.
        CurrentState = QuestLineStateEnum.Expired;
        SaveFacade.Quests.ExpireQuestLine(QuestLineSettings);
        CleanUp();
        new TrackClusterProgressCommand(TrackClusterProgressCommand.ClusterProgressType.Timeout, this).Execute();
        SignalsContext.Dispatch(QuestLineSettings.CanBeProlonged ? EventEnum.QuestLineExpiredCanProlong : EventEnum.QuestLineExpiredForever, Name);
        OnQuestLineExpired?.Invoke(this);
    }

    private void Withdraw()
    {
        // The save isn't touched: being available is not recorded there.
        CurrentState = QuestLineStateEnum.Locked;
        OnQuestLineWithdrawn?.Invoke(this);
    }

    /// <summary>The save knows none of its quests: it begins anew.</summary>
    private void Restart()
    {
        SaveFacade.Quests.ResetQuestline(Name);
        // Accept turns back at once for an active questline, so the state is put to Locked before
        // it.
        CurrentState = QuestLineStateEnum.Locked;
        QuestList.Init();
        Accept();
        BugTrack.NotifyError(BugData.Get(this).Add("Try to prolong but no quest data in save, restart quest line = " + Name));
    }
}
