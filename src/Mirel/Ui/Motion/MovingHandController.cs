namespace UI.Tutorial;

public enum HandAnimation
{
    None = 0,
    Click = 1,
    Moving = 2,
    DoubleClick = 3,
}

/// <summary>
/// A hand that shows what to do: it taps, or drags from one place to another, until it is stopped. Both can be called in every
/// frame, and the hand follows. Places count from the lower left of the canvas. Its template is `ui/hand`.
/// </summary>
public sealed class MovingHandController : Component
{
    private const string Click = "click";
    private const string DoubleClick = "double_click";
    private const string Touch = "touch";
    private const string Untouch = "untouch";

    /// <summary>Seconds for which the hand holds what it is about to drag.</summary>
    private const float HoldTime = 0.7f;

    /// <summary>Part of the way in a second.</summary>
    private const float Speed = 0.7f;

    private const float PauseTime = 0.8f;

    private static readonly Vector2 OffScreen = new(9999);

    private HandAnimation _currentAnimation;
    private Routine? _drag;
    private Vector2 _startPos;
    private Vector2 _endPos;

    [Authored]
    public StateAnimator FingerAnimator { get; private set; } = null!;

    private Vector2 Place
    {
        set => Owner.Area!.AnchoredPosition = value;
    }

    public void SetFlip(bool isFlipped) => Owner.LocalScale = new Vector3(isFlipped ? -1 : 1, 1, 1);

    public void AnimateClick(Vector2 position)
    {
        if (TryBegin(HandAnimation.Click))
            FingerAnimator.SetTrigger(Click);
        Place = position;
    }

    public void AnimateDoubleClick(Vector2 position)
    {
        if (TryBegin(HandAnimation.DoubleClick))
            FingerAnimator.SetTrigger(DoubleClick);
        Place = position;
    }

    public void AnimateMove(Vector2 start, Vector2 end)
    {
        (_startPos, _endPos) = (start, end);
        if (!TryBegin(HandAnimation.Moving))
            return;
        Place = start;
        _drag = Loom.Instance.StartRoutine(Drag());
    }

    public void StopAnimations()
    {
        if (_currentAnimation == HandAnimation.None)
            return;
        _currentAnimation = HandAnimation.None;
        _drag?.Stop();
        FingerAnimator.Reset();
        Place = OffScreen;
    }

    private bool TryBegin(HandAnimation animation)
    {
        if (_currentAnimation == animation || !IsRunning)
            return false;
        _drag?.Stop();
        _currentAnimation = animation;
        return true;
    }

    private IEnumerator<Wait> Drag()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (IsDestroyed)
                yield break;
            FingerAnimator.SetTrigger(Touch);
            for (float left = HoldTime; left > 0; left -= Time.RealDelta)
            {
                Place = _startPos;
                yield return Wait.NextFrame;
            }
            for (float part = 0; part < 1; part += Speed * Time.RealDelta)
            {
                Place = Vector2.Lerp(_startPos, _endPos, part);
                yield return Wait.NextFrame;
            }
            Place = _endPos;
            FingerAnimator.SetTrigger(Untouch);
            yield return Wait.RealSeconds(PauseTime);
            yield return Wait.NextFrame;
        }
    }
}
