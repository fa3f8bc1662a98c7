using System.Numerics;
using Engine;

namespace Match3.Hud;

/// <summary>Somebody says something about the level. A new phrase comes when the one before has gone.</summary>
public sealed class DialogVisual : Component
{
    private const float AnimationTime = 0.4f;

    [Authored] private AlphaGroup _canvas = null!;
    [Authored] private Text _dialogText = null!;
    [Authored] private Image _avatar = null!;

    private Phrase? _next;
    private bool _isShow;
    private float _timer;
    private Vector2? _defaultPosition;
    private Sprite? _defaultSprite;

    private Vector2 DefaultPosition => _defaultPosition ??= Owner.Area!.AnchoredPosition;

    /// <param name="position">On the frame of the level; null for the usual place.</param>
    /// <param name="avatarSprite">Null for the usual one.</param>
    public void Show(string text, Sprite? avatarSprite = null, Vector2? position = null)
    {
        Owner.Active = true;
        var phrase = new Phrase(text, avatarSprite, position ?? DefaultPosition);
        if (_timer <= 0)
        {
            Begin(phrase);
            return;
        }
        (_next, _isShow) = (phrase, false);
    }

    public void Hide() => (_next, _isShow) = (null, false);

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
        _defaultSprite ??= _avatar.Sprite;
        (_next, _isShow) = (null, true);
        _dialogText.Value = phrase.Text;
        _avatar.Sprite = phrase.Avatar ?? _defaultSprite;
        Owner.Area!.AnchoredPosition = phrase.Position;
        PopIn.Show(_canvas, 0);
    }

    private sealed record Phrase(string Text, Sprite? Avatar, Vector2 Position);
}
