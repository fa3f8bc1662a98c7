using Kernova.Support;

namespace Mirel.Social;

/// <summary>The windows' way to the help desk.</summary>
public sealed class HelpDesk : Kernova.UI.ISupport
{
    public bool HasHelpCenter => BuildSettings.PartnerServer.Length > 0;

    public void SetNeedSaveSend() => SupportFacade.SetNeedSaveSend();

    public void ShowHelpCenter() => SupportFacade.ShowHelpCenter();

    public void ShowRequestCreation() => SupportFacade.ShowRequestCreation();

    public void ShowRequestList() => SupportFacade.ShowRequestList();

    public void ShowSupportWindow(Action onGoOn) => SupportFacade.ShowSupportWindow(onGoOn);

    public void SetUserLocale(string language) => SupportFacade.SetUserLocale(language);
}
