namespace Mirel.Story;

/// <summary>The story before the first place. It lies over the loading that goes on meanwhile.</summary>
public sealed class ComicsController : AbstractComicsController
{
    [Authored] private bool _isNeedTrackStartComix;

    protected override string TextKey => "mobile.comics.page{0}";

    protected override void Begin()
    {
        if (InterfaceController.HasInstance())
            InterfaceController.Instance.HideMainUI();
        Travel.LoadingScreen.SetComicsMode(true);
    }

    protected override void OnPage(int page)
    {
        if (_isNeedTrackStartComix)
            new TrackInrtoComixProgressCommand(page, TrackInrtoComixProgressCommand.ActionType.Start).Execute();
    }

    protected override void End(int page)
    {
        if (_isNeedTrackStartComix)
            new TrackInrtoComixProgressCommand(page, TrackInrtoComixProgressCommand.ActionType.Finish).Execute();
        Travel.LoadingScreen.SetComicsMode(false);
        ComicsSignal.Complete.Dispatch();
    }
}
