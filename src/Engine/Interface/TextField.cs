using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A text that the player writes: with a caret, a selection, and the usual keys.</summary>
public class TextField : Control, ITouchClick, ISelectable, IDragPrepare, IDrag
{
    private int _caret;
    private int _mark;
    private TextCaret? _look;
    private double _movedAt;

    /// <summary>Shows what is written. It stands in a rectangle with an <see cref="AreaMask"/>, so that long lines can move.</summary>
    [Authored]
    public Text Label { get; set; } = null!;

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
            (_caret, _mark) = (Math.Min(_caret, value.Length), Math.Min(_mark, value.Length));
            ShowText();
            Changed.Invoke(value);
        }
    } = "";

    /// <summary>0 for any length.</summary>
    [Authored]
    public int MostCharacters { get; set; }

    /// <summary>Enter begins a new line.</summary>
    [Authored]
    public bool Multiline { get; set; }

    /// <summary>Takes digits and a leading minus only.</summary>
    [Authored]
    public bool NumbersOnly { get; set; }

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

    private int Start => Math.Min(_caret, _mark);

    private int End => Math.Max(_caret, _mark);

    /// <summary>Letters go here from now on.</summary>
    public void Select() => Game.Current.Touches.Select(Owner);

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
        if (!_look.IsAlive())
            _look = TextCaret.AddTo(Label);
        IsWriting = true;
        (_mark, _caret) = (0, Value.Length);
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
        if (!IsWriting)
            return;
        if (Input.Text.Length > 0)
            Write(Input.Text);
        _look!.Alpha = (Time.RealNow - _movedAt) % 1 < 0.55 ? 1 : 0;
    }

    private void Type(Key key)
    {
        bool keeps = Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);
        bool commands = Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl) || Input.IsHeld(Key.LeftMeta) || Input.IsHeld(Key.RightMeta);
        switch (key)
        {
            case Key.Left:
                MoveTo(_caret != _mark && !keeps ? Start : Step(_caret, -1, commands), keeps);
                break;
            case Key.Right:
                MoveTo(_caret != _mark && !keeps ? End : Step(_caret, 1, commands), keeps);
                break;
            case Key.Up or Key.Down when Multiline:
                var at = Label.CaretAt(ToCharacter(_caret));
                MoveTo(ToText(Label.CharacterAt(new Vector2(at.X, at.Center.Y + (key == Key.Up ? at.Height : -at.Height)))), keeps);
                break;
            case Key.Home:
                MoveTo(0, keeps);
                break;
            case Key.End:
                MoveTo(Value.Length, keeps);
                break;
            case Key.Backspace:
                Replace(_caret == _mark ? Step(_caret, -1, commands) : Start, End, "");
                break;
            case Key.Delete:
                Replace(Start, _caret == _mark ? Step(_caret, 1, commands) : End, "");
                break;
            case Key.Enter when Multiline:
                Write("\n");
                break;
            case Key.Enter:
                Submitted.Invoke(Value);
                Game.Current.Touches.Select(null);
                break;
            case Key.A when commands:
                (_mark, _caret) = (0, Value.Length);
                ShowText();
                break;
            case Key.C or Key.X when commands && _caret != _mark:
                Clipboard.Text = Value[Start..End];
                if (key == Key.X)
                    Write("");
                break;
            case Key.V when commands:
                Write(Clipboard.Text);
                break;
        }
    }

    private void Write(string text)
    {
        text = string.Concat(text.Where(c => NumbersOnly ? char.IsAsciiDigit(c) || c == '-' : !char.IsControl(c) || (c == '\n' && Multiline)));
        int room = MostCharacters > 0 ? MostCharacters - (Value.Length - (End - Start)) : int.MaxValue;
        Replace(Start, End, text.Length <= room ? text : text[..Math.Max(room, 0)]);
    }

    private void Replace(int start, int end, string text)
    {
        string value = string.Concat(Value.AsSpan(0, start), text, Value.AsSpan(end));
        _caret = _mark = start + text.Length;
        _movedAt = Time.RealNow;
        Value = value;
        ShowText();
    }

    private void MoveTo(int place, bool keepsMark)
    {
        _caret = place;
        if (!keepsMark)
            _mark = place;
        _movedAt = Time.RealNow;
        ShowText();
    }

    /// <summary>The next place for the caret: whole letters, or whole words.</summary>
    private int Step(int from, int direction, bool word)
    {
        int place = from;
        do
        {
            if (place + direction < 0 || place + direction > Value.Length)
                return place;
            place = direction > 0
                ? place + StringInfo.GetNextTextElementLength(Value, place)
                : place - (place > 1 && char.IsLowSurrogate(Value[place - 1]) ? 2 : 1);
        }
        while (word && place > 0 && place < Value.Length && !(char.IsWhiteSpace(Value[place - 1]) && !char.IsWhiteSpace(Value[place])));
        return place;
    }

    private string Limit(string value) => MostCharacters > 0 && value.Length > MostCharacters ? value[..MostCharacters] : value;

    private int Find(TouchEvent touch) => ToText(Label.CharacterAt(touch.PositionOn(Label.Owner)));

    /// <summary>Pairs of surrogates are one character on the screen.</summary>
    private int ToCharacter(int place) => place - Value.Take(place).Count(char.IsLowSurrogate);

    private int ToText(int character)
    {
        int place = 0;
        for (; character > 0 && place < Value.Length; character--)
            place += char.IsHighSurrogate(Value[place]) ? 2 : 1;
        return Math.Min(place, Value.Length);
    }

    private void ShowText()
    {
        if (Label.Alive() is not { } label)
            return;
        label.Value = Value;
        if (Hint.Alive() is { } hint)
            hint.Active = Value.Length == 0;
        if (!Multiline && label.Owner.Area is { Above: { } window } area)
            KeepInView(label, area, window.Size.X);
        if (_look.Alive() is { } look)
            look.Show(IsWriting, ToCharacter(Start), ToCharacter(End), ToCharacter(_caret));
    }

    /// <summary>A line longer than the field moves so that the caret shows.</summary>
    private void KeepInView(Text label, Area area, float width)
    {
        float caret = IsWriting ? label.CaretAt(ToCharacter(_caret)).X - area.Rect.X : 0;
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
