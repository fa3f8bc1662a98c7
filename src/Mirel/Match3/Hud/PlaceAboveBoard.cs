namespace Match3.Hud;

/// <summary>Gives an object beside the board another place while the display stands above the board, in tall windows.</summary>
public sealed class PlaceAboveBoard : Component
{
    private const float MoveTime = 0.3f;

    [Authored] private Anchors _hangsOn = Anchors.Center;
    [Authored] private Vector2 _place;

    /// <summary>How far it moves aside for the piggy bank, which stands there, too.</summary>
    [Authored] private Vector2 _roomForPig;

    private (Anchors Anchors, Vector2 Place) _usual;
    private bool _isPigThere;
    private Tween _movement;

    private Vector2 Place => _isPigThere ? _place + _roomForPig : _place;

    public void MakeRoomForPig(bool isPigThere)
    {
        if (_isPigThere == isPigThere)
            return;
        _isPigThere = isPigThere;
        _movement.Cancel();
        if (UIBorder.IsDisplayAbove)
            _movement = Tween.Move(Owner.Area!, Place, MoveTime).Ease(Ease.OutCubic);
    }

    protected override void OnCreated()
    {
        _usual = (Owner.Area!.Anchors, Owner.Area.AnchoredPosition);
        Screen.Changed += Move;
        Move();
    }

    protected override void OnDestroyed() => Screen.Changed -= Move;

    private void Move()
    {
        _movement.Cancel();
        (Owner.Area!.Anchors, Owner.Area.AnchoredPosition) = UIBorder.IsDisplayAbove ? (_hangsOn, Place) : _usual;
    }
}
