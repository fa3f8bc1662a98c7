namespace Engine;

/// <summary>A text that the player writes: with a caret, a selection, and the usual keys.</summary>
public class TextField : Control, ITouchClick, ISelectable, IDragPrepare, IDrag
{
    private readonly TextEdit _edit = new();
    private TextCaret? _look;
    private double _movedAt;

    /// <summary>Shows what is written. It stands in a rectangle with an <see cref="AreaMask"/>, so that long lines can move.</summary>
    [Authored]
    public Text Label { get; set; }

    /// <summary>There while nothing is written.</summary>
    [Authored]
    public SceneObject? Hint { get; set; }

    [Authored]
    public string Value
    {
        get;
        set
        {
            value = Limit(value ?? "");
            if (field == value)
                return;
            field = value;
            _edit.Value = value;
            ShowText();
            Changed.Invoke(value);
        }
    } = "";

    /// <summary>0 for any length.</summary>
    [Authored]
    public int MostCharacters { get => _edit.MostCharacters; set => _edit.MostCharacters = value; }

    /// <summary>Enter begins a new line.</summary>
    [Authored]
    public bool Multiline { get => _edit.Multiline; set => _edit.Multiline = value; }

    /// <summary>Takes digits and a leading minus only.</summary>
    [Authored]
    public bool NumbersOnly { get => _edit.NumbersOnly; set => _edit.NumbersOnly = value; }

    /// <summary>With each letter.</summary>
    [Authored]
    public Listeners<string> Changed { get; } = new();

    /// <summary>Enter was pressed.</summary>
    [Authored]
    public Listeners<string> Submitted { get; } = new();

    /// <summary>Writing has ended, whatever the reason.</summary>
    [Authored]
    public Listeners<string> Ended { get; } = new();

    public bool IsWriting { get; private set; }

    /// <summary>Letters go here from now on.</summary>
    public void Select() => Game.Current.Touches.Select(Owner);

    /// <summary>The same behind what is there already. <see cref="Select"/> marks it, and the next letter would take its place.</summary>
    public void SelectEnd()
    {
        Select();
        MoveTo(Value.Length, keepsMark: false);
    }

    public override void OnTouchDown(TouchEvent touch)
    {
        base.OnTouchDown(touch);
        if (IsWriting)
            MoveTo(Find(touch), keepsMark: false);
    }

    public void OnTouchClick(TouchEvent touch)
    {
        if (!IsInteractable || IsWriting)
            return;
        Select();
        // Numbers are written anew, not added to.
        if (!NumbersOnly)
            MoveTo(Find(touch), keepsMark: false);
    }

    public void OnDragPrepare(TouchEvent touch) { }

    public void OnDrag(TouchEvent touch)
    {
        if (IsWriting)
            MoveTo(Find(touch), keepsMark: true);
    }

    void ISelectable.OnSelected()
    {
        Input.TakesText = true;
        Input.Typed += Type;
        Input.Written += Write;
        if (!_look.IsAlive())
            _look = TextCaret.AddTo(Label);
        IsWriting = true;
        _edit.SelectAll();
        _movedAt = Time.RealNow;
        RefreshLook();
        ShowText();
    }

    void ISelectable.OnDeselected() => StopWriting();

    private void StopWriting()
    {
        if (!IsWriting)
            return;
        IsWriting = false;
        Input.TakesText = false;
        Input.Typed -= Type;
        Input.Written -= Write;
        RefreshLook();
        ShowText();
        Ended.Invoke(Value);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Label.Rich = false;
        Label.Wraps = Multiline;
        ShowText();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (!IsWriting)
            return;
        StopWriting();
        Game.Current.Touches.Select(null);
    }

    protected internal override void OnFrame()
    {
        if (IsWriting)
            _look!.Alpha = (Time.RealNow - _movedAt) % 1 < 0.55 ? 1 : 0;
    }

    private void Write(string text)
    {
        _edit.Write(text);
        TakeEdit();
    }

    private void Type(Key key)
    {
        switch (key)
        {
            case Key.Up or Key.Down when Multiline:
                var at = Label.CaretAt(_edit.ToCharacter(_edit.Caret));
                MoveTo(_edit.ToText(Label.CharacterAt(new Vector2(at.X, at.Center.Y + (key == Key.Up ? at.Height : -at.Height)))), TextEdit.KeepsMark);
                break;
            case Key.Enter when !Multiline:
                Submitted.Invoke(Value);
                // Another field may have the letters by now.
                if (IsWriting)
                    Game.Current.Touches.Select(null);
                break;
            default:
                if (_edit.Type(key))
                    TakeEdit();
                break;
        }
    }

    private void TakeEdit()
    {
        _movedAt = Time.RealNow;
        Value = _edit.Value;
        ShowText();
    }

    private void MoveTo(int place, bool keepsMark)
    {
        _edit.MoveTo(place, keepsMark);
        _movedAt = Time.RealNow;
        ShowText();
    }

    private string Limit(string value) => MostCharacters > 0 && value.Length > MostCharacters ? value[..MostCharacters] : value;

    private int Find(TouchEvent touch) => _edit.ToText(Label.CharacterAt(touch.PositionOn(Label.Owner)));

    private void ShowText()
    {
        if (Label.Alive() is not { } label)
            return;
        label.Value = Value;
        Hint.Alive()?.Active = Value.Length == 0;
        if (!Multiline && label.Owner.Area is { Above: { } window } area)
            KeepInView(label, area, window.Size.X);
        _look.Alive()?.Show(IsWriting, _edit.ToCharacter(_edit.Start), _edit.ToCharacter(_edit.End), _edit.ToCharacter(_edit.Caret));
    }

    /// <summary>A line longer than the field moves so that the caret shows.</summary>
    private void KeepInView(Text label, Area area, float width)
    {
        float caret = IsWriting ? label.CaretAt(_edit.ToCharacter(_edit.Caret)).X - area.Rect.X : 0;
        float shift = area.AnchoredPosition.X;
        float length = label.Measure().X;
        if (length <= width - 4 || !IsWriting)
            shift = 0;
        else if (caret + shift > width - 4)
            shift = width - 4 - caret;
        else if (caret + shift < 4)
            shift = MathF.Min(0, 4 - caret);
        area.AnchoredPosition = area.AnchoredPosition with { X = shift };
    }
}

/// <summary>The caret and the marked part of a text, in one piece behind it.</summary>
internal sealed class TextCaret : Graphic
{
    private static readonly Color Marked = Color.Parse("#ffb84080");

    private Text _text = null!;
    private (bool IsThere, int Start, int End, int Caret) _shown;

    public static TextCaret AddTo(Text text)
    {
        var caret = new SceneObject("Caret", text.Owner).Add<TextCaret>();
        caret._text = text;
        caret.CatchesTouches = false;
        return caret;
    }

    public void Show(bool isThere, int start, int end, int caret)
    {
        _shown = (isThere, start, end, caret);
        MarkChanged();
    }

    protected override void Build(Mesh mesh)
    {
        if (!_shown.IsThere)
            return;
        for (int i = _shown.Start; i < _shown.End; i++)
        {
            var (from, to) = (_text.CaretAt(i), _text.CaretAt(i + 1));
            if (from.Y == to.Y)
                mesh.Add(new Rect(from.X, from.Y, to.X - from.X, from.Height), Marked);
        }
        var at = _text.CaretAt(_shown.Caret);
        if (_shown.Start == _shown.End)
            mesh.Add(new Rect(at.X - 1, at.Y, 2.5f, at.Height), _text.Color.WithAlpha(1));
    }
}
