using Kernova.Analytics;
using Kernova.Social;

namespace Viral;

public enum SocialAction
{
    LoginOpenPrompt = 0,
    LoginStarted = 1,
    LoginFailed = 2,
    LoginSuccess = 3,
    GroupOpenPrompt = 4,
    GroupJoinStarted = 5,
}

/// <summary>A step on the player's way into a network or its group.</summary>
public sealed class TrackSocialActionCommand(SocialAction action, SocialType network) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO)
    {
        evtVO.eventName = action switch
        {
            SocialAction.LoginOpenPrompt => "id_open",
            SocialAction.LoginStarted => "try_login",
            SocialAction.LoginFailed => "fail_login",
            SocialAction.LoginSuccess => "login",
            SocialAction.GroupOpenPrompt => "group_open",
            _ => "try_join",
        };
        (evtVO.subtype1, evtVO.subtype2) = ("ui", "socnet");
    }

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (action is SocialAction.LoginSuccess or SocialAction.GroupOpenPrompt or SocialAction.GroupJoinStarted
            && SocialFacade.UserData(network) is { } user)
        {
            data["social_id"] = user.ID;
        }
        data["socnet"] = network == SocialType.VK ? "vk" : "fb";
    }
}

/// <summary>A life was asked for, or one has arrived.</summary>
/// <param name="friend">Who was asked, or who has sent it.</param>
public sealed class TrackLivesExchangeCommand(SocialType network, TrackLivesExchangeCommand.ExchangeAction action, string friend) : AbstractTrackCommand
{
    private readonly string _player = SocialFacade.UserData(network)?.ID ?? "";

    public enum ExchangeAction
    {
        receive = 0,
        send = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{action}", "ui", "lives_exchange");

    protected override void BaseFillData(AnalyticsGameDataVO data) =>
        (data["receiver"], data["sender"]) = action == ExchangeAction.receive ? (_player, friend) : (friend, _player);
}
