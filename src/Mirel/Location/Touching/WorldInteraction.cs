using UI.Drop;

namespace Mirel.Location;

/// <summary>Whether the player can touch the world behind the interface. Windows switch it off; others can block it for a while.</summary>
public sealed class WorldInteraction : Singleton<WorldInteraction>, IWorldInteraction
{
    /// <summary>The touch that has closed a window must not reach the world.</summary>
    private const int FramesUntilEnabled = 2;

    /// <summary>Nor does the second touch of a double click.</summary>
    private const float SecondsUntilEnabled = 0.2f;

    /// <summary>In seconds. Taps that hurry through a talk must not spend anything behind it.</summary>
    private const float RestSeconds = 0.5f;

    private readonly List<object> _worldInteractionDisablers = [];
    private bool _isWorldInteractionEnabled;
    private long _enabledInFrame;
    private double _restEnd;
    private double _talkEnd = double.NegativeInfinity;

    public bool IsWorldInteractionEnabled
    {
        get => _isWorldInteractionEnabled && Time.Frame >= _enabledInFrame + FramesUntilEnabled && Time.RealNow >= _restEnd
            && !Game.Current.Touches.AreOlderThan(_talkEnd) && !HasWorldInteractionOccupants;
        set
        {
            if (value && !_isWorldInteractionEnabled)
                (_enabledInFrame, _restEnd) = (Time.Frame, Math.Max(_restEnd, Time.RealNow + SecondsUntilEnabled));
            _isWorldInteractionEnabled = value;
            ResetTouches();
        }
    }

    public bool IsPointing => PointingHand.IsPointing;

    public bool IsPointingBehind(Rect sign, SceneObject? thing) => PointingHand.IsPointingInto(sign, thing);

    public bool HasWorldInteractionOccupants => _worldInteractionDisablers.Count > 0;

    public IReadOnlyList<object> GetWorldInteractionDisablers => _worldInteractionDisablers;

    public void WorldInteractionDisableBy(object blocker)
    {
        if (!_worldInteractionDisablers.Contains(blocker))
            _worldInteractionDisablers.Add(blocker);
    }

    public void WorldInteractionEnableBy(object blocker) => _worldInteractionDisablers.Remove(blocker);

    public void WorldInteractionDisableReset() => _worldInteractionDisablers.Clear();

    public void RestAfterTalk() => (_talkEnd, _restEnd) = (Time.RealNow, Time.RealNow + RestSeconds);

    public void AbortMovement() => LocationController.Current?.Avatar.AbortMovement();

    /// <summary>But for the price of what somebody points at: the next tap pays it.</summary>
    public void ResetBubblesTouchFocus() => LocationNeighbours.Bubbles.ResetTouchFocus(LocationController.Current?.Interactor.Guided);

    public void FinishAllDrops()
    {
        if (DropPool.HasInstance())
            DropPool.Instance.FinishAll();
    }

    /// <summary>Ends all touches, as if the system had taken them away.</summary>
    public static void ResetTouches()
    {
        foreach (var touch in Input.Touches.ToArray())
            Input.Cancel(touch.Id);
    }
}
