using System.Text.RegularExpressions;

namespace Common;

/// <summary>
/// Whether a button does anything that a player notices: something comes or goes, moves, or says or shows something else. What is never
/// still counts only for new words, and the button's own squash doesn't count at all.
/// </summary>
/// <param name="step">Lets a frame pass.</param>
public sealed partial class PressWatch(Action step)
{
    /// <summary>
    /// The language that is spoken already, a lock beside another one that still shows its tip, a secret of the testers, and the page of the
    /// daily gifts, where nobody shall give a missed one up by accident.
    /// </summary>
    private static readonly string[] Silent =
        ["Languages/English", "Languages/German", "Languages/French", "Languages/Russian", "Locked/Slot", "Settings/Panel/Left", "Settings/Panel/Right", "DailyGifts/Whole"];

    /// <summary>In more than a second, so that a clock has gone on.</summary>
    private const int Glances = 7;
    private const int FramesBetweenGlances = 10;

    private const int FramesBetweenLooks = 3;

    /// <summary>In frames. By then something has happened.</summary>
    private const int Patience = 150;

    private readonly Dictionary<Graphic, int> _looks = [];
    private readonly HashSet<Graphic> _restless = [];
    private readonly HashSet<string> _words = [];

    /// <summary>Some only answer to those who have had time to read: they get a second chance. Nobody presses one that has shrunk to nothing.</summary>
    public bool DoesSomething(Button button) =>
        Array.Exists(Silent, button.Owner.Path.EndsWith) || button.Owner.WorldScale.X == 0 || HasEffect(button) || HasEffect(button);

    private bool HasEffect(Button button)
    {
        _looks.Clear();
        _restless.Clear();
        _words.Clear();
        for (int i = 0; i < Glances; i++)
        {
            Learn(button.Owner);
            Pass(FramesBetweenGlances);
        }
        Learn(button.Owner);
        var place = button.ScreenPlace;
        Input.Press(place);
        step();
        Input.Release(place);
        for (int frame = 0; frame < Patience; frame += FramesBetweenLooks)
        {
            Pass(FramesBetweenLooks);
            if (HasChanged(button.Owner))
                return true;
        }
        // One that leaves has done its part, and one that can't be pressed any more was too late.
        return button is { IsDestroyed: true } or { IsInteractable: false } || !button.IsInReach;
    }

    private void Pass(int frames)
    {
        for (; frames > 0; frames--)
            step();
    }

    private void Learn(SceneObject button)
    {
        var seen = Look(button);
        foreach (var (graphic, look) in seen)
        {
            if (_looks.TryGetValue(graphic, out int before) ? before != look : _looks.Count > 0)
                _restless.Add(graphic);
        }
        _restless.UnionWith(_looks.Keys.Except(seen.Keys));
        foreach (var (graphic, look) in seen)
        {
            _looks[graphic] = look;
            if (graphic is Text text)
                _words.Add(WordsOf(text));
        }
    }

    private bool HasChanged(SceneObject button)
    {
        var seen = Look(button);
        return seen.Any(now => _restless.Contains(now.Key)
                ? now.Key is Text text && !_words.Contains(WordsOf(text))
                : !_looks.TryGetValue(now.Key, out int before) || before != now.Value)
            || _looks.Keys.Any(graphic => !_restless.Contains(graphic) && !seen.ContainsKey(graphic));
    }

    private static Dictionary<Graphic, int> Look(SceneObject button) => Game.Current.Scenes.FindAll<Graphic>()
        .Where(static graphic => graphic is { Enabled: true, Owner.ActiveInTree: true })
        .ToDictionary(static graphic => graphic, graphic => Describe(graphic, button));

    private static int Describe(Graphic graphic, SceneObject button)
    {
        object? shown = graphic switch
        {
            Text text => (text.Value, text.ShownCharacters == int.MaxValue),
            Image image => image.Sprite,
            SpriteRenderer picture => picture.Sprite,
            _ => null,
        };
        return graphic.Owner.IsBelow(button) ? HashCode.Combine(shown) : HashCode.Combine(shown, graphic.Color, graphic.Owner.ToWorld);
    }

    private static string WordsOf(Text text) => Digits().Replace(text.Value, "");

    [GeneratedRegex(@"\d")]
    private static partial Regex Digits();
}
