using UI.Setup.Message;

namespace Mirel.Story;

/// <summary>A cloud of magic passes over the screen and leaves the title of a chapter behind.</summary>
public sealed class FullscreenChapterWindow : FullscreenWindow<Chapter>
{
    private const string ANIM_SHOW = "Show";
    private const float WipeTime = 3;
    private const float ADDITIONAL_PAUSE = 3;
    private const float HideTime = 1.5f;

    /// <summary>The smoke passes this part of the screen.</summary>
    private const float FirstPart = 0.1f;
    private const float LastPart = 0.9f;

    [Authored] private StateAnimator _animator;
    [Authored] private Text _text;

    /// <summary>As wide as the screen; what lies to the right of it is hidden.</summary>
    [Authored] private AreaMask _mask;
    [Authored] private Area _chapterText;
    [Authored] private Particles _smoker;

    private float _speed = 1;

    /// <summary>The player's switch, while the music is off for the title.</summary>
    private bool? _musicEnabled;

    public override void InitWith(Chapter? setup)
    {
        base.InitWith(setup);
        Begin(setup?.OnFinished);
        _speed = setup is { Speed: > 0 } ? setup.Speed : 1;
        _text.Value = Localization.String(setup?.Name ?? "");
        _chapterText.Owner.Active = false;
    }

    public override void OnShow()
    {
        base.OnShow();
        // Covered by another window it begins again.
        StopRoutines();
        StartRoutine(Reveal());
    }

    protected override void CleanUp()
    {
        RestoreMusic();
        AudioManager.Instance.MuteMusic(false);
    }

    private IEnumerator<Wait> Reveal()
    {
        _animator.Speed = _speed;
        _animator.Set(ANIM_SHOW, true);
        _musicEnabled ??= AudioManager.Instance.MusicEnabled;
        AudioManager.Instance.MusicEnabled = false;
        AudioManager.PlaySound(SoundEnum.Chapter);
        _mask.Enabled = true;
        Smoke(true);
        for (float part = 0; part < 1; part += Time.Delta / (WipeTime / _speed))
        {
            Uncover(part);
            _chapterText.Owner.Active = true;
            yield return Wait.EndOfFrame;
        }
        Uncover(1);
        _mask.Enabled = false;
        Smoke(false);
        RestoreMusic();
        AudioManager.Instance.MuteMusic(true);
        yield return Wait.RealSeconds(ADDITIONAL_PAUSE / _speed);

        _animator.Set(ANIM_SHOW, false);
        yield return Wait.RealSeconds(HideTime / _speed);

        Close();
    }

    /// <summary>And the sparks in it.</summary>
    private void Smoke(bool emits) => _smoker.Owner.GetAllInChildren<Particles>().ForEach(particles => particles.Emits = emits);

    private void RestoreMusic()
    {
        if (_musicEnabled is { } enabled)
            AudioManager.Instance.MusicEnabled = enabled;
        _musicEnabled = null;
    }

    /// <summary>The mask moves over the title, which stays in the middle of the screen.</summary>
    private void Uncover(float part)
    {
        float width = InterfaceController.Instance.CanvasResolution.X, edge = float.Lerp(FirstPart, LastPart, part) * width;
        var mask = _mask.Owner.Area!;
        mask.AnchoredPosition = new Vector2(edge - width, 0);
        _chapterText.AnchoredPosition = -mask.AnchoredPosition;
        _smoker.Owner.Area!.AnchoredPosition = new Vector2(edge - width / 2, 0);
    }
}
