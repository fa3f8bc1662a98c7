using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>Explains the navigation, and leads back there.</summary>
public sealed class SectionQuestlineNavigationInfo : WindowSection<NavigationInfo>
{
    [Authored] private UIButtonHolder _buttonHolder;

    public override void InitWith(NavigationInfo? setup)
    {
        base.InitWith(setup);
        new TrackOpenInfoWindowCommand("sq").Execute();
    }

    public override void Close()
    {
        base.Close();
        InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Navigation.Create());
    }

    protected override void SetButtons() => _buttonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.ok"));
}
