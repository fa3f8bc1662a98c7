using NewUISystem.Items;

namespace minievents;

/// <summary>A scroll with the spell of its level.</summary>
public sealed class MagicScrollView : AbstractMiniEventView
{
    private const string IDLE = "idle_scroll_";
    private const string CAST = "cast_scroll_";
    private const string UPGRADE = "upgrade_scroll_";
    private const string DOWNGRADE = "downgrade_scroll_";

    private const float ExplosionTime = 1.483f;
    private const float TimeToLook = 0.5f;
    private const int BurstParticles = 80;

    [Authored] private Skeleton _scroll;
    [Authored] private CreatorWithCenteredUIItemsList _bonusCreator;
    [Authored] private AppearWithTweenEffectAnimator _bonusAnimator;
    [Authored] private List<Particles> _particleSystems = [];
    [Authored] private Particles _burst;

    private List<TokenReward>? _castBuff;
    private Action<RewardImageItem>? _cast;
    private Action? _casted;
    private Action? _downgraded;

    /// <summary>What was planned before belongs to another window.</summary>
    private int _attachment;

    public void Idle(int level) => _scroll.Play(IDLE + level, loop: true);

    /// <param name="callback">The scroll has fallen back.</param>
    public void Downgrade(int level, Action? callback = null)
    {
        _downgraded = callback;
        _scroll.Play(DOWNGRADE + level, loop: false);
        AudioManager.PlaySound(SoundEnum.MagicScrollDowngrade);
    }

    /// <param name="level">The new one.</param>
    /// <param name="onExploded">The new spell is there.</param>
    public IEnumerator<Wait> Upgrade(int level, Action onExploded)
    {
        int attachment = _attachment;
        SetParticlesEmission(true);
        _scroll.Play(UPGRADE + (level - 1), loop: false);
        AudioManager.PlaySound(SoundEnum.MagicScrollAppear);
        yield return Wait.RealSeconds(ExplosionTime);
        if (!IsStill(attachment))
            yield break;
        _burst.Emit(BurstParticles);
        Idle(level);
        onExploded();
        AudioManager.PlaySound(SoundEnum.MagicScrollApply);
        yield return Wait.RealSeconds(TimeToLook);
        if (IsStill(attachment))
            OnReadyForUserInput(true);
    }

    /// <param name="cast">Gets each booster once its icon is there.</param>
    public void Cast(int level, List<TokenReward> buff, Action<RewardImageItem> cast, Action callback)
    {
        (_castBuff, _cast, _casted) = (buff, cast, callback);
        _scroll.Play(CAST + level, loop: false);
        AudioManager.PlaySound(SoundEnum.MagicScrollApply);
    }

    public override void ProcessUserInput() => OnReadyForUserInput(false);

    public void SetParticlesEmission(bool isOn) => _particleSystems.ForEach(particles => particles.Emits = isOn);

    public override void Clear()
    {
        _attachment++;
        (_castBuff, _cast, _casted, _downgraded) = (null, null, null, null);
        _bonusCreator.Clear();
        _bonusAnimator.Clear();
        SetParticlesEmission(false);
    }

    protected override void OnCreated()
    {
        _scroll.MomentPassed += OnMoment;
        _scroll.Completed += (_, playback) =>
        {
            if (playback.Clip.Name.StartsWith(DOWNGRADE, StringComparison.Ordinal))
                Once.Tell(ref _downgraded);
        };
    }

    private bool IsStill(int attachment) => !IsDestroyed && attachment == _attachment;

    /// <summary>The spell pours out.</summary>
    private void OnMoment(Skeleton scroll, ClipMoment moment)
    {
        if (_castBuff is not { } buff)
            return;
        var (cast, casted, attachment) = (_cast, _casted, _attachment);
        _castBuff = null;
        if (buff.Count == 0)
        {
            casted?.Invoke();
            return;
        }
        _burst.Emit(BurstParticles);
        _bonusAnimator.Init(_bonusCreator.Create(buff));
        _bonusAnimator.ItemAppeared += Hand;
        _bonusAnimator.Animate(() =>
        {
            if (IsStill(attachment))
                casted?.Invoke();
        });

        void Hand(IAppearingItem item)
        {
            if (IsStill(attachment) && item is RewardImageItem icon)
                cast?.Invoke(icon);
        }
    }
}
