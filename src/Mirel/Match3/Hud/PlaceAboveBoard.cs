namespace Match3.Hud;

/// <summary>Gives an object beside the board another place while the display stands above the board, in tall windows.</summary>
public sealed class PlaceAboveBoard : Component
{
    [Authored] private Anchors _hangsOn = Anchors.Center;
    [Authored] private Vector2 _place;

    private (Anchors Anchors, Vector2 Place) _usual;

    protected override void OnCreated()
    {
        _usual = (Owner.Area!.Anchors, Owner.Area.AnchoredPosition);
        Screen.Changed += Move;
        Move();
    }

    protected override void OnDestroyed() => Screen.Changed -= Move;

    private void Move() => (Owner.Area!.Anchors, Owner.Area.AnchoredPosition) = UIBorder.IsDisplayAbove ? (_hangsOn, _place) : _usual;
}
