using KontagentCustomEvents;
using Mirel.App;
using Mirel.Economy;
using Mirel.LiveOps;
using UI.Setup.Ads;

namespace UI;

/// <summary>
/// The player chooses one of the chests. Whichever it is, it has what the film has brought, and the others then show what was
/// in them. Who leaves without choosing gets it as well.
/// </summary>
public sealed class SectionAdsReward : AbstractWindowWithReward<AdsReward>
{
    public const int ChestsCount = 3;

    /// <summary>Seconds until the other chests open.</summary>
    private const float Suspense = 1;

    [Authored] private List<AdsChestItem> _chestsList = [];
    [Authored] private UIButtonHolder _takeButtonHolder = null!;
    [Authored] private UIButtonHolder _moreButtonHolder = null!;

    private TokenReward? _dropTargetItem;
    private bool _isGiven;
    private bool _isMoreWanted;

    public override void InitWith(AdsReward? setup)
    {
        base.InitWith(setup);
        _dropTargetItem = setup?.DropTargetItem;
        SetHeaderText(Localization.String("ads.rewardwindow.title"));
        _chestsList.ForEach(chest => chest.Init(OnChosen));
        _takeButtonHolder.SetActive(false);
        _moreButtonHolder.SetActive(false);
    }

    /// <summary>A closed game pays at its next start, a closed window now.</summary>
    public override void Close()
    {
        Give(isShownByWindow: false);
        base.Close();
    }

    protected override void OnDestroySection()
    {
        if (_isMoreWanted)
            Loom.QueueOnMainThread(static () => InterfaceController.Instance.ShowWindow(AdsStart.Create(isFirstOpen: false)));
    }

    private void OnChosen(AdsChestItem chosen)
    {
        if (_dropTargetItem is not { } reward || _isGiven)
            return;
        new TrackAdFairyConversionCommand(AdFairyAction.CLICK_ON_CHEST).Execute();
        _chestsList.ForEach(static chest => chest.DisableChest());
        Give(isShownByWindow: true);
        SetHeaderText("");
        AudioManager.PlaySound(SoundEnum.AdsReward);
        chosen.OpenWithReward(reward);
        if (chosen.Reward.Alive() is { } view)
            RewardsList.Add(view);
        StartRoutine(OpenOtherChests(chosen, reward));
    }

    private void Give(bool isShownByWindow)
    {
        if (_isGiven || _dropTargetItem is not { } reward)
            return;
        _isGiven = true;
        AdsVideoManager.Instance.GiveBonus(reward, isShownByWindow);
    }

    private IEnumerator<Wait> OpenOtherChests(AdsChestItem chosen, TokenReward reward)
    {
        yield return Wait.RealSeconds(Suspense);
        var goodies = AdsVideoManager.AdsBonuses.GetGoodiesForRemainingChests(_chestsList.Count - 1, reward);
        int next = 0;
        foreach (var chest in _chestsList)
        {
            if (chest == chosen)
                continue;
            if (next >= goodies.Count)
                Log.Error(this, "Not enough reward for slots");
            chest.Open(goodies.ElementAtOrDefault(next++));
        }
        yield return Wait.RealSeconds(Suspense / 2);
        ShowButton(_takeButtonHolder, "ui.ads.button.take", CloseWindowAnimated);
        if (AdsVideoManager.Instance.IsVideoAvailable())
            ShowButton(_moreButtonHolder, "ui.ads.button.watchmore", WatchMore);
    }

    private static void ShowButton(UIButtonHolder holder, string caption, Action action)
    {
        holder.SetActive(true);
        holder.GetOrInstantiate()?.InitWith(action, Localization.String(caption));
    }

    private void WatchMore()
    {
        _isMoreWanted = true;
        CloseWindowAnimated();
    }
}
