using Kernova.Social;
using NewUISystem.Items;
using UI.Setup.Social;
using Viral;

namespace UI;

/// <summary>Invites the player to the group.</summary>
public sealed class SectionFBJoinGroup : QuestionSection<JoinGroupWithReward>
{
    [Authored] private UIButtonHolder _joinButton;
    [Authored] private Text _plankHeaderPro;
    [Authored] private Text _plankTextPro;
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
        _joinButton.GetOrInstantiate()?.InitWith(Accept, Localization.String("mobile.fb.button.join"));
        new TrackSocialActionCommand(SocialAction.GroupOpenPrompt, SocialType.FB).Execute();
    }

    private void Accept()
    {
        SocialRewardView.LetFlyFrom(_rewardHolder);
        SayYes();
    }
}
