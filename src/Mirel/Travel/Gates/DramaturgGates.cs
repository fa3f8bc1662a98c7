namespace Mirel.Travel;

/// <summary>The gates of the theatre, on which each place that is finished hangs its mask. When all are there, they open.</summary>
public sealed class DramaturgGates : Component
{
    public const string NAME = "gates";

    /// <summary>The state in which they stay after the end of the story.</summary>
    public const string Opened = "idle_opened";

    /// <summary>All gates open with it.</summary>
    public const string OpeningSound = "gates";

    private const string AllMasks = "flowers_mask_anim_done";
    private const string Opening = "gates_opening";
    private const string RestEnding = "_done";

    /// <summary>Of the doors with their masks. Tall windows show all of it, too.</summary>
    private const float HalfWidth = 320;

    /// <summary>Where the animator rests; the names are also those in the save.</summary>
    private static readonly string[] OtherRests = ["idle", Opened];

    [Authored] private StateAnimator? _animator;
    [Authored] private Camera? _cam;
    [Authored] private float _zoomInSize = 4;
    [Authored] private float _zoomOutSize = 5.4f;

    private Action? _onAnimationComplete;

    public string CurrentState { get; private set; } = "idle";

    /// <param name="onComplete">The animation has come to rest, or there is no such animation.</param>
    public void Animate(string animation, Action? onComplete)
    {
        if (IsRest(animation) || !_animator!.States!.States.Any(state => state.Name == animation))
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Failed to parse animation:" + animation));
            onComplete?.Invoke();
            return;
        }
        if (animation == Opening)
            AudioManager.GetInstance()?.PlaySound(OpeningSound);
        else
            AudioManager.PlaySound(SoundEnum.GatesMask);
        _onAnimationComplete = onComplete;
        _animator.Play(animation);
    }

    public void SetState(string state)
    {
        if (!IsRest(state))
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Failed to parse state:" + state));
            state = OtherRests[0];
        }
        CurrentState = state;
        _animator!.Play(state);
    }

    public void ShowAsLoadingVisual() => _animator!.Play(AllMasks);

    public void OpenGates(Action onOpened) => Animate(Opening, onOpened);

    public void ZoomIn() => Tween.Zoom(_cam!, _zoomInSize, 1).InRealTime();

    public void ZoomOut() => Tween.Zoom(_cam!, ShowWhole(_zoomOutSize), 0.75f).InRealTime();

    protected override void OnCreated()
    {
        _animator!.StateEntered += OnStateEntered;
        if (_cam.Alive() is { } camera)
            camera.HalfHeight = ShowWhole(camera.HalfHeight);
    }

    private float ShowWhole(float halfHeight) => MathF.Max(halfHeight, HalfWidth / _cam!.Aspect);

    private static bool IsRest(string state) => state.EndsWith(RestEnding, StringComparison.Ordinal) || OtherRests.Contains(state);

    private void OnStateEntered(string state)
    {
        if (!IsRest(state))
            return;
        CurrentState = state;
        _onAnimationComplete?.Invoke();
    }
}
