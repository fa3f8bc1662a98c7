using Kernova.Social;
using KontagentCustomEvents;
using UI.Setup.Receive;

namespace Viral;

/// <summary>Gives the player what there is for a step into a network, once. It never counts as a success.</summary>
public abstract class AbstractSocialRewardCommand(SocialType socialType, SocialRewardType rewardType) : AbstractCommand
{
    private TokenReward? _reward;

    protected SocialType SocialType { get; } = socialType;

    protected override void ExecInternal()
    {
        if (ViralModel.Instance.IsInitComplete && !SaveFacade.MiscInfo.IsSocialRewardReceived(rewardType, SocialType) && GetReward() is { } reward)
        {
            Accept(reward);
            ShowRewardReceivedWindow();
        }
        TerminateSafe();
    }

    protected virtual void ShowRewardReceivedWindow()
    {
        if (_reward is not null)
            InterfaceController.Instance.ShowWindow(FlyingReward.Create([_reward], null));
    }

    protected abstract TokenReward? GetReward();

    /// <summary>As reports name it.</summary>
    protected abstract PrizeSourceType GetPrizeSourceType();

    private void Accept(TokenReward reward)
    {
        _reward = reward;
        SaveFacade.Instance.KeepTogether(() =>
        {
            PortfolioManager.Instance.AddItemWithoutDrop(reward, ItemTypeEnum.PRIZE);
            SaveFacade.MiscInfo.SaveSocialReward(rewardType, SocialType);
        });
        new TrackInventoryReceivePrizeListCommand<TokenReward>([reward], GetPrizeSourceType(), SocialFacade.UserData(SocialType.FB)?.ID ?? "").Execute();
    }
}

public sealed class RewardForLoginCommand(SocialType socialType) : AbstractSocialRewardCommand(socialType, SocialRewardType.Login)
{
    protected override TokenReward? GetReward() => ViralModel.Instance.GetRewardForLogin(SocialType);

    protected override PrizeSourceType GetPrizeSourceType() => SocialType == SocialType.VK ? PrizeSourceType.add_vk_id : PrizeSourceType.add_fb_id;

    /// <summary>Where a window tells of the login, the reward flies from there.</summary>
    protected override void ShowRewardReceivedWindow()
    {
        if (SocialFacade.Behaviour(SocialType) is not { HasConnectCompleteWindow: true })
            base.ShowRewardReceivedWindow();
    }
}

public sealed class RewardForJoinGroupCommand(SocialType socialType) : AbstractSocialRewardCommand(socialType, SocialRewardType.JoinGroup)
{
    protected override TokenReward? GetReward() => ViralModel.Instance.GetRewardForJoinGroup(SocialType);

    protected override PrizeSourceType GetPrizeSourceType() => SocialType == SocialType.VK ? PrizeSourceType.vk_join_group : PrizeSourceType.fb_join_group;
}
