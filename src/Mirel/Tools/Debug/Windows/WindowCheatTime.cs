/*
 * Lets a tester edit the shift of the game's clock in seconds. InitWith starts from the current
 * shift, the buttons and fields change _secondsDelta, and OnFrame shows both clocks and splits the
 * shift into days, hours and minutes. Nothing reaches the game's clock until OnOkButton hands over
 * the whole shift; closing otherwise drops the edit.
 */
using System.Globalization;
using UI.Setup.Dev;

namespace Mirel.Debuggers;

/// <summary>Shows the real time and the game's, and moves the game's when the tester confirms.</summary>
public sealed class WindowCheatTime : WindowSection<ChangeTime>
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;
    private const int Day = 24 * Hour;

    [Authored] private Text _textWorldTime;
    [Authored] private Text _textWorldDate;
    [Authored] private Text _textGameTime;
    [Authored] private Text _textGameDate;
    [Authored] private Text _textSign;
    [Authored] private TextField _inputDays;
    [Authored] private TextField _inputHours;
    [Authored] private TextField _inputMinutes;

    /// <summary>The shift that is being edited.</summary>
    private int _secondsDelta;

    public override void InitWith(ChangeTime? setup)
    {
        _secondsDelta = SynchronousDateTime.DebugTimeShift;
        base.InitWith(setup);
    }

    /// <summary>
    /// Minutes may be negative. The sum is made in long, so that it can't overflow before SetDelta
    /// limits it.
    /// </summary>
    public void OnChangeMinutes(int minutes) => SetDelta(_secondsDelta + (long)minutes * Minute);

    public void OnSignButton() => _secondsDelta = -_secondsDelta;

    public void OnResetButton() => _secondsDelta = 0;

    public void OnOkButton()
    {
        CheatAddTime.ShiftClock(_secondsDelta);
        CloseWindowAnimated();
    }

    /// <summary>Somebody has written into one of the fields. The sign is not theirs to change.</summary>
    public void OnInputChanged()
    {
        // In long for the same reason: 30000 days are 2,592,000,000 seconds, more than an int
        // holds, and SetDelta cuts them to 2,147,483,647, shown as 24855 days, 3 hours and 14
        // minutes.
        long total = (long)GetValueFromText(_inputDays.Value) * Day + (long)GetValueFromText(_inputHours.Value) * Hour + (long)GetValueFromText(_inputMinutes.Value) * Minute;
        SetDelta(_secondsDelta < 0 ? -total : total);
    }

    protected override void OnCreated()
    {
        foreach (var field in (ReadOnlySpan<TextField>)[_inputDays, _inputHours, _inputMinutes])
            field.Ended.Add(_ => OnInputChanged());
    }

    protected override void OnFrame()
    {
        var now = SynchronousDateTime.NetworkNow;
        var shifted = now.AddSeconds(_secondsDelta);
        Show(_textWorldTime, _textWorldDate, now);
        Show(_textGameTime, _textGameDate, shifted);
        _textSign.Value = _secondsDelta < 0 ? "-" : "+";
        // The fields show the size without the sign. Example: −93,780 gives 1563 % 60 = 3 minutes,
        // 26 % 24 = 2 hours and 1 day. The cast comes first because Math.Abs throws for
        // int.MinValue.
        long delta = Math.Abs((long)_secondsDelta);
        Show(_inputMinutes, delta / Minute % 60);
        Show(_inputHours, delta / Hour % 24);
        Show(_inputDays, delta / Day);
    }

    /// <summary>
    /// An empty or unreadable field, or a number too large for an int, counts as 0.
    /// </summary>
    private static int GetValueFromText(string text) => int.TryParse(text, out int value) ? value : 0;

    /// <summary>The calendar ends some day.</summary>
    private void SetDelta(long seconds) => _secondsDelta = (int)Math.Clamp(seconds, -int.MaxValue, int.MaxValue);

    private static void Show(Text time, Text date, DateTime moment)
    {
        time.Value = moment.ToString("HH:mm", CultureInfo.InvariantCulture);
        date.Value = moment.ToString("d.MM.yyyy", CultureInfo.InvariantCulture);
    }

    /// <summary>What is being written stays as it is.</summary>
    private static void Show(TextField field, long value)
    {
        if (!field.IsWriting)
            field.Value = $"{value}";
    }
}
