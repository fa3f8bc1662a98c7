namespace Kernova.UI;

/// <summary>Writes itself letter by letter on real time. Each letter stands in its final place from the start.</summary>
public sealed class UIDynamicText : Text
{
    private int _letterIndex;
    private float _untilNext;
    private bool _isTyping;
    private Action? _completeCallback;

    /// <summary>In seconds.</summary>
    [Authored]
    public float TimePerLetter { get; set; } = 0.025f;

    /// <summary>On an inactive object the writing starts when it shows.</summary>
    /// <param name="onComplete">Called once all letters are there; a new text forgets it.</param>
    public void SetDynamic(string text, Action? onComplete = null)
    {
        SetText(text);
        (_isTyping, _completeCallback, ShownCharacters) = (true, onComplete, 0);
    }

    /// <summary>All at once, without an end to tell.</summary>
    public void SetText(string text)
    {
        (_isTyping, _completeCallback, _letterIndex, _untilNext) = (false, null, 0, 0);
        (Value, ShownCharacters) = (text, int.MaxValue);
    }

    /// <summary>The next letter brings all others with it.</summary>
    public void CompleteImmediate()
    {
        if (_isTyping)
            _letterIndex = Math.Max(_letterIndex, Layout.Characters.Length - 1);
    }

    public void CompleteDynamic() => Once.Tell(ref _completeCallback);

    protected override void OnFrame()
    {
        if (!_isTyping)
            return;
        for (_untilNext -= Time.RealDelta; _untilNext <= 0 && _isTyping; _untilNext += Math.Max(TimePerLetter, 0.001f))
        {
            if (_letterIndex < Layout.Characters.Length)
            {
                ShownCharacters = ++_letterIndex;
                continue;
            }
            (_isTyping, ShownCharacters) = (false, int.MaxValue);
            CompleteDynamic();
        }
    }
}
