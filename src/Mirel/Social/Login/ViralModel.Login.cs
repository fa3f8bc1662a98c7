using Kernova.Social;
using UI;
using UI.Setup.Social;

namespace Viral;

/// <summary>What the player gets for logging in, and when the game offers it by itself.</summary>
public sealed partial class ViralModel
{
    /// <summary>What is still to happen before the login is offered.</summary>
    private List<TokenEvent> _eventsToCome = [];
    private EventChecker? _eventChecker;
    private bool? _isNeedVkontakteSocial;

    /// <summary>What the player is to see in this session, once nothing else is going on.</summary>
    private Action? _offer;

    /// <summary>Of the players' group.</summary>
    public string FbAppPageUrl => _configViral?.FbAppPageUrl is { Length: > 0 } page ? page
        : BuildSettings.PartnerServer.Length > 0 ? BuildSettings.PartnerServer + "social/group" : "";

    /// <summary>Where the player lives another network is more usual.</summary>
    public bool IsNeedVkontakteSocial =>
        _configViral?.VkCountryCodes is { } countries && (_isNeedVkontakteSocial ??= countries.Contains(NativeHelper.GetCountryCode()));

    public bool UseLivesExchangeWithFriends => _configViral is { UseLivesExchangeWithFriends: true };

    /// <summary>The player has come far enough, and the login still brings something.</summary>
    public bool IsNeedShowSocialRewardButton =>
        (IsNeedVkontakteSocial || !IsRewardForLoginReceived(SocialType.FB))
        && (SaveFacade.MiscInfo.IsSocialRewardReceived(SocialRewardType.Login, SocialType.VK) || !HasPendingActivationEvents());

    public TokenReward? GetRewardForLogin(SocialType network) => _configViral?.GetLoginReward(network);

    public TokenReward? GetRewardForJoinGroup(SocialType network) => _configViral?.GetGroupReward(network);

    /// <summary>Also where there is none.</summary>
    public bool IsRewardForLoginReceived(SocialType network) =>
        GetRewardForLogin(network) is null || SaveFacade.MiscInfo.IsSocialRewardReceived(SocialRewardType.Login, network);

    /// <inheritdoc cref="IsRewardForLoginReceived"/>
    public bool IsRewardForJoinGroup(SocialType network) =>
        GetRewardForJoinGroup(network) is null || SaveFacade.MiscInfo.IsSocialRewardReceived(SocialRewardType.JoinGroup, network);

    /// <summary>The player has not come far enough for the offer.</summary>
    public bool HasPendingActivationEvents()
    {
        if (_eventsToCome.Count > 0)
            ChangeEventContext.CheckActivationEvent(_eventsToCome);
        return _eventsToCome.Count > 0;
    }

    /// <summary>Offers the login once in a few sessions, until the player has taken the reward for it.</summary>
    public void CheckAutostartLoginWindow(SocialType network)
    {
        if (_configViral is not { AutoShowLoginOnStart: true } rules || HasPendingActivationEvents()
            || IsRewardForLoginReceived(network) || SocialFacade.IsSessionOpened(network))
        {
            return;
        }
        var player = SaveFacade.UserInfo;
        bool isVk = network == SocialType.VK;
        int sessions = isVk ? player.VKInviteSessionsCount : player.FBInviteSessionsCount;
        int each = isVk ? rules.VKInviteRepeatEachXSession : rules.FBInviteRepeatEachXSession;
        if (each >= 1 && sessions % each == 0)
            _offer = OfferLogin;
        if (isVk)
            player.VKInviteSessionsCount++;
        else
            player.FBInviteSessionsCount++;
    }

    /// <summary>Whoever has had the reward meanwhile sees nothing.</summary>
    public void ShowOffer()
    {
        if (!IsRewardForLoginReceived(SocialType.FB))
            Once.Tell(ref _offer);
    }

    private void OfferLogin()
    {
        if (!IsNeedVkontakteSocial)
            UISocialController.OpenFbReward();
    }

    /// <summary>The player had logged in, and the game ended before the reward.</summary>
    private static void ShowReward() => InterfaceController.Instance.ShowWindow(
        FacebookConnected.Create(static () => new RewardForLoginCommand(SocialType.FB).Execute(), isRewardReceived: false));

    private void InitEventChecker()
    {
        _eventsToCome = _configViral?.ActivationEvents?.CloneList() ?? [];
        if (!HasPendingActivationEvents())
            return;
        _eventChecker = new EventChecker();
        _eventChecker.Init(_eventsToCome, OnActivationEvents);
    }

    private void OnActivationEvents()
    {
        _eventChecker?.CleanUp();
        _eventChecker = null;
        CheckAutostartLoginWindow(SocialType.FB);
    }
}
