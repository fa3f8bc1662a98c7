using KontagentCustomEvents;
using UI.Setup.Ads;

namespace UI;

/// <summary>
/// The player chooses one of the chests. Whichever it is, it has what the film has brought, and the others then show what was
/// in them. Who leaves without choosing gets it as well. As long as there are films, the next one is offered.
/// </summary>
public sealed class SectionAdsReward : AbstractWindowWithReward<AdsReward>
{
    public const int ChestsCount = 3;

    /// <summary>Seconds until the other chests open.</summary>
    private const float Suspense = 1;

    [Authored] private List<AdsChestItem> _chestsList = [];
    [Authored] private UIButtonHolder _takeButtonHolder;

    private TokenReward? _dropTargetItem;
    private AdsChestItem? _chosen;
    private bool _areOthersOpen;
    private bool _isGiven;
    private bool _isTaken;

    public override void InitWith(AdsReward? setup)
    {
        base.InitWith(setup);
        (_dropTargetItem, _chosen, _areOthersOpen) = (setup?.DropTargetItem, null, false);
        SetHeaderText(Localization.String("ads.rewardwindow.title"));
        _chestsList.ForEach(chest => chest.Init(OnChosen));
        _takeButtonHolder.SetActive(false);
    }

    /// <summary>A closed game pays at its next start, a closed window now.</summary>
    public override void Close()
    {
        Give(isShownByWindow: false);
        base.Close();
    }

    /// <summary>Another window may have covered this one before its buttons were there.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_chosen.Alive() is { } chosen && !_takeButtonHolder.Owner.Active)
            StartRoutine(OpenOthers(chosen));
    }

    protected override void OnDestroySection()
    {
        if (_isTaken && AdsVideoManager.Instance.IsVideoAvailable())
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
        _chosen = chosen;
        StartRoutine(OpenOthers(chosen));
    }

    private void Give(bool isShownByWindow)
    {
        if (_isGiven || _dropTargetItem is not { } reward)
            return;
        _isGiven = true;
        AdsVideoManager.Instance.GiveBonus(reward, isShownByWindow);
    }

    private IEnumerator<Wait> OpenOthers(AdsChestItem chosen)
    {
        if (!_areOthersOpen)
        {
            yield return Wait.RealSeconds(Suspense);
            _areOthersOpen = true;
            ShowGoodies([.. _chestsList.Where(chest => chest != chosen)]);
        }
        yield return Wait.RealSeconds(Suspense / 2);
        _takeButtonHolder.SetActive(true);
        _takeButtonHolder.GetOrInstantiate()?.InitWith(CloseClick, Localization.String("ui.ads.button.take"));
    }

    private void ShowGoodies(List<AdsChestItem> chests)
    {
        var goodies = AdsVideoManager.AdsBonuses.GetGoodiesForRemainingChests(chests.Count, _dropTargetItem!);
        if (goodies.Count < chests.Count)
            Log.Error(this, "Not enough reward for slots");
        for (int i = 0; i < chests.Count; i++)
            chests[i].Open(goodies.ElementAtOrDefault(i));
    }

    private void CloseClick()
    {
        _isTaken = true;
        CloseWindowAnimated();
    }
}
