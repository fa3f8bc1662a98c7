using UI.Setup.Message;

namespace Mirel.Story;

/// <summary>Pictures over the whole screen. Each fades in over the one before and stays until the player taps.</summary>
public sealed class FullscreenPictureWindow : FullscreenWindow<FullscreenPicture>
{
    private const string Folder = "comix_shots";
    private const float SECONDS_BEFORE_TAP_TO_CONTINUE = 2;
    private const float SWITCH_IMAGE_TIME = 0.75f;
    private const float LOCK_TEXT_TIME = 0.3f;
    private const float FADE_IN_TIME = 0.5f;

    [Authored] private Image _image;
    [Authored] private Image _backImage;
    [Authored] private Image _fader;
    [Authored] private Button _fullScreenButton;
    [Authored] private Text _tapToContinueLabel;

    private string[] _picturesNames = [];
    private int _pictureId;

    /// <summary>Seconds until the next tap counts.</summary>
    private float _timer;

    public override void InitWith(FullscreenPicture? setup)
    {
        base.InitWith(setup);
        Begin(setup?.OnFinished);
        _picturesNames = setup?.Pictures ?? [];
        (_pictureId, _timer) = (0, SECONDS_BEFORE_TAP_TO_CONTINUE);
        (_image.Alpha, _backImage.Alpha, _fader.Alpha, _tapToContinueLabel.Alpha) = (0, 0, 0, 0);
        _fullScreenButton.Interactable = false;
    }

    public override void OnShow()
    {
        base.OnShow();
        if (_pictureId > 0)
            return;
        // Covered by another window it begins again.
        Tween.Cancel(_fader.Owner);
        Tween.Alpha(_fader, 1, FADE_IN_TIME).InRealTime().Then(ShowNextFrame);
    }

    public override void OnBackButtonPressed()
    {
        if (_fullScreenButton.Interactable)
            ShowNextFrame();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _fullScreenButton.Click.Add(ShowNextFrame);
    }

    protected override void OnFrame()
    {
        if (_timer <= 0)
            return;
        _timer -= Time.RealDelta;
        if (_timer > 0)
            return;
        Tween.Alpha(_tapToContinueLabel, 1, LOCK_TEXT_TIME).InRealTime();
        _fullScreenButton.Interactable = true;
    }

    private void ShowNextFrame()
    {
        _fullScreenButton.Interactable = false;
        if (_pictureId < _picturesNames.Length)
        {
            (_backImage.Sprite, _backImage.Color) = (_image.ActiveSprite, _image.Color);
            string name = _picturesNames[_pictureId++];
            _timer = SWITCH_IMAGE_TIME;
            _image.Alpha = 0;
            ImageLoader.Instance.SetSpriteToImage(_image, new TokenLibObject(name, Folder), (error, _) => OnLoaded(name, error), overrideRotation: true);
            return;
        }
        _timer = 0;
        _backImage.Alpha = 0;
        Tween.Alpha(_tapToContinueLabel, 0, LOCK_TEXT_TIME).InRealTime();
        Tween.Alpha(_image, 0, LOCK_TEXT_TIME).InRealTime();
        Tween.Alpha(_fader, 0, LOCK_TEXT_TIME).After(LOCK_TEXT_TIME).InRealTime().Then(Close);
    }

    private void OnLoaded(string name, string error)
    {
        if (IsDestroyed)
            return;
        if (error.Length == 0)
        {
            _image.Alpha = 0;
            Tween.Alpha(_image, 1, SWITCH_IMAGE_TIME).InRealTime();
            return;
        }
        BugTrack.NotifyError(BugData.Get(this).Add($"Failed to set fullscreen picture {name} expired!"));
        Close();
    }
}
