namespace Mirel.Economy;

public sealed partial class PortfolioManager
{
    private const string LivesParam = nameof(StatParam.lives_count);

    public event Action<int>? OnLivesChanged;

    /// <summary>Gifts can bring it above the most that come back by themselves.</summary>
    public int LivesAmount
    {
        get => SaveFacade.UserInfo.Lives ?? Rules.MaxCount;
        private set
        {
            if (value == LivesAmount)
                return;
            SaveFacade.UserInfo.Lives = value;
            SaveFacade.Stats.SetParam(LivesParam, value);
            Dispatch(EventEnum.GameParam, LivesParam, 1);
            foreach (var listener in Delegate.EnumerateInvocationList(OnLivesChanged))
                EngineLog.Guard((listener, value), static call => call.listener(call.value));
        }
    }

    /// <summary>When the next life comes back, in Unix seconds.</summary>
    public int LifeRestoreTime
    {
        get => SaveFacade.UserInfo.LifeRestoreTime is > 0 and var time ? time : Now;
        set => SaveFacade.UserInfo.LifeRestoreTime = value;
    }

    public bool IsLiveRestoring => LivesAmount < Rules.MaxCount;

    public bool HasLives => LivesAmount > 0 || AbilitiesManager.Instance.IsEndlessLives;

    private static TokeLives Rules => ConfigMatch3.Instance.Lives;

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    public int GetLivesCount() => LivesAmount;

    /// <summary>Gives back the lives that are due. Whoever shows lives calls it.</summary>
    public void UpdateLivesRestore()
    {
        if (!IsLiveRestoring)
            return;
        // Nobody waits longer than one life takes, even after the clock was set back.
        LifeRestoreTime = int.Min(LifeRestoreTime, Now + Rules.RestoreTimeInSeconds);
        while (IsLiveRestoring && LifeRestoreTime < Now)
        {
            LifeRestoreTime += Rules.RestoreTimeInSeconds;
            LivesAmount++;
        }
    }

    /// <summary>For a lost level.</summary>
    public void SpendLife()
    {
        if (AbilitiesManager.Instance.IsEndlessLives)
            return;
        UpdateLivesRestore();
        if (!IsLiveRestoring)
            LifeRestoreTime = Now + Rules.RestoreTimeInSeconds;
        // Endless lives can end during a level that was begun without any.
        LivesAmount = int.Max(LivesAmount - 1, 0);
        PlanNotice();
    }

    /// <summary>For a level that was left, at the time when it was begun. After a while the life would be back already.</summary>
    public void TrySpendLifeAtTimestamp(int spendTimestamp)
    {
        if (AbilitiesManager.Instance.IsEndlessLives)
            return;
        if (IsLiveRestoring)
        {
            SpendLife();
            return;
        }
        int left = Rules.RestoreTimeInSeconds - (Now - spendTimestamp);
        if (left < 0)
            return;
        LifeRestoreTime = Now + left;
        LivesAmount--;
        PlanNotice();
    }

    public void SetLives(int count)
    {
        LivesAmount = count;
        if (count == Rules.MaxCount)
            LifeRestoreTime = Now;
        PlanNotice();
    }

    /// <summary>On the device, for when all lives are back.</summary>
    private void PlanNotice()
    {
        NotificationManager.RemoveM3LivesRestored();
        if (IsLiveRestoring)
            NotificationManager.AddM3LivesRestored((LifeRestoreTime + (Rules.MaxCount - LivesAmount - 1) * Rules.RestoreTimeInSeconds).UnixTimeStampToDateTime());
    }
}
