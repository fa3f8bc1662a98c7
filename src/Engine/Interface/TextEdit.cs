using System.Globalization;

namespace Engine;

/// <summary>A text that is being written: its caret, its selection, and what keys do to it.</summary>
internal sealed class TextEdit
{
    private int _mark;

    public string Value
    {
        get;
        set
        {
            field = value;
            (Caret, _mark) = (Math.Min(Caret, value.Length), Math.Min(_mark, value.Length));
        }
    } = "";

    public int Caret { get; private set; }

    /// <summary>Of what is selected.</summary>
    public int Start => Math.Min(Caret, _mark);

    public int End => Math.Max(Caret, _mark);

    public int MostCharacters { get; set; }

    public bool Multiline { get; set; }

    public bool NumbersOnly { get; set; }

    /// <summary>While shift is held, moving the caret selects.</summary>
    public static bool KeepsMark => Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);

    private static bool Commands =>
        Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl) || Input.IsHeld(Key.LeftMeta) || Input.IsHeld(Key.RightMeta);

    /// <returns>False for keys that mean nothing here.</returns>
    public bool Type(Key key)
    {
        bool commands = Commands;
        switch (key)
        {
            case Key.Left:
                MoveTo(Caret != _mark && !KeepsMark ? Start : Step(Caret, -1, commands), KeepsMark);
                return true;
            case Key.Right:
                MoveTo(Caret != _mark && !KeepsMark ? End : Step(Caret, 1, commands), KeepsMark);
                return true;
            case Key.Home:
                MoveTo(0, KeepsMark);
                return true;
            case Key.End:
                MoveTo(Value.Length, KeepsMark);
                return true;
            case Key.Backspace:
                Replace(Caret == _mark ? Step(Caret, -1, commands) : Start, End, "");
                return true;
            case Key.Delete:
                Replace(Start, Caret == _mark ? Step(Caret, 1, commands) : End, "");
                return true;
            case Key.Enter when Multiline:
                Write("\n");
                return true;
            case Key.A when commands:
                SelectAll();
                return true;
            case Key.C or Key.X when commands && Caret != _mark:
                Clipboard.Text = Value[Start..End];
                if (key == Key.X)
                    Write("");
                return true;
            case Key.V when commands:
                Write(Clipboard.Text);
                return true;
            default:
                return false;
        }
    }

    /// <summary>In place of what is selected.</summary>
    public void Write(string text)
    {
        text = string.Concat(text.Where(c => NumbersOnly ? char.IsAsciiDigit(c) || c == '-' : !char.IsControl(c) || (c == '\n' && Multiline)));
        int room = MostCharacters > 0 ? MostCharacters - (Value.Length - (End - Start)) : int.MaxValue;
        Replace(Start, End, text.Length <= room ? text : text[..Math.Max(room, 0)]);
    }

    public void SelectAll() => (_mark, Caret) = (0, Value.Length);

    public void MoveTo(int place, bool keepsMark)
    {
        Caret = place;
        if (!keepsMark)
            _mark = place;
    }

    /// <summary>Pairs of surrogates are one character on the screen.</summary>
    public int ToCharacter(int place) => place - Value.Take(place).Count(char.IsLowSurrogate);

    public int ToText(int character)
    {
        int place = 0;
        for (; character > 0 && place < Value.Length; character--)
            place += char.IsHighSurrogate(Value[place]) ? 2 : 1;
        return Math.Min(place, Value.Length);
    }

    private void Replace(int start, int end, string text)
    {
        Value = string.Concat(Value.AsSpan(0, start), text, Value.AsSpan(end));
        Caret = _mark = start + text.Length;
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
}
