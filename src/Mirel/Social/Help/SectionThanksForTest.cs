using UI.Setup.Info;
using UI.Setup.Support;

namespace UI;

/// <summary>Thanks, and asks for the player's opinion.</summary>
public sealed class SectionThanksForTest : WindowSection<ThanksForTestSetup>
{
    [Authored] private UIButtonHolder _rateButton;

    public override void InitWith(ThanksForTestSetup? setup)
    {
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
        _rateButton.GetOrInstantiate()?.InitWith(OnRate, Localization.String("mobile.thanks_for_test.rate"));
    }

    private void OnRate()
    {
        if (IsAnimating || IsClosing)
            return;
        InterfaceController.Instance.ShowWindow(EnterGameFeedback.Create(
            static text => new TrackRateCommand(TrackRateCommand.TypeAction.dislike_comment, comment: text).Execute()));
        Close();
    }
}
