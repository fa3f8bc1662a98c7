namespace Mirel.Story;

/// <summary>A short one between two places. The place waits behind it.</summary>
public sealed class TemporaryComicsController : AbstractComicsController
{
    protected override string TextKey => "mobile.comics.bridge.{0}.description";

    protected override void Begin()
    {
        InterfaceController.ToggleGameInteractions(enable: false, this);
        InterfaceController.Instance.TimePause(true);
    }

    protected override void End(int page)
    {
        InterfaceController.ToggleGameInteractions(enable: true, this);
        InterfaceController.Instance.TimePause(false);
        Owner.Active = false;
        Loom.CallInNextFrame(ComicsSignal.Complete.Dispatch);
        Location.LocationMusicManager.PlayCurrentLocationTheme();
    }
}
