using Kernova.UI.Setup;
using UI.Setup.MainUI;
using UI.Setup.Match3;

namespace UI;

/// <summary>Shows the wheel's button while the wheel is there, and knows whether spins are for sale. Conditions of the wheel's config decide both.</summary>
public sealed class UIWheelOfFortuneController : MBSingleton<UIWheelOfFortuneController>, IMainUIPanel
{
    private readonly Timer _freeSpinReady;
    private EventBasedActivationController? _wheel;
    private EventBasedActivationController? _paidSpin;
    private WheelOfFortuneButton? _button;
    private bool _isNeedShowInInterface;

    public UIWheelOfFortuneController() => _freeSpinReady = new Timer(Refresh);

    public string Id => AbstractSetup.KeyName(typeof(WheelOfFortuneButtonSetup));

    public bool IsPaidSpinEnabled => _paidSpin is { IsActive: true } && LuckyWheel.Config.IsPaidSpinEnabled;

    public void InitPanel()
    {
        LuckyWheel.Init();
        var config = LuckyWheel.Config;
        _paidSpin = Watch(config.ActivationEventsListForPaidSpin, config.CompletionEventsListForPaidSpin);
        _wheel = Watch(config.ActivationEventsList, config.CompletionEventsList);
        Refresh();
    }

    public void SetActiveInInterface(bool isNeedShow, UIPanelState state)
    {
        _isNeedShowInInterface = isNeedShow;
        Refresh();
    }

    public void Refresh()
    {
        bool isShown = _wheel is { IsActive: true } && _isNeedShowInInterface;
        if (isShown && !_button.IsAlive())
        {
            var made = InterfaceController.Instance.ShowUIButton(WheelOfFortuneButtonSetup.Create(), isShow: true) as WheelOfFortuneButton;
            made?.HideInstant();
            _button = made;
        }
        if (_button.Alive() is not { } button)
            return;
        button.Show(isShown);
        bool isWaiting = LuckyWheel.Config.IsFreeSpinEnabled && !LuckyWheel.IsFreeSpinAvailable;
        button.SetNews(LuckyWheel.IsFreeSpinAvailable);
        int ready = SynchronousDateTime.UtcNowTimeStamp + LuckyWheel.TimeToFreeSpin;
        button.SetTimer(isWaiting ? ready : null);
        if (isWaiting)
            _freeSpinReady.SetFireDate(ready);
    }

    protected override void OnDestroyed()
    {
        _freeSpinReady.Terminate();
        _wheel?.CleanUp();
        _paidSpin?.CleanUp();
    }

    /// <returns>Null when nothing ever begins it.</returns>
    private EventBasedActivationController? Watch(List<TokenEvent>? activation, List<TokenEvent>? completion) => activation is { Count: > 0 }
        ? new EventBasedActivationController(new TokenMainUiFeatures { ActivationEvents = activation, CompletionEvents = completion }, _ => Refresh())
        : null;
}

public sealed class WheelOfFortuneButton : RoundUIButton<WheelOfFortuneButtonSetup>
{
    protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(WheelOfFortuneSetup.Create());
}
