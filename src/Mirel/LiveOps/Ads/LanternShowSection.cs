using System.Globalization;
using UI.Setup.Ads;

namespace UI;

/// <summary>
/// Odette's lantern show. A clock counts it down; when it is over, the curtain closes and the way out opens. Who leaves
/// before has not seen it.
/// </summary>
public sealed class LanternShowSection : WindowSection<LanternShow>
{
    private const string Animation = "show";
    private const float CurtainTime = 0.6f;

    [Authored] private Skeleton _show;
    [Authored] private SceneObject _clock;
    [Authored] private Image _clockFill;
    [Authored] private Text _secondsLeft;
    [Authored] private AlphaGroup _audience;
    [Authored] private SceneObject _ending;
    [Authored] private Area _leftCurtain;
    [Authored] private Area _rightCurtain;
    [Authored] private UIButtonHolder _leaveButtonHolder;
    [Authored] private AudioSource _tune;
    [Authored] private float _length = 15;

    private Action<bool>? _onEnd;
    private float _time;
    private int _shownSeconds = -1;
    private bool _isOver;

    public override void InitWith(LanternShow? setup)
    {
        base.InitWith(setup);
        _onEnd = setup?.OnEnd;
        _show.Play(Animation, loop: false);
        AudioManager.Instance.MuteMusic(true);
        if (AudioManager.Instance.SoundEnabled)
            _tune.Play();
        ButtonClose.Alive()?.Owner.Active = false;
    }

    public override void Close()
    {
        base.Close();
        // Whoever hears of it finds its own window on top again.
        Once.Tell(ref _onEnd, _isOver);
    }

    protected override void OnDestroySection() => AudioManager.Instance.MuteMusic(false);

    protected override void UpdateWaitingVisual(bool isWaiting) { }

    protected override void OnFrame()
    {
        if (_isOver)
            return;
        _time += Time.RealDelta;
        _clockFill.FillAmount = MathF.Min(1, _time / _length);
        int seconds = (int)MathF.Ceiling(_length - _time);
        if (seconds != _shownSeconds)
        {
            _shownSeconds = seconds;
            _secondsLeft.Value = int.Max(0, seconds).ToString(CultureInfo.InvariantCulture);
        }
        if (_time >= _length)
            End();
    }

    private void End()
    {
        _isOver = true;
        _clock.Active = false;
        _ending.Active = true;
        Tween.Alpha(_audience, to: 0, CurtainTime).InRealTime();
        Tween.Move(_leftCurtain, default, CurtainTime).Ease(Ease.OutQuad).InRealTime();
        Tween.Move(_rightCurtain, default, CurtainTime).Ease(Ease.OutQuad).InRealTime();
        // At the theatre several chests wait behind it.
        bool isChoiceAhead = InterfaceController.Instance.IsWindowSetuped<AdsStart>();
        _leaveButtonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String(isChoiceAhead ? "ads.show.leave" : "ads.show.leave_one"));
        ButtonClose.Alive()?.Owner.Active = true;
    }
}
