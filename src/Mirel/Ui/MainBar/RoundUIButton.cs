using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>A round button of the main bar. A badge says that something waits behind it, a clock when there will be something.</summary>
public abstract class RoundUIButton<TSetup> : UIMainButton<TSetup> where TSetup : AbstractMainButtonElement
{
    [Authored] private SceneObject? _badge;
    [Authored] private UITimerPanel? _timer;

    public void SetNews(bool hasNews)
    {
        _badge.Alive()?.Active = hasNews;
    }

    /// <param name="endTime">In Unix seconds; null for no clock.</param>
    public void SetTimer(int? endTime)
    {
        if (_timer.Alive() is not { } timer)
            return;
        timer.Owner.Active = endTime is not null;
        if (endTime is { } end)
            CountdownTimer.Init(timer, end, warningTimeInHours: 0, StringFormatter.TimeFormat.VeryCompactLocalizedTime);
    }
}
