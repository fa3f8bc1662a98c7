namespace Engine;

/// <summary>Calls its listeners when clicked. Those bound in its template stay when code clears them.</summary>
public class Button : Control, ITouchClick
{
    /// <summary>A finger has clicked a button that does something, whichever it was.</summary>
    public static event Action? AnyClicked;

    [Authored]
    public Listeners Click { get; } = new();

    public virtual void OnTouchClick(TouchEvent touch)
    {
        if (!IsInteractable)
            return;
        if (!Click.IsEmpty)
            AnyClicked?.Invoke();
        Press();
    }

    /// <summary>As if it had been clicked.</summary>
    public void Press() => Click.Invoke();
}
