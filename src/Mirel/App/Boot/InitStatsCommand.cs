namespace Initialization;

/// <summary>
/// Makes the player's statistics ready. For a save from a version without them, it first gathers what can still be known:
/// from the server, the purses and the quests.
/// </summary>
public sealed class InitStatsCommand(IReceivedStatistics received) : AbstractPhaseCommand(M3PhaseName.INIT_STATS)
{
    private readonly Dictionary<StatParam, object> _params = [];

    protected override void ExecInternal()
    {
        bool isGathering = !SaveFacade.Stats.Exists && !SaveFacade.IsFirstGameSession;
        if (isGathering)
        {
            AddFromServer();
            AddFromSave();
            AddFromQuests(
                JConfigGlobalQuestsInfo.Instance, ConfigManager.GetConfigOrDefault<JConfigMonetizationQuests>(JConfigMonetizationQuests.CONFIG_NAME));
            SaveFacade.Stats.UpdateFrom(_params);
        }
        Stats.Start();
        if (isGathering)
            SaveFacade.Stats.Write();
        else
            Track(TypeSourceStat.NO_REQ);
        NotifySuccess();
    }

    public override void NotifyComplete()
    {
        _params.Clear();
        Stats.SetReady();
        Stats.SetParam(StatParam.last_session_finish_time, SaveFacade.Instance.LoadedTimeStamp);
        base.NotifyComplete();
    }

    private static void Track(TypeSourceStat source) => new TrackUserStatsCommand(source, SaveFacade.Stats.CloneParams()).Execute();

    private void AddFromServer()
    {
        if (received.Take() is not { } told)
            return;
        Track(told.Count > 0 ? TypeSourceStat.GET_DATA : TypeSourceStat.REQ_NO_DATA);
        foreach (var (name, value) in told)
        {
            if (Stats.Find(name) is { } param)
                _params[param] = value;
            else
                LogError("Recieved param not found in StatParam enum, key =", name);
        }
    }

    private void AddFromSave()
    {
        var player = SaveFacade.UserInfo;
        _params.Remove(StatParam.last_act_time);
        if (player.Timestamp is { } lastSaved)
            _params[StatParam.last_act_time] = lastSaved;
        _params[StatParam.hard_balance] = player.Real.Count;
        _params[StatParam.coin_balance] = player.Coins.Count;
    }

    private void AddFromQuests(JConfigGlobalQuestsInfo questlines, JConfigMonetizationQuests counted)
    {
        var main = FindSaved(questlines.MainLines);
        var side = FindSaved(questlines.SideLines);
        _params[StatParam.m_mquests] = CountCompleted(main, counted.MainLines);
        _params[StatParam.s_mquests] = CountCompleted(side, counted.SideLines);
        _params[StatParam.s_finishes] = side.Count(static line => line.Completed);
        _params[StatParam.s_starts] = side.Count;
        _params[StatParam.s_timeouts] = side.Count(static line => line.Expired);
        _params[StatParam.s_prolongs] = side.Count(static line => line.LastProlong != 0);
    }

    private static List<TokenCachedQuestLine> FindSaved(List<TokenQuestLine> questlines) =>
        [.. questlines.Select(static line => SaveFacade.Quests.GetQuestLine(line.Item)).OfType<TokenCachedQuestLine>()];

    private static int CountCompleted(List<TokenCachedQuestLine> questlines, List<string> counted) =>
        questlines.Sum(line => line.Quests.Count(quest => quest.Value.Completed && counted.Contains(quest.Key)));
}
