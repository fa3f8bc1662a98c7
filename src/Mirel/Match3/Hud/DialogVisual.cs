using Match3.Windows;

namespace Match3.Hud;

/// <summary>Ilvie, or somebody else, says something about the level, or what is to be collected. A new phrase comes when the one before has gone.</summary>
public sealed class DialogVisual : Component
{
    private const float AnimationTime = 0.4f;

    /// <summary>Between it and the cells that it speaks of.</summary>
    private const float Gap = 12;

    [Authored] private AlphaGroup _canvas;
    [Authored] private Text _dialogText;
    [Authored] private LevelTargets _targets;
    [Authored] private SceneObject _ilvie;
    [Authored] private Image _avatar;

    /// <summary>Over the lower edge, where a large board leaves no room beside it.</summary>
    [Authored] private Vector2 _placeBelowBoard;

    private Phrase? _next;
    private Phrase? _shown;
    private bool _isShow;
    private float _timer;
    private (Anchors Anchors, Vector2 Position) _usual;

    /// <param name="position">On the frame of the level; null for the usual place.</param>
    /// <param name="avatarSprite">Null for Ilvie.</param>
    /// <param name="cells">What it speaks of.</param>
    public void Show(string text, Sprite? avatarSprite = null, Vector2? position = null, IEnumerable<IntVector2>? cells = null) =>
        Show(new Phrase(text, avatarSprite, position ?? _usual.Position, [.. cells ?? []]));

    public void ShowTargets() => Show(new Phrase(null, null, _usual.Position with { Y = 0 }, []));

    private void Show(Phrase phrase)
    {
        Owner.Active = true;
        if (_timer <= 0)
        {
            Begin(phrase);
            return;
        }
        (_next, _isShow) = (phrase, false);
    }

    public void Hide() => (_next, _isShow) = (null, false);

    protected override void OnCreated()
    {
        _usual = (Owner.Area!.Anchors, Owner.Area.AnchoredPosition);
        UIBorder.OnAspectChanged += Place;
    }

    protected override void OnDestroyed() => UIBorder.OnAspectChanged -= Place;

    protected override void OnFrame()
    {
        _timer = Math.Clamp(_timer + (_isShow ? Time.RealDelta : -Time.RealDelta), 0, AnimationTime);
        if (_timer <= 0 && !_isShow)
        {
            if (_next is { } next)
                Begin(next);
            else
                Owner.Active = false;
        }
        PopIn.Show(_canvas, _timer / AnimationTime);
    }

    private void Begin(Phrase phrase)
    {
        (_next, _shown, _isShow) = (null, phrase, true);
        _dialogText.Value = phrase.Text ?? "";
        _targets.Owner.Active = phrase.Text is null;
        if (phrase.Text is null)
            _targets.ShowProgress();
        (_avatar.Sprite, _avatar.Owner.Active) = (phrase.Avatar, phrase.Avatar is not null);
        _ilvie.Active = phrase.Text is null ? ConfigMatch3.Instance.ShowIlvieOnStart : phrase.Avatar is null;
        Place();
        PopIn.Show(_canvas, 0);
    }

    private void Place()
    {
        if (_shown is not { } phrase)
            return;
        (Owner.Area!.Anchors, Owner.Area.AnchoredPosition) = !UIBorder.IsDisplayAbove ? (_usual.Anchors, KeepInWindow(phrase.Position))
            : phrase.Text is null ? (_usual.Anchors, default)
            : (Anchors.At(0.5f, 0), _placeBelowBoard with { Y = FindHeight(phrase.Cells) });
    }

    /// <summary>Over the lower edge, or over the cells that it would cover there.</summary>
    private float FindHeight(IntVector2[] cells)
    {
        float lower = _placeBelowBoard.Y;
        if (cells.Length == 0)
            return lower;
        float half = Owner.Area!.Size.Y / 2;
        float upper = EdgeOf(cells.Min(static cell => cell.y)) + Gap + half;
        bool isCovered = EdgeOf(cells.Max(static cell => cell.y) + 1) < lower + half;
        return isCovered && upper + half <= EdgeOf(0) ? upper : lower;

        float EdgeOf(int row) => BoardPlaces.Of(new Vector2(0, row - 0.5f)).Y + Owner.Parent!.Area!.Size.Y / 2;
    }

    /// <param name="place">From the middle of the window.</param>
    private Vector2 KeepInWindow(Vector2 place)
    {
        var room = Vector2.Max((Owner.Parent!.Area!.Size - Owner.Area!.Size) / 2, Vector2.Zero);
        return Vector2.Clamp(place, -room, room);
    }

    /// <param name="Text">Null for the targets.</param>
    private sealed record Phrase(string? Text, Sprite? Avatar, Vector2 Position, IntVector2[] Cells);
}
