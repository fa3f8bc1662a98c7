namespace UI.Tutorial;

public enum HandAnimation
{
    None = 0,
    Click = 1,
    Moving = 2,
    DoubleClick = 3,
}

/// <summary>How a hand drags, in seconds.</summary>
/// <param name="Hold">Before it sets off.</param>
/// <param name="Pause">After it has let go.</param>
/// <param name="Return">Back to the start; at 0 it fades, and comes again there.</param>
public sealed record HandDrag(float Hold = 0.7f, float Way = 1 / 0.7f, float Pause = 0.8f, float Return = 0);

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
    private const string Lift = "lift";

    private static readonly HandDrag Usual = new();

    private static readonly Vector2 OffScreen = new(9999);

    private HandAnimation _currentAnimation;
    private Routine? _drag;
    private Vector2 _startPos;
    private Vector2 _endPos;

    [Authored]
    public StateAnimator FingerAnimator { get; private set; }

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

    public void AnimateMove(Vector2 start, Vector2 end, HandDrag? drag = null)
    {
        (_startPos, _endPos) = (start, end);
        if (!TryBegin(HandAnimation.Moving))
            return;
        Place = start;
        _drag = Loom.Instance.StartRoutine(Drag(drag ?? Usual));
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

    private IEnumerator<Wait> Drag(HandDrag drag)
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (IsDestroyed)
                yield break;
            FingerAnimator.SetTrigger(Touch);
            for (float left = drag.Hold; left > 0; left -= Time.RealDelta)
            {
                Place = _startPos;
                yield return Wait.NextFrame;
            }
            for (float part = 0; part < 1; part += Time.RealDelta / drag.Way)
            {
                Place = Vector2.Lerp(_startPos, _endPos, part);
                yield return Wait.NextFrame;
            }
            Place = _endPos;
            FingerAnimator.SetTrigger(drag.Return > 0 ? Lift : Untouch);
            yield return Wait.RealSeconds(drag.Pause);
            for (float part = 0; drag.Return > 0 && part < 1; part += Time.RealDelta / drag.Return)
            {
                Place = Vector2.Lerp(_endPos, _startPos, part);
                yield return Wait.NextFrame;
            }
            yield return Wait.NextFrame;
        }
    }
}
