using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>The wait of an object's state. It ends at a moment, so it goes on while the game does not run.</summary>
public sealed class ObjectTimerProcessor(LocationObject obj)
{
    /// <summary>In seconds. Whoever is ready in a moment needs no clock.</summary>
    private const int Moment = 10;

    private Timer? _waitTimer;
    private bool _isVisible;

    /// <summary>In Unix seconds on the synchronised clock; null while nothing waits.</summary>
    public int? EndTime { get; set; }

    /// <summary>How many seconds it takes as a whole.</summary>
    public int? Length { get; private set; }

    /// <summary>As <see cref="EndTime"/>; null when the player does not see it.</summary>
    public int? GetDisplayedEndTime() => _isVisible ? EndTime : null;

    /// <summary>The player looks for the object, and sees the wait from now on.</summary>
    /// <returns>Whether there is one that was hidden.</returns>
    public bool TryReveal()
    {
        if (_isVisible || EndTime is not { } end || end - SynchronousDateTime.UtcNowTimeStamp < Moment)
            return false;
        return _isVisible = true;
    }

    /// <summary>Goes on with the wait of an earlier game. After the device's clock was set back it takes no longer than as a whole.</summary>
    public void SetSavedEndTime(int? endTime, int? length)
    {
        (EndTime, Length) = (endTime, length);
        if (endTime is { } end && length is { } seconds)
            EndTime = int.Min(end, SynchronousDateTime.GetUtcNowTimeStampWithOffset(seconds));
    }

    public void Activate(TokenStateTimer timerToken, Action onFired)
    {
        _isVisible = timerToken.Visible;
        _waitTimer = new Timer(() =>
        {
            Forget();
            onFired();
        });
        if (EndTime is null)
        {
            (EndTime, Length) = (SynchronousDateTime.GetUtcNowTimeStampWithOffset(timerToken.Time), timerToken.Time);
            obj.TrySaveObject();
        }
        _waitTimer.SetFireDate(EndTime.Value);
    }

    public void Clean()
    {
        _waitTimer?.Terminate();
        Forget();
    }

    private void Forget() => (_waitTimer, _isVisible, EndTime, Length) = (null, false, null, null);
}
