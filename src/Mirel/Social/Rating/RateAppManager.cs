using Kernova.Analytics;
using Kernova.Connection;
using UI.Setup.Choice;
using UI.Setup.Message;
using UI.Setup.Support;

namespace Mirel.Social;

/// <summary>
/// Asks once, at a good moment, how the game is liked. Who likes it is led to the store, who doesn't can say why. Whoever does
/// neither is asked again much later.
/// </summary>
public sealed class RateAppManager : Singleton<RateAppManager>
{
    private const string FirstScenario = "first_open";
    private const long Never = -1;

    private readonly EventChecker _eventChecker = new();
    private RateState _state;
    private RateState _stateToProcess;
    private long _timeOfNextAsk = Never;
    private bool _isWaitingForRate;

    /// <summary>Stored by name.</summary>
    public enum RateState
    {
        none = 0,
        ask_enjoy = 1,
        ask_rate = 2,
        ask_feedback = 3,
        feedback = 4,
        waiting = 5,
        rated = 6,
    }

    /// <summary>Without a store nobody is asked to praise the game there.</summary>
    private static bool HasStore => GameConsts.GetCurrentStoreURL().Length > 0;

    /// <summary>Without reports nobody would read what is wrong: the answer stays between the player and the game.</summary>
    private static bool IsAnybodyListening => HasStore || !AnalyticFacade.SkipAnalytics;

    /// <summary>Not while the player is shown the way to something, either.</summary>
    private static bool IsGoodMoment =>
        UIAutoShowWindowsController.Instance is { IsReadyToShowNewWindow: true, IsQuiet: true } && !InterfaceNeighbours.Course.IsSceneLoading
        && !InterfaceNeighbours.World.IsPointing;

    private static JConfigRate Config => JConfigRate.Instance;

    private static InterfaceController Windows => InterfaceController.Instance;

    public void Init()
    {
        if (!JConfigRate.CheckExist(JConfigRate.CONFIG_PATH))
            return;
        var (state, time) = SaveFacade.UserInfo.GetRateState();
        _timeOfNextAsk = time;
        if (Enum.TryParse(state, out _stateToProcess) && _stateToProcess != RateState.none)
            ListenToGame();
        else
            WaitForActivation();
    }

    /// <summary>Asks what there is to ask now.</summary>
    public void AskAgainIfReady()
    {
        if (_stateToProcess is not (RateState.none or RateState.waiting))
            Process();
    }

    /// <summary>Goes on from there.</summary>
    public void ChangeState(RateState state)
    {
        _stateToProcess = state;
        Process();
    }

    private void WaitForActivation() => _eventChecker.CallWhenMet(Config.ActivationEventsList, Activate);

    private void Activate()
    {
        _eventChecker.CleanUp();
        ListenToGame();
        _stateToProcess = RateState.ask_enjoy;
        SaveFacade.UserInfo.SetRateScenario(FirstScenario);
    }

    private void ListenToGame()
    {
        if (Config.ShowParamsList?.Contains(RateShowParams.on_finish_questline) == true)
            GlobalQuestManager.Instance.QuestLineCompleted += _ => AskAgainLater();
        if (Config.ShowParamsList?.Contains(RateShowParams.on_levelup) == true)
            PortfolioManager.Instance.OnLevelChanged += (_, _) => AskAgainLater();
    }

    /// <summary>Something good has happened. If the last answer is old enough, the question may come back.</summary>
    private void AskAgainLater()
    {
        if (_stateToProcess != RateState.waiting || _timeOfNextAsk <= 0 || !ConnectionFacade.IsConnected
            || SynchronousDateTime.UtcNowTimeStamp < _timeOfNextAsk)
        {
            return;
        }
        (_timeOfNextAsk, _stateToProcess) = (Never, RateState.ask_enjoy);
    }

    private void Process()
    {
        if (_state == _stateToProcess)
            return;
        _state = _stateToProcess;
        SaveFacade.UserInfo.UpdateRateState($"{_state}", _timeOfNextAsk);
        switch (_state)
        {
            case RateState.ask_enjoy when !_isWaitingForRate:
                _isWaitingForRate = true;
                Loom.QueueOnMainThread(AskInGoodMoment());
                break;
            case RateState.ask_rate:
                Windows.ShowWindow(AskRateThisApp.Create(OnRateAnswer));
                break;
            case RateState.ask_feedback:
                Windows.ShowWindow(AskWhatsWrong.Create(OnWhatsWrongAnswer));
                break;
            case RateState.feedback:
                Windows.ShowWindow(EnterGameFeedback.Create(OnFeedback));
                break;
        }
    }

    /// <summary>
    /// Never in a row with other windows. The delay begins anew whenever something has lain over the place: a quick second tap
    /// there would answer the question.
    /// </summary>
    private IEnumerator<Wait> AskInGoodMoment()
    {
        for (double busyTime = Engine.Time.RealNow; ;)
        {
            yield return Wait.EndOfFrame;
            if (!IsGoodMoment)
                busyTime = Engine.Time.RealNow;
            else if (Engine.Time.RealNow - busyTime >= (Config.DelayRateInterval ?? 0))
                break;
        }
        _isWaitingForRate = false;
        UIAutoShowWindowsController.Instance.KeepQuiet();
        if (Config.rateMode == RateMode.apple_system_window && NativeReviewRequest.IsVersionCorrect())
        {
            Track(TrackRateCommand.TypeAction.open, "native");
            NativeReviewRequest.RequestReview();
            ChangeState(RateState.waiting);
            yield break;
        }
        Track(TrackRateCommand.TypeAction.open, SaveFacade.UserInfo.GetRateScenario());
        Windows.ShowWindow(AskEnjoyGame.Create(OnEnjoyAnswer, OnIgnored));
    }

    private void OnEnjoyAnswer(bool isYes)
    {
        Track(isYes ? TrackRateCommand.TypeAction.like : TrackRateCommand.TypeAction.dislike);
        if (!IsAnybodyListening)
        {
            ChangeState(RateState.rated);
            Thank(isYes);
        }
        else if (!isYes)
            ChangeState(RateState.ask_feedback);
        else if (HasStore)
            ChangeState(RateState.ask_rate);
        else
            Finish(TrackRateCommand.TypeAction.like_norate, Config.AskRateInterval);
    }

    private void OnRateAnswer(bool isYes)
    {
        if (!isYes)
        {
            Finish(TrackRateCommand.TypeAction.like_norate, Config.AskRateInterval);
            return;
        }
        Track(TrackRateCommand.TypeAction.like_rate);
        InterfaceNeighbours.Support.OpenStorePage();
        ChangeState(RateState.rated);
        Thank(isPraise: true);
    }

    private void OnWhatsWrongAnswer(bool isYes)
    {
        if (isYes)
            ChangeState(RateState.feedback);
        else
            Finish(TrackRateCommand.TypeAction.dislike_close, Config.AskFeedbackNotSendedInterval);
    }

    private void OnFeedback(string text) => Finish(TrackRateCommand.TypeAction.dislike_comment, Config.AskFeedbackSendedInterval, text);

    private void OnIgnored() => Finish(TrackRateCommand.TypeAction.ignore, IsAnybodyListening ? Config.AskIgnoreInterval : null);

    /// <param name="interval">Seconds until the next question; null for never.</param>
    private void Finish(TrackRateCommand.TypeAction action, int? interval, string? comment = null)
    {
        _timeOfNextAsk = interval is { } seconds ? SynchronousDateTime.UtcNowTimeStamp + seconds : Never;
        SaveFacade.UserInfo.SetRateScenario($"{action}");
        Track(action, comment: comment);
        ChangeState(RateState.waiting);
    }

    private static void Thank(bool isPraise) => Windows.ShowWindow(RateSuccess.Create(null, isPraise));

    private static void Track(TrackRateCommand.TypeAction action, string? scenario = null, string? comment = null) =>
        new TrackRateCommand(action, scenario, comment).Execute();
}
