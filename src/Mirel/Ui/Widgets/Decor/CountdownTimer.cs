/*
 * Compares the time left with the seconds last shown in each frame, and touches the panel only
 * when they differ. Init puts the timer on the panel's own object, or sets up again the one that
 * is there.
 */
namespace Kernova.UI;

/// <summary>Counts a timer panel down and warns near the end. At 0 it stays until its owner does something else.</summary>
public sealed class CountdownTimer : Component
{
    private const int DEFAULT_WARNING_TIME_IN_HOURS = 2;

    private int _posixEndTime;
    private int _warningTimeInSeconds;
    private UITimerPanel? _timerPanel;
    private StringFormatter.TimeFormat _format;
    /// <summary>
    /// Null means that the text has to be written anew in the next frame, even if the second is the
    /// same.
    /// </summary>
    private int? _shownSeconds;

    public int SecondsLeft => Math.Max(0, _posixEndTime - SynchronousDateTime.UtcNowTimeStamp);

    /// <summary>
    /// The limit itself is not yet a warning: with two hours, 7200 seconds are normal and 7199
    /// warn.
    /// </summary>
    public bool isWarningTimeLeft => SecondsLeft < _warningTimeInSeconds;

    /// <param name="warningTimeInHours">Below 1 for the usual two.</param>
    public static CountdownTimer Init(UITimerPanel panel, int posixEndTime, int warningTimeInHours, StringFormatter.TimeFormat format)
    {
        var timer = panel.Owner.GetOrAdd<CountdownTimer>();
        // Hours become seconds here: 0 falls back to 2 and gives 7200, 3 gives 10800.
        timer._warningTimeInSeconds = (warningTimeInHours < 1 ? DEFAULT_WARNING_TIME_IN_HOURS : warningTimeInHours) * 3600;
        (timer._timerPanel, timer._posixEndTime, timer._format, timer._shownSeconds) = (panel, posixEndTime, format, null);
        return timer;
    }

    /// <summary>The panel hides after a while and comes back for the warning.</summary>
    public static CountdownTimer InitCompact(UITimerPanel panel, int posixEndTime, int warningTimeInHours, StringFormatter.TimeFormat format)
    {
        panel.StartAutoHiding();
        return Init(panel, posixEndTime, warningTimeInHours, format);
    }

    protected override void OnEnabled() => Localization.Instance.OnLocalizationUpdate += ForgetText;

    /// <summary>
    /// Must mirror OnEnabled, or the event would go on calling a disabled timer and hold it twice
    /// once enabled again.
    /// </summary>
    protected override void OnDisabled() => Localization.Instance.OnLocalizationUpdate -= ForgetText;

    protected override void OnFrame()
    {
        int left = SecondsLeft;
        if (_timerPanel.Alive() is not { } panel || left == _shownSeconds)
            return;
        _shownSeconds = left;
        panel.SetText(StringFormatter.GetFormattedTime(left, _format));
        if (left >= _warningTimeInSeconds)
        {
            panel.ApplyNormalColor();
            return;
        }
        panel.ApplyWarningColor();
        // Keeps a compact panel in view from the warning on.
        panel.StopAutoHiding();
    }

    /// <summary>
    /// The time text may depend on the language, so a change of it forces a new one.
    /// </summary>
    private void ForgetText() => _shownSeconds = null;
}
