using Kernova.Social;
using NewUISystem.Items;
using UI.Setup.Social;
using Viral;

namespace UI;

/// <summary>Offers the login and shows what it brings.</summary>
public sealed class SectionConnectSocial : QuestionSection<Connect>
{
    [Authored] private UIButtonHolder _connectButton;
    [Authored] private Text _headerTextTop;
    [Authored] private Text _headerTextBottom;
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
        _connectButton.GetOrInstantiate()?.InitWith(Accept, Localization.String("mobile.fb.connect.button"));
        new TrackSocialActionCommand(SocialAction.LoginOpenPrompt, _socialType).Execute();
    }

    private void Accept()
    {
        SocialRewardView.LetFlyFrom(_rewardHolder);
        SayYes();
    }
}
