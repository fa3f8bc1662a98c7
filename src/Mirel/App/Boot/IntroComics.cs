namespace Mirel.App;

/// <summary>Lets the intro play for a new player while the start goes on behind it.</summary>
public sealed class ShowIntroComixAsyncCommand() : AbstractPhaseCommand(M3PhaseName.SHOW_COMIX)
{
    private const string ComicsScene = "intro_mirels";

    protected override void ExecInternal()
    {
        if (!SaveFacade.MiscInfo.NeedShowIntroComix)
            NotifySuccess();
        else if (!Game.Current.Scenes.CanLoad(ComicsScene))
            Terminate();
        else
            Loom.QueueOnMainThread(Show());
    }

    private IEnumerator<Wait> Show()
    {
        Assets.BuiltIn.LoadPicturesAhead("hills", "board", "story", "gates", "gates-mill", "heroes");
        AudioManager.Instance.PlayComixIntro();
        var request = Game.Current.Scenes.Load(ComicsScene);
        yield return Wait.Until(request);
        if (request.Scene is not { } comics)
        {
            LogError($"Can't load comics '{ComicsScene}'");
            Terminate();
            yield break;
        }
        WaitUntilComicsCommand.ComixQueueStarted(comics);
        ComicsSignal.Complete.AddListener(OnComixFinish);
        EngineLog.Info("The intro plays");
        yield return Wait.EndOfFrame;
        NotifySuccess();

        void OnComixFinish()
        {
            ComicsSignal.Complete.RemoveListener(OnComixFinish);
            Game.Current.Scenes.Unload(comics, static _ => Assets.BuiltIn.FreePictures("story"));
            SaveFacade.MiscInfo.NeedShowIntroComix = false;
            WaitUntilComicsCommand.ComixQueueFinished();
        }
    }
}

/// <summary>Goes on when no intro plays any more.</summary>
public sealed class WaitUntilComicsCommand : AbstractProgressCommand
{
    private static readonly List<WaitUntilComicsCommand> Waiting = [];
    private static Scene? _playing;

    public static void ComixQueueStarted(Scene comics)
    {
        Waiting.Clear();
        _playing = comics;
    }

    public static void ComixQueueFinished()
    {
        _playing = null;
        Waiting.ForEach(static command => command.NotifySuccess());
        Waiting.Clear();
    }

    protected override void ExecInternal()
    {
        if (_playing is { IsLoaded: true })
            Waiting.Add(this);
        else
            NotifySuccess();
    }

    protected override void CompleteWithTime(float time) =>
        Kernova.Analytics.TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.WAIT_UNTIL), time);
}
