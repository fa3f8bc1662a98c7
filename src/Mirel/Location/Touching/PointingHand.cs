namespace Mirel.Location;

/// <summary>Taps on the thing that a task is about, until the player touches it or has had time enough to see it.</summary>
public sealed class PointingHand : Component
{
    private const string RESOURCE_NAME = "Animation/FX/PointingHand";
    private const string Click = "click";
    private const float FadeTime = 0.25f;

    private static PointingHand? _current;

    [Authored] private StateAnimator _finger;
    [Authored] private float _seconds;

    private LocationObject? _thing;

    /// <summary>Whoever else has something to show waits meanwhile.</summary>
    public static bool IsPointing => _current.Alive() is { _thing: not null, Owner.ActiveInTree: true };

    /// <summary>At something in this part of the world, which isn't the given thing itself.</summary>
    public static bool IsPointingInto(Rect place, SceneObject? other) =>
        IsPointing && _current!._thing!.SceneObject != other && place.Contains(_current.Owner.Position.AsVector2());

    /// <summary>Brings the view to a thing that the player looks for, with its price, or with the time until it can be used.</summary>
    public static void LeadTo(LocationObject thing)
    {
        CameraController.Instance?.ShowThing(thing.GetBubblePosition().AsVector2());
        LocationNeighbours.Bubbles.ShowPrice(thing);
        PointAt(thing);
    }

    /// <summary>There is never more than one.</summary>
    public static void PointAt(LocationObject thing)
    {
        _current.Alive()?.Leave();
        if (thing.SceneObject is not { } view)
            return;
        var hand = Assets.Get<SceneObject>(RESOURCE_NAME)!.Copy(view);
        hand.Position = ObjectsZSorter.GetPosForUIOnLocation(new Vector3(thing.FindTouchZone()?.Center ?? thing.GetWorldCenter(), 0));
        _current = hand.Get<PointingHand>()!;
        _current._thing = thing;
    }

    public static void OnTouched(LocationObject? thing)
    {
        if (_current.Alive() is { } current && current._thing == thing)
            current.Leave();
    }

    protected override void OnStart()
    {
        _finger.SetTrigger(Click);
        Owner.LocalScale = Vector3.Zero;
        Tween.Scale(Owner, 1, FadeTime).Ease(Ease.OutBack);
        StartRoutine(LeaveLater());
    }

    /// <summary>The player has gone into a level, and the end that it was waiting for would never come.</summary>
    protected override void OnDisabled() => Leave();

    private IEnumerator<Wait> LeaveLater()
    {
        yield return Wait.Seconds(_seconds);
        Leave();
    }

    private void Leave()
    {
        _thing = null;
        Tween.Scale(Owner, 0, FadeTime).Ease(Ease.InQuad);
        Owner.Destroy(FadeTime);
    }
}
