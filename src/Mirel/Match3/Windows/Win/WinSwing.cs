namespace Match3.Windows;

/// <summary>Mirel swings in under the light. When the bean tree has grown, a drop of water flies from the swing to the tree.</summary>
public sealed class WinSwing : Component
{
    private const string SWING_STATE_APPEAR = "appear";
    private const string SWING_STATE_APPEAR_WATERDROP = "appear_waterdrop";
    private const string SWING_STATE_DISAPPEAR = "disappear";
    private const string SWINGS_PARTICLES_EMIT_TIME = "kaboom";
    private const string SWINGS_WATERDROP_TIME = "waterdrop";
    private const string Idle = "idle";
    private const int BurstParticles = 100;
    private const int WaterParticles = 15;

    [Authored] private Skeleton _swing;

    /// <summary>Light behind the swing; hears "Show" and "Hide".</summary>
    [Authored] private StateAnimator _lightAnimator;
    [Authored] private List<Particles> _swingParticles = [];
    [Authored] private CustomCurveAnimationSettings _waterFlySettings;
    [Authored] private SceneObject _waterDrop;
    [Authored] private Particles _waterDropParticles;

    /// <summary>The swing has come to rest without a drop.</summary>
    public event Action? CameToRest;

    /// <summary>The tree has its water.</summary>
    public event Action? WaterDropLanded;

    public void Reset()
    {
        _lightAnimator.Reset();
        _swing.Owner.Active = false;
        _waterDrop.Active = false;
    }

    public void Appear(bool withWaterDrop, float speed)
    {
        _swing.TimeScale = speed;
        _swing.Clear();
        _swing.Owner.Active = true;
        _swing.Play(withWaterDrop ? SWING_STATE_APPEAR_WATERDROP : SWING_STATE_APPEAR, loop: false);
        _lightAnimator.SetTrigger("Show");
    }

    public void Disappear() => _swing.Play(SWING_STATE_DISAPPEAR, loop: false, track: 1);

    public void HideLight() => _lightAnimator.SetTrigger("Hide");

    protected override void OnCreated()
    {
        _swing.Completed += OnSwingCompleted;
        _swing.MomentPassed += OnSwingMoment;
    }

    private void OnSwingCompleted(Skeleton swing, Playback playback)
    {
        if (playback.Clip.Name is not (SWING_STATE_APPEAR or SWING_STATE_APPEAR_WATERDROP))
            return;
        swing.Play(Idle, loop: true);
        if (playback.Clip.Name == SWING_STATE_APPEAR)
            CameToRest?.Invoke();
    }

    private void OnSwingMoment(Skeleton swing, ClipMoment moment)
    {
        if (moment.Name == SWINGS_PARTICLES_EMIT_TIME)
            _swingParticles.ForEach(static particles => particles.Emit(BurstParticles));
        else if (moment.Name == SWINGS_WATERDROP_TIME)
            LaunchWaterDrop();
    }

    private void LaunchWaterDrop()
    {
        _waterDrop.Active = true;
        _waterDrop.GetOrAdd<CustomCurveAnimation>().Init(_waterFlySettings.Data, callback: _ =>
        {
            _waterDrop.Active = false;
            _waterDropParticles.Emit(WaterParticles);
            WaterDropLanded?.Invoke();
        });
    }
}
