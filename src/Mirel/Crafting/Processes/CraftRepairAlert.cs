using UI.Setup.Making;

namespace Mirel.Crafting;

/// <summary>Shows how long a craft or a repair still takes. Who can't wait speeds it up.</summary>
public sealed class CraftRepairAlert : FancyAlert<MakingProgress>, IProgressReceiver
{
    [Authored] private UIButtonHolder _speedUpButton;
    [Authored] private UIButtonHolder _okButton;
    [Authored] private UITimerPanelHolder _timer;
    [Authored] private Text? _timerDescription;

    private MakingProgress? _setup;
    private int? _shownSeconds;

    public override void InitWith(MakingProgress? setup)
    {
        (_setup, _shownSeconds) = (setup, null);
        base.InitWith(setup);
        if (setup is null)
            return;
        setup.ProgressProvider.SubscribeOnProgress(this);
        SetHeaderText(Localization.String(setup.Type == CraftType.CRAFT ? "mobile.window.craft.title" : "mobile.window.repair.title"));
        SetTopDescription(setup.WindowTitle);
        if (setup.Icon is { } icon)
            ShowIcon(icon);
        _speedUpButton.GetOrInstantiate()?.InitWith(OnForceCraftPressed, Localization.String("acceleration"));
        if (setup.SpeedUpPrice is { Value: > 0 } price)
            _speedUpButton.GetOrInstantiate()?.SetIconAndCount(price.Value, withDescription: true, iconIndex: 0);
        _okButton.GetOrInstantiate()?.InitWith(OnOkPressed, Localization.String("mobile.ok"));
        if (_timerDescription.Alive() is { } description)
            description.Value = Localization.String("ui.window.craft.process.description");
    }

    public void OnTimerProgress(int secondsLeft, TokenPriceCurrency speedUpPrice)
    {
        if (_shownSeconds == secondsLeft)
            return;
        _shownSeconds = secondsLeft;
        _timer.GetOrInstantiate()?.SetText(StringFormatter.GetFormattedTime(secondsLeft, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays));
    }

    public void OnProgressEnded() => Close();

    protected override void CleanUpListeners()
    {
        base.CleanUpListeners();
        _speedUpButton.GetOrInstantiate()?.ClearListeners();
        _okButton.GetOrInstantiate()?.ClearListeners();
        _setup?.ProgressProvider.UnsubscribeOnProgress(this);
    }

    private void OnForceCraftPressed()
    {
        var provider = _setup?.ProgressProvider;
        Close();
        provider?.RequestProgressSpeedup();
    }

    private void OnOkPressed() => CloseWindowAnimated();
}
