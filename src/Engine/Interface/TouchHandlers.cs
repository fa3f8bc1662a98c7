namespace Engine;

// What components implement to be told of touches on their object or on what lies below it. The nearest object upwards
// that has a handler gets the touch, with all of its components that handle it.

/// <summary>Also gets everything that follows from the press, wherever the touch goes.</summary>
public interface ITouchDown
{
    void OnTouchDown(TouchEvent touch);
}

/// <summary>The press that began here has ended, or became a drag of something else.</summary>
public interface ITouchUp
{
    void OnTouchUp(TouchEvent touch);
}

/// <summary>Pressed and released here, without a drag.</summary>
public interface ITouchClick
{
    void OnTouchClick(TouchEvent touch);
}

public interface ITouchEnter
{
    void OnTouchEnter(TouchEvent touch);
}

public interface ITouchExit
{
    void OnTouchExit(TouchEvent touch);
}

/// <summary>The press may become a drag of this.</summary>
public interface IDragPrepare
{
    void OnDragPrepare(TouchEvent touch);
}

public interface IDragStart
{
    void OnDragStart(TouchEvent touch);
}

public interface IDrag
{
    void OnDrag(TouchEvent touch);
}

public interface IDragEnd
{
    void OnDragEnd(TouchEvent touch);
}

/// <summary>Something dragged was let go over this; comes before the end of the drag.</summary>
public interface IDrop
{
    void OnDrop(TouchEvent touch);
}

public interface ITouchWheel
{
    void OnTouchWheel(TouchEvent touch);
}

/// <summary>Can hold the selection: it is what keys and written text go to.</summary>
public interface ISelectable
{
    void OnSelected();

    void OnDeselected();
}

/// <summary>Has a say in whether a point of the screen can be touched on its object and below.</summary>
public interface ITouchFilter
{
    bool LetsTouch(Vector2 point, Camera? camera);
}
