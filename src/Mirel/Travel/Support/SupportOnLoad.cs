using Kernova.UI.Setup;

namespace UI.Setup.Support;

/// <summary>A place could not be opened, or the last start was cut off: the player may want help.</summary>
public sealed class SupportOnLoad(Action<bool>? onChoice) : AbstractTextChoice(onChoice), IFallbackWindow
{
    public override bool CreateWhileLoading => true;

    public override bool CloseOnLoading => false;

    public override string WindowTitle => Localization.String("mobile.support.onload.title");

    public override string WindowText => Localization.String("mobile.support.onload.message");

    /// <summary>Without a help desk there is only one way on.</summary>
    public override string OkButtonTitle => !InterfaceNeighbours.Support.HasHelpCenter ? ""
        : Localization.String(SaveFacade.UserInfo.PersonId.IsFilled() ? "mobile.support.onload.support" : "mobile.support.onload.uploadsave");

    public override string CancelButtonTitle => Localization.String("mobile.support.onload.continue");

    public static SupportOnLoad Create(Action<bool>? onChoice) => new(onChoice);
}
