namespace UI;

/// <summary>What is told once, however often the player presses and whatever closes the window.</summary>
public sealed class OneAnswer
{
    private Action<bool>? _callback;

    /// <summary>Somebody who still waits has been refused.</summary>
    public void Expect(Action<bool>? callback)
    {
        Give(isYes: false);
        _callback = callback;
    }

    public void Give(bool isYes)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke(isYes);
    }
}
