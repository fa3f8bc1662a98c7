using System.Globalization;
using Kernova.Social;
using Mirel.Economy;
using NewUISystem.Items;
using UI.Setup;
using UI.Setup.Social;
using Viral;

namespace UI;

/// <summary>What is told once, however often the player presses and whatever closes the window.</summary>
public sealed class OneAnswer
{
    private Action<bool>? _callback;

    /// <summary>Somebody who still waits has been refused.</summary>
    public void Expect(Action<bool>? callback)
    {
        Give(isYes: false);
        _callback = callback;
    }

    public void Give(bool isYes)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke(isYes);
    }
}

/// <summary>Asks something that only its button answers with yes; whatever else closes it means no.</summary>
public abstract class QuestionSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    private readonly OneAnswer _answer = new();

    public override void Close()
    {
        base.Close();
        _answer.Give(isYes: false);
    }

    public override void Destroy()
    {
        base.Destroy();
        _answer.Give(isYes: false);
    }

    protected void ExpectAnswer(Action<bool>? callback) => _answer.Expect(callback);

    protected void SayYes()
    {
        if (IsAnimating || IsClosing)
            return;
        _answer.Give(isYes: true);
        CloseWindowAnimated();
    }
}

/// <summary>Offers the login and shows what it brings.</summary>
public sealed class SectionConnectSocial : QuestionSection<Connect>
{
    [Authored] private UIButtonHolder _connectButton = null!;
    [Authored] private Text _headerTextTop = null!;
    [Authored] private Text _headerTextBottom = null!;
    [Authored] private UIRewardItemHolder? _rewardHolder;
    [Authored] private string _headerTextTopVkLocalizationKey = "mobile.vk.connect.linkaccount";
    [Authored] private string _headerTextTopFbLocalizationKey = "mobile.fb.connect.linkaccount";
    [Authored] private string _headerTextBottomLocalizationKey = "mobile.fb.connect.getcrystals";

    private SocialType _socialType;

    public override bool IsReusable => true;

    public override void InitWith(Connect? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        SetHeaderText(setup.WindowTitle);
        _socialType = setup.SocialType;
        ExpectAnswer(setup.Callback);
        var reward = ViralModel.Instance.GetRewardForLogin(_socialType);
        _headerTextTop.Value = Localization.String(_socialType == SocialType.VK ? _headerTextTopVkLocalizationKey : _headerTextTopFbLocalizationKey);
        _headerTextBottom.Value = Localization.String(_headerTextBottomLocalizationKey, "n", SocialRewardView.CountOf(reward));
        SocialRewardView.Show(_rewardHolder, reward);
        _connectButton.GetOrInstantiate()?.InitWith(SayYes, Localization.String("mobile.fb.connect.button"));
        new TrackSocialActionCommand(SocialAction.LoginOpenPrompt, _socialType).Execute();
    }
}

/// <summary>Invites the player to the group.</summary>
public sealed class SectionFBJoinGroup : QuestionSection<JoinGroupWithReward>
{
    [Authored] private UIButtonHolder _joinButton = null!;
    [Authored] private Text _plankHeaderPro = null!;
    [Authored] private Text _plankTextPro = null!;
    [Authored] private UIRewardItemHolder? _rewardHolder;

    public override void InitWith(JoinGroupWithReward? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        SetHeaderText(setup.WindowTitle);
        ExpectAnswer(setup.CallBack);
        var reward = ViralModel.Instance.GetRewardForJoinGroup(SocialType.FB);
        _plankHeaderPro.Value = Localization.String("mobile.fb.join.description");
        _plankTextPro.Value = Localization.String("mobile.fb.join.reward", "n", SocialRewardView.CountOf(reward));
        SocialRewardView.Show(_rewardHolder, reward);
        _joinButton.GetOrInstantiate()?.InitWith(SayYes, Localization.String("mobile.fb.button.join"));
        new TrackSocialActionCommand(SocialAction.GroupOpenPrompt, SocialType.FB).Execute();
    }
}

/// <summary>The player is logged in, and takes what there is for it.</summary>
public sealed class SectionFacebookConnected : WindowSection<FacebookConnected>
{
    [Authored] private UIButtonHolder _buttonWithReward = null!;
    [Authored] private UIButtonHolder _buttonWithoutReward = null!;
    [Authored] private Text _description = null!;
    [Authored] private Text _rewardText = null!;
    [Authored] private RewardImageItem _reward = null!;
    [Authored] private AnimatedCheckMark _checkMark = null!;

    private FacebookConnected? _windowSetup;
    private Action? _onClose;

    private bool HasReward => _windowSetup is { IsRewardReceived: false } && ViralModel.Instance.GetRewardForLogin(SocialType.FB) is not null;

    public override void InitWith(FacebookConnected? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        SetHeaderText(setup.WindowTitle);
        (_windowSetup, _onClose) = (setup, setup.OnClose);
        _description.Value = Localization.String("mobile.fb.connected.text");
        SocialFacade.Get(SocialType.FB).GetUserData(user =>
        {
            if (_description.IsAlive() && user?.Name is { Length: > 0 } name)
                _description.Value = Localization.String("mobile.fb.connected.name", "name", name);
        });
        _rewardText.Value = Localization.String(HasReward ? "mobile.fb.connected.reward" : "mobile.fb.connected.received");
        _checkMark.ShowWithoutAnimation(setup.IsRewardReceived);
        if (ViralModel.Instance.GetRewardForLogin(SocialType.FB) is { } reward)
            _reward.SetImageAndCount(reward, isNeedShowCount: true);
        else
            _reward.SetActive(false);
        _buttonWithReward.SetActive(!setup.IsRewardReceived);
        _buttonWithoutReward.SetActive(setup.IsRewardReceived);
        _buttonWithReward.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.fb.connected.take"));
        _buttonWithoutReward.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.ok"));
    }

    /// <summary>The reward flies while the window goes.</summary>
    public override void CloseWindowAnimated()
    {
        if (IsAnimating || IsClosing)
            return;
        bool isFlying = HasReward && _onClose is not null;
        Once.Tell(ref _onClose);
        if (isFlying)
            _reward.CollectAnimated(null, animationDelay: 0);
        base.CloseWindowAnimated();
    }

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onClose);
    }

    protected override void OnWindowShowAnimationComplete()
    {
        base.OnWindowShowAnimationComplete();
        if (_windowSetup is { IsRewardReceived: false })
            _checkMark.Animate(null);
    }
}

internal static class SocialRewardView
{
    public static string CountOf(TokenReward? reward) => (reward?.Value ?? 0).ToString(CultureInfo.InvariantCulture);

    /// <summary>Without a reward its place stays empty.</summary>
    public static void Show(UIRewardItemHolder? holder, TokenReward? reward)
    {
        if (holder.Alive() is not { } place)
            return;
        place.Owner.Active = reward is not null;
        if (reward is not null)
            place.GetOrInstantiate()?.SetImageAndCount(reward, isNeedShowCount: true);
    }
}
