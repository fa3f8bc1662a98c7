using Kernova.UI.Setup;

namespace UI.Setup.Support;

/// <summary>A place could not be opened.</summary>
public sealed class SupportOnLoad(Action? onAccept) : AbstractTextMessage(onAccept), IFallbackWindow
{
    public override bool CreateWhileLoading => true;

    public override bool CloseOnLoading => false;

    public override string WindowTitle => Localization.String("mobile.onload.failed.title");

    public override string WindowText => Localization.String("mobile.onload.failed.text");

    public override string AcceptButtonTitle => Localization.String("mobile.retry");

    public static SupportOnLoad Create(Action? onAccept) => new(onAccept);
}
