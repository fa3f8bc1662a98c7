using UI.Tutorial;

namespace Match3.Hud;

/// <summary>The hand that shows what to do on the board or beside it, again and again.</summary>
public sealed class HelperHandController : Component
{
    private static readonly HandDrag Swipe = new(Hold: 0.5f, Way: 1, Pause: 0.5f, Return: 1);

    [Authored] private MovingHandController _hand;

    /// <param name="place">In the world of the interface.</param>
    public void ShowClick(Vector2 place)
    {
        Begin();
        _hand.AnimateClick(ToCanvas(place));
    }

    public void ShowDoubleClick(Vector2 place)
    {
        Begin();
        _hand.AnimateDoubleClick(ToCanvas(place));
    }

    public void ShowSwipe(Vector2 start, Vector2 end)
    {
        Begin();
        _hand.AnimateMove(ToCanvas(start), ToCanvas(end), Swipe);
    }

    public void Hide()
    {
        _hand.StopAnimations();
        Owner.Active = false;
    }

    private void Begin()
    {
        Owner.Active = true;
        _hand.StopAnimations();
    }

    /// <summary>The hand counts from the lower left of the canvas.</summary>
    private Vector2 ToCanvas(Vector2 place) => Owner.WorldToLocal(new Vector3(place, 0)).AsVector2() - Owner.Area!.Rect.Min;
}
