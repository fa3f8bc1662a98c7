namespace Engine;

/// <summary>Shows all panels and hands touches and keys to them. A touch reaches the frontmost panel under it, or else the game.</summary>
[RunOrder(int.MaxValue)]
[Requires(typeof(Canvas))]
internal sealed class GuiSurface : Graphic, ITouchFilter, ITouchDown, ITouchUp, IDragPrepare, IDrag, ITouchWheel, ISelectable
{
    private const int InFront = short.MaxValue;

    private readonly GuiHand _hand = new();
    private readonly List<GuiPanel> _panels = [];
    private readonly Gui _gui;
    private int? _touch;

    public GuiSurface() => _gui = new Gui(_hand);

    /// <summary>Its mesh is made of the screen's pixels.</summary>
    protected internal override ref readonly Matrix4x4 Space => ref Pixels;

    private static readonly Matrix4x4 Pixels = Matrix4x4.Identity;

    /// <summary>The running game's own.</summary>
    public static GuiSurface Open()
    {
        var game = Game.Current;
        if (game.Gui.Alive() is { } open)
            return open;
        var owner = new SceneObject("Developers' tools");
        game.Scenes.Keep(owner);
        owner.Add<Canvas>().Order = InFront;
        return game.Gui = owner.Add<GuiSurface>();
    }

    public void Add(GuiPanel panel)
    {
        int place = _panels.FindIndex(other => other.Order > panel.Order);
        _panels.Insert(place < 0 ? _panels.Count : place, panel);
        Owner.Active = true;
    }

    public void Remove(GuiPanel panel)
    {
        _panels.Remove(panel);
        if (_hand.Field?.Panel == panel)
            StopWriting();
        if (_panels.Count == 0)
            Owner.Active = false;
    }

    /// <summary>Asks the panels, the frontmost first, whether the player's wish to go back was for them.</summary>
    public bool GoBack()
    {
        for (int i = _panels.Count - 1; i >= 0; i--)
        {
            if (_panels[i].GoBack())
                return true;
        }
        return false;
    }

    public bool LetsTouch(Vector2 point, Camera? camera) => _gui.PanelAt(point) is not null;

    void ITouchDown.OnTouchDown(TouchEvent touch)
    {
        if (_touch is not null || _gui.PanelAt(touch.Position) is not { } panel)
            return;
        _touch = touch.Id;
        (_hand.Panel, _hand.IsDrag, _hand.IsOnField) = (panel, false, false);
        BringForward(panel);
        var field = _hand.Field;
        Do(GuiAct.Press, touch);
        if (_hand.Field is null)
            return;
        if (_hand.Field != field)
            Game.Current.Touches.Select(Owner);
        else if (!_hand.IsOnField)
            StopWriting();
    }

    void IDragPrepare.OnDragPrepare(TouchEvent touch) => touch.WaitsForDrag = false;

    void IDrag.OnDrag(TouchEvent touch)
    {
        if (_touch != touch.Id)
            return;
        _hand.IsDrag |= Vector2.Distance(touch.Position, touch.PressPosition) >= Game.Current.Touches.DragThreshold;
        Do(GuiAct.Drag, touch);
    }

    void ITouchUp.OnTouchUp(TouchEvent touch)
    {
        if (_touch != touch.Id)
            return;
        // What the system took away was no click.
        if (touch.CanClick)
            Do(GuiAct.Release, touch);
        _hand.LetGo();
        _touch = null;
    }

    void ITouchWheel.OnTouchWheel(TouchEvent touch)
    {
        _hand.Turn(touch.Wheel);
        _hand.Panel = _gui.PanelAt(touch.Position);
        Do(GuiAct.Wheel, touch);
    }

    void ISelectable.OnSelected()
    {
        Input.TakesText = true;
        Input.Typed += Type;
        Input.Written += Write;
    }

    void ISelectable.OnDeselected()
    {
        Input.TakesText = false;
        Input.Typed -= Type;
        Input.Written -= Write;
        _hand.StopWriting();
    }

    /// <summary>Nobody will tell how the touch ends.</summary>
    protected internal override void OnDisabled()
    {
        _hand.LetGo();
        _touch = null;
    }

    protected internal override void OnLateFrame()
    {
        if (_touch is null)
            (_hand.Position, _hand.Panel) = (Input.MousePosition, _gui.PanelAt(Input.MousePosition));
        MarkChanged();
        // Without a window nobody else asks for it, and touches need to know where everything lies.
        _ = Mesh;
    }

    protected override void Build(Mesh mesh)
    {
        _gui.StartDrawing(mesh);
        for (int i = 0; i < _panels.Count; i++)
            _gui.Draw(_panels[i]);
    }

    private void Write(string text)
    {
        if (_hand.Field is not { } field)
            return;
        field.Edit.Write(text);
        React(GuiAct.Write);
    }

    private void Type(Key key)
    {
        if (_hand.Field is not { } field)
            return;
        if (key == Key.Enter && !field.Edit.Multiline)
        {
            StopWriting();
            return;
        }
        field.Type(key);
        React(GuiAct.Write);
    }

    private static void StopWriting() => Game.Current.Touches.Select(null);

    private void Do(GuiAct act, TouchEvent touch)
    {
        (_hand.Position, _hand.Delta) = (touch.Position, touch.Delta);
        React(act);
    }

    private void React(GuiAct act)
    {
        if ((act == GuiAct.Write ? _hand.Field?.Panel : _hand.Panel) is not { IsRunning: true } panel)
            return;
        _hand.Act = act;
        _gui.React(panel);
        _hand.Act = GuiAct.None;
    }

    private void BringForward(GuiPanel panel)
    {
        if (!_panels.Remove(panel))
            return;
        int place = _panels.FindIndex(other => other.Order > panel.Order);
        _panels.Insert(place < 0 ? _panels.Count : place, panel);
    }
}
