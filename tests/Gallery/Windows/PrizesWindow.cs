using Kernova.UI;
using Mirel.Economy;
using NewUISystem.Items;
using UI;
using UI.Setup.Message;

namespace Gallery;

/// <summary>Its rewards appear one after another, and fly out when it closes.</summary>
public sealed class PrizesWindow : AbstractWindowWithReward<RewardItemList>
{
    private const float Interval = 0.12f;

    public static void Open(List<TokenReward> prizes)
    {
        var window = Assets.Get<SceneObject>("gallery/prizes")!.Copy(InterfaceController.Instance.WindowCanvas!.Owner).Add<PrizesWindow>();
        window.Init(RewardItemList.Create(prizes, null));
        window.Show();
    }

    protected override void UpdateWaitingVisual(bool isWaiting)
    {
        base.UpdateWaitingVisual(isWaiting);
        Owner.Find("Panel/Take")!.Active = !isWaiting;
    }

    public override void InitWith(RewardItemList? setup)
    {
        Background = Owner.Find("Background")!.Get<UIWindowBackground>();
        ButtonClose = Owner.Find("Panel/Close")!.Get<Button>();
        Owner.Find("Panel/Take")!.Get<Button>()!.Click.Add(OnCloseButtonPressed);
        base.InitWith(setup);
        RewardsList.AddRange(Owner.Find("Panel/Rewards")!.Get<CreatorWithCenteredUIItemsList>()!.Create(setup!.Items));
        Owner.Find("Panel/Amount")!.Get<AdsRewardItem>()!.SetAmount(RewardsList.Count);
        for (int i = 0; i < RewardsList.Count; i++)
        {
            RewardsList[i].SetActive(false);
            Game.Current.Routines.Start(Appear(RewardsList[i], 0.25f + i * Interval));
        }
    }

    /// <summary>By the frames: pictures are taken faster than time passes.</summary>
    private static IEnumerator<Wait> Appear(RewardImageItem view, float delay)
    {
        yield return Wait.RealSeconds(delay);
        if (!view.IsDestroyed)
            view.Animate(null);
    }
}
