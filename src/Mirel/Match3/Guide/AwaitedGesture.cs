using Match3.Hud;

namespace Match3.Infrastructure;

/// <summary>
/// What the player is to do now: anything at all, a tap in one place, or a drag from one place to another. Places are those of the
/// interface: they stay where they are when the window changes.
/// </summary>
internal sealed class AwaitedGesture
{
    /// <summary>Seconds in which nobody can have read a new phrase.</summary>
    private const float ReadingTime = 0.5f;

    private readonly List<GestureArea> _availableActions = [];
    private Action? _whenDone;
    private float _waitTimer;
    private float _lockTimer;

    public bool IsAwaited { get; private set; }

    /// <summary>One way to do it, from where to where on the screen.</summary>
    public (Vector2 From, Vector2 To) Example => _availableActions is [var action, ..]
        ? (BoardPlaces.ToScreen(action.Place.Center), BoardPlaces.ToScreen(action.Place.Center + action.Way))
        : (new Vector2(Screen.Width, Screen.Height) / 2, new Vector2(Screen.Width, Screen.Height) / 2);

    public void AwaitAnything()
    {
        _availableActions.Clear();
        (IsAwaited, _whenDone, _waitTimer) = (true, null, 0);
    }

    /// <param name="size">How far beside the place a tap still counts, to both sides together.</param>
    public void AwaitTap(Vector2 place, float size, Action whenDone) => Await([new GestureArea(Rect.Around(place, new Vector2(size)), default)], whenDone);

    /// <summary>The other way round will do as well.</summary>
    public void AwaitDrag(Vector2 from, Vector2 to, float size, Action whenDone) =>
        Await([new GestureArea(Rect.Around(from, new Vector2(size)), to - from), new GestureArea(Rect.Around(to, new Vector2(size)), from - to)], whenDone);

    /// <summary>A phrase has come: touches don't count yet.</summary>
    public void GiveTimeToRead() => _lockTimer = ReadingTime;

    /// <summary>After so many seconds it is done without the player.</summary>
    public void Limit(float seconds) => _waitTimer = seconds;

    /// <summary>Looks at the touches of a frame.</summary>
    public void Watch()
    {
        if (_waitTimer > 0 && (_waitTimer -= Time.Delta) <= 0)
            End();
        if (_lockTimer > 0)
        {
            _lockTimer -= Time.Delta;
            return;
        }
        foreach (var step in Input.Steps)
        {
            if (!IsAwaited)
                return;
            if (step is { Phase: TouchPhase.Ended, Touch.IsMain: true } && Fits(step.Touch.Start, step.Position))
            {
                End();
                return;
            }
        }
    }

    public void Forget() => (IsAwaited, _whenDone, _waitTimer) = (false, null, 0);

    private void Await(GestureArea[] actions, Action whenDone)
    {
        AwaitAnything();
        _availableActions.AddRange(actions);
        _whenDone = whenDone;
    }

    private bool Fits(Vector2 startPixel, Vector2 endPixel)
    {
        var (start, end) = (BoardPlaces.FromScreen(startPixel), BoardPlaces.FromScreen(endPixel));
        foreach (var action in _availableActions)
        {
            if (action.Fits(start, end))
                return true;
        }
        return _availableActions.Count == 0;
    }

    private void End()
    {
        var whenDone = _whenDone;
        Forget();
        // It may ask for something else at once.
        whenDone?.Invoke();
    }
}

/// <summary>A press in a place and a way from there; without a way it is a tap.</summary>
internal readonly record struct GestureArea(Rect Place, Vector2 Way)
{
    /// <summary>How much of the way will do.</summary>
    private const float NeededPart = 0.1f;

    public bool Fits(Vector2 start, Vector2 end)
    {
        if (!Place.Contains(start))
            return false;
        if (Way == Vector2.Zero)
            return Place.Contains(end);
        var (wanted, made) = (MainDirection(Way), MainDirection(end - start));
        return wanted.Id == made.Id && made.Length > wanted.Length * NeededPart;
    }

    private static (int Id, float Length) MainDirection(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y)
        ? (way.X > 0 ? 0 : 2, MathF.Abs(way.X))
        : (way.Y > 0 ? 1 : 3, MathF.Abs(way.Y));
}
