namespace Mirel.Story;

/// <summary>A speech bubble in the location. It grows from the point that it hangs on, and a new text waits until the one before has gone.</summary>
public sealed class DialogBubbleController : Component
{
    private const int BUBBLE_MIN_SIZE = 220;
    private const float BUBBLE_TEXT_LENGTH_MULTIPLIER = 1.5f;
    private const float BUBBLE_SIZE_Y_DIV = 2;
    private const float BUBBLE_Y_SHIFT = -20;

    [Authored] private Text _bubbleText;

    /// <summary>As large as the paper.</summary>
    [Authored] private SceneObject _body;
    [Authored] private AlphaGroup _alphaGroup;
    [Authored] private Curve _scaleAnimation = new(new CurveKey(0, 0.4f, 0, 0), new CurveKey(1, 1, 0, 0));
    [Authored] private Curve _alphaAnimation = Curve.EaseInOut;

    /// <summary>In seconds.</summary>
    [Authored] private float _showTime = 0.12f;

    private readonly List<Action> _actionsAfterHide = [];
    private State _state = State.Hidden;
    private float _stateTimer;

    private enum State
    {
        Appearing = 0,
        Visible = 1,
        Hiding = 2,
        Hidden = 3,
    }

    /// <param name="position">In the world: what the bubble points at.</param>
    public void ShowBubble(Vector2 position, string text)
    {
        if (_state != State.Hidden)
        {
            HideBubble(() => ShowBubble(position, text));
            return;
        }
        _body.LocalPosition = new Vector3(position.X, position.Y + BUBBLE_Y_SHIFT, 0);
        ShowBubble(text);
    }

    /// <summary>Where the last one stood.</summary>
    public void ShowBubble(string text)
    {
        if (_state != State.Hidden)
        {
            HideBubble(() => ShowBubble(text));
            return;
        }
        float width = text.Length * BUBBLE_TEXT_LENGTH_MULTIPLIER + BUBBLE_MIN_SIZE;
        _body.Area!.Size = new Vector2(width, width / (width / 1000 + BUBBLE_SIZE_Y_DIV));
        _bubbleText.Value = text;
        Enter(State.Appearing);
    }

    /// <param name="onHidden">At once where nothing shows.</param>
    public void HideBubble(Action? onHidden)
    {
        if (_state == State.Hidden)
        {
            onHidden?.Invoke();
            return;
        }
        if (onHidden is not null)
            _actionsAfterHide.Add(onHidden);
        Enter(State.Hiding);
    }

    protected override void OnFrame()
    {
        if (_state is State.Visible or State.Hidden)
            return;
        _stateTimer = Math.Min(_stateTimer + Time.RealDelta, _showTime);
        Animate();
        if (_stateTimer >= _showTime)
            Enter(_state == State.Hiding ? State.Hidden : State.Visible);
    }

    /// <summary>Something covers it. What should have followed its leaving must not follow that of another text.</summary>
    protected override void OnDisabled()
    {
        _actionsAfterHide.Clear();
        Enter(State.Hidden);
    }

    private void Animate()
    {
        float part = _stateTimer / _showTime;
        if (_state == State.Hiding)
            part = 1 - part;
        _body.LocalScale = new Vector3(_scaleAnimation.At(part));
        _alphaGroup.Alpha = _alphaAnimation.At(part);
    }

    private void Enter(State state)
    {
        if (_state == state)
            return;
        (_state, _stateTimer) = (state, 0);
        if (state == State.Appearing)
        {
            _body.Active = true;
            Animate();
        }
        if (state != State.Hidden)
            return;
        _body.Active = false;
        Action[] waiting = [.. _actionsAfterHide];
        _actionsAfterHide.Clear();
        foreach (var action in waiting)
            action();
    }
}
