namespace Kernova.UI;

/// <summary>A short text that rises from a place of the location and fades. There is one, so a new text takes over from the last.</summary>
public sealed class FlyingText : RootObject
{
    /// <summary>In front of all that stands on a location.</summary>
    private const float DepthOverLocation = -400;

    [Authored] private float _verticalDistance;

    /// <summary>Seconds of the rise.</summary>
    [Authored] private float _speed = 1;

    /// <summary>Flies with the text.</summary>
    [Authored] private SpriteRenderer? _icon;

    private Vector3 _target;
    private double _startTime;
    private bool _isActive;

    [AlwaysAlive]
    public Text? Message => field.Alive() ?? (field = Get<Text>());

    public void ShowNotification(string message, Vector3 position)
    {
        if (Message is not { } text)
            return;
        text.Value = message;
        SetAlpha(text, 1);
        _target = position with { Z = DepthOverLocation };
        Owner.Position = _target;
        _startTime = Time.Now;
        Owner.Active = true;
        StartRoutine(Rise());
    }

    protected override void OnFrame()
    {
        if (!_isActive || Message is not { } text)
            return;
        float t = _speed > 0 ? (float)(Time.Now - _startTime) / _speed : float.PositiveInfinity;
        Owner.Position = _target + new Vector3(0, _verticalDistance * Math.Clamp(t, 0, 1), 0);
        SetAlpha(text, Math.Clamp(1 - t, 0, 1));
        if (t > 1)
            _isActive = Owner.Active = false;
    }

    private void SetAlpha(Text text, float alpha)
    {
        text.Alpha = alpha;
        _icon.Alive()?.Alpha = alpha;
    }

    private IEnumerator<Wait> Rise()
    {
        yield return Wait.EndOfFrame;
        _isActive = true;
    }
}
