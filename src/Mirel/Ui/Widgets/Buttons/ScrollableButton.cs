namespace Kernova.UI;

/// <summary>Shows that it is pressed, and leaves the click to what lies around it.</summary>
public sealed class ScrollableButton : Button
{
    public override void OnTouchClick(TouchEvent touch) { }
}
