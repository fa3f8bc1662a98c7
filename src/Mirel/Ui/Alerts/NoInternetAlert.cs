using UI.Setup.Error;

namespace Kernova.UI;

/// <summary>Tells that there is no connection. Whatever closes it tries again, once for each who has shown it.</summary>
public sealed class NoInternetAlert : AnimatedUIBaseWindow<NoInternet>
{
    [Authored] private Text? _messagePro;

    private Action? _onCloseAction;

    public override void InitWith(NoInternet? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _onCloseAction += setup.OnCloseAction;
        TitleDecor.Alive()?.SetText(Localization.String(setup.TitleKey));
        _messagePro.Alive()?.Value = Localization.String(setup.MessageKey);
    }

    /// <summary>Bound to the button in the template.</summary>
    public void OnOkButtonPressed() => CloseWindowAnimated();

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onCloseAction);
    }
}
