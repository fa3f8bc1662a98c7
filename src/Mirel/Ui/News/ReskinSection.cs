using UI.Setup.Changes;

namespace Kernova.UI;

/// <summary>Tells that the game looks different now. How often is counted.</summary>
public sealed class ReskinSection : WindowSection<Reskin>
{
    [Authored] private UIButtonHolder? _okButtonHolder;

    private UIAbstractButton? _okButton;

    public override void InitWith(Reskin? setup)
    {
        base.InitWith(setup);
        if (_okButtonHolder.Alive() is not { } holder)
        {
            IsDummyElement = true;
            return;
        }
        if (holder.GetOrInstantiate() is { } button)
        {
            button.InitWith(OnCloseButtonPressed, Localization.String("mobile.ok"));
            _okButton = button;
        }
        SaveFacade.MiscInfo.ReskinShowedWarnings++;
    }

    protected override void OnDestroySection() => _okButton.Alive()?.ClearListeners();
}
