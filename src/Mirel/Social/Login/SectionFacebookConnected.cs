using Kernova.Social;
using NewUISystem.Items;
using UI.Setup.Social;
using Viral;

namespace UI;

/// <summary>The player is logged in, and takes what there is for it.</summary>
public sealed class SectionFacebookConnected : WindowSection<FacebookConnected>
{
    [Authored] private UIButtonHolder _buttonWithReward;
    [Authored] private UIButtonHolder _buttonWithoutReward;
    [Authored] private Text _description;
    [Authored] private Text _rewardText;
    [Authored] private RewardImageItem _reward;
    [Authored] private AnimatedCheckMark _checkMark;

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
