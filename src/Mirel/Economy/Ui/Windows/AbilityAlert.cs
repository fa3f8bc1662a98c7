using UI.Setup.Receive;

namespace UI;

public sealed class AbilityAlert : BaseAlert<AbilityAlertSetup>
{
    [Authored] private UIButtonHolder _buttonHolder;
    [Authored] private AbilityIcon _icon;
    [Authored] private Text _description;

    public override void InitWith(AbilityAlertSetup? setup)
    {
        if (setup is not null)
        {
            _icon.SetIcon(setup.Token);
            _buttonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.ok"));
            _description.Value = Localization.String("ability_lives.offer.description", "time", setup.Token.GetDurationInHours());
        }
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
    }

    protected override void CleanUpListeners() => _buttonHolder.GetOrInstantiate()?.ClearListeners();
}
