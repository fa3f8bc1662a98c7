using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>Looks back at a questline. Whoever asked for the window hears once that it has closed, however that came.</summary>
public abstract class AbstractQuestlineFinishSection<TSetup> : QuestlineSection<TSetup> where TSetup : AbstractConfig
{
    /// <summary>The list grows by copies of its first one.</summary>
    [Authored] private List<QuestLinesCompleteRewardItem> _rewardList = [];

    private Action? _callback;

    protected JConfigGlobalQuestLine Config { get; private set; } = null!;

    public override void InitWith(TSetup? setup)
    {
        // Whoever has asked before gets an answer, too.
        Once.Tell(ref _callback);
        if (setup is not null)
            (Config, _callback) = (setup.Questline, GetCallback(setup));
        base.InitWith(setup);
    }

    public override void Close()
    {
        base.Close();
        SaveFacade.Quests.SetEndUnseen(Config.Self, false);
        Once.Tell(ref _callback);
    }

    protected virtual Action? GetCallback(TSetup setup) => setup.OnAccept;

    /// <summary>In place of the questline's title, which shows below it.</summary>
    protected void TellExpired()
    {
        SetHeaderText(Localization.String("mobile.window.expired.adventure.title"));
        SetSubTitle(Localization.String("mobile.window.expired.adventure.not_completed.status", "title", Localization.String(Config.Title ?? "")));
    }

    protected override void ShowRewards(List<TokenReward> rewards)
    {
        base.ShowRewards([]);
        DisableAllListItems(_rewardList);
        for (int i = 0; i < rewards.Count; i++)
        {
            var line = GetListItem(_rewardList, i);
            line.Init(rewards[i]);
            line.Owner.Active = true;
        }
    }
}

/// <summary>Its quests have paid all of it by now.</summary>
public sealed class SectionQuestLineFinish : AbstractQuestlineFinishSection<Finish>
{
    protected override bool IsToldToTheEnd => true;

    protected override void SetVariables()
    {
        ShowQuestline(Config, Localization.String(Config.Congratulation ?? ""), "mobile.window.adventure.congratulation.reward.title", Config.RewardList);
        SetSubTitle(Localization.String("mobile.congratulations"));
    }

    protected override void SetButtons() => SetMainButton(Localization.String("mobile.ok"), CloseWindowAnimated);
}

public sealed class SectionQuestLineCompleted : AbstractQuestlineFinishSection<Completed>
{
    protected override bool IsToldToTheEnd => true;

    protected override void SetVariables()
    {
        ShowQuestline(Config, Localization.String(Config.Congratulation ?? ""), "mobile.window.adventure.congratulation.reward.title", Config.RewardList);
        SetSubTitle(Localization.String("mobile.complete.adventure.complete.subtitle", "title", Localization.String(Config.Title ?? "")));
    }

    protected override void SetButtons() => SetMainButton(Localization.String("mobile.ok"), CloseWindowAnimated);
}

/// <summary>Shows what could still be won, with more time.</summary>
public sealed class SectionQuestLineExpiredCanProlong : AbstractQuestlineFinishSection<ExpiredCanProlong>
{
    private bool _hasProlonged;

    protected override Action? GetCallback(ExpiredCanProlong setup)
    {
        _hasProlonged = false;
        return () => setup.OnChoice?.Invoke(_hasProlonged);
    }

    protected override void SetVariables()
    {
        ShowQuestline(Config, Localization.String("mobile.window.expired.adventure.description"), "mobile.window.expired.adventure.reward_if_completed.title", Config.RewardList);
        TellExpired();
    }

    protected override void SetButtons()
    {
        if (Manager.FindQuestLine(Config.Self) is { QuestLineSettings.Prolong: { } prolong } questLine)
            SetMainButton($"{Localization.String("ui.questline.prolong")} <sprite=0> {prolong.Price}", () => Prolongation.Offer(questLine, CloseProlonged));
        else
            SetMainButton(Localization.String("mobile.ok"), CloseWindowAnimated);
    }

    private void CloseProlonged()
    {
        _hasProlonged = true;
        Close();
    }
}

public sealed class SectionQuestLineExpiredForever : AbstractQuestlineFinishSection<ExpiredForever>
{
    protected override Action? GetCallback(ExpiredForever setup) => setup.OnClose;

    protected override void SetVariables()
    {
        ShowQuestline(Config, Localization.String("mobile.window.expired.event.description"), "reward", []);
        TellExpired();
    }

    protected override void SetButtons() => SetMainButton(Localization.String("mobile.ok"), CloseWindowAnimated);
}
