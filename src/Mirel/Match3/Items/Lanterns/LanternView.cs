using System.Globalization;
using Match3.ECS.Components.Items;

namespace Match3.ECS.View;

/// <summary>
/// Counts the gems that it still needs. The rules count at once; the view counts when the gems have flown in, ever faster, and
/// its candle burns down with them.
/// </summary>
public sealed class LanternView : EntityView<FrontItemsEntity>
{
    // Triggers of the animator.
    private const string Hit = "Hit", Death = "Death", TextShow = "TextShow", TextHide = "TextHide", TextBump = "TextBump", ResetAnimations = "Reset";

    private const float HIT_ANIMATION_DELAY = 0.4f;
    private const float DELAY_BEFORE_HIT_ANIMATION = 0.3f;

    [Authored] private Text _hitsText;
    [Authored] private StateAnimator _animator;
    [Authored] private CandleView _candleView;
    [Authored] private LanternTextAnimationEvent _onBumpAnimationEvent;
    [Authored] private SpriteRenderer[] _coloredSpriteRenderers = [];
    [Authored] private Particles[] _coloredParticleSystems = [];

    /// <summary>How the number looks, for each colour.</summary>
    [Authored] private TextMaterial[] _textMaterials = [];

    private M3Settings _settings = null!;
    private bool _isHitsTextUpdating;
    private int _displayedLives, _currentLives, _maxLives;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        _settings = Configuration.Settings;
        _maxLives = Entity!.lives.Value;
        _candleView.Init(_maxLives);
        SetColors(Entity.lantern.Color);
        _currentLives = _maxLives - Entity.hits.Value;
        UpdateDisplayedLives();
    }

    public void SetCandleLight() => _candleView.SetLight();

    protected override void OnEnabled()
    {
        _animator.Reset();
        _animator.SetTrigger(ResetAnimations);
        _isHitsTextUpdating = false;
        UpdateDisplayedLives();
        _onBumpAnimationEvent.OnBumpEvent += UpdateVisual;
    }

    protected override void OnDisabled() => _onBumpAnimationEvent.OnBumpEvent -= UpdateVisual;

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is not HitsComponent hits)
            return;
        _currentLives = _maxLives - hits.Value;
        StartRoutine(ShowHit());
    }

    private void SetColors(ElementColor elementColor)
    {
        var color = Configuration.ViewStyles.GetLanternColor(elementColor);
        foreach (var renderer in _coloredSpriteRenderers)
            renderer.Color = color.WithAlpha(renderer.Alpha);
        foreach (var particles in _coloredParticleSystems)
            particles.StartColor = color;
        var material = Array.Find(_textMaterials, material => material.ElementColor == elementColor)!;
        (_hitsText.Color, _hitsText.OutlineColor) = (material.Color, material.OutlineColor);
    }

    private IEnumerator<Wait> ShowHit()
    {
        yield return Wait.Seconds(HIT_ANIMATION_DELAY);
        _animator.SetTrigger(Hit);
        BoardSounds.Play(M3SoundEnum.PopupTarget);
        yield return Wait.Seconds(_settings.LanternItemFlyDuration - HIT_ANIMATION_DELAY);
        // The count that runs already takes this gem in, too.
        if (_isHitsTextUpdating || _displayedLives <= _currentLives)
            yield break;
        _isHitsTextUpdating = true;
        var count = CountDown();
        while (count.MoveNext())
            yield return count.Current;
    }

    private IEnumerator<Wait> CountDown()
    {
        _displayedLives--;
        if (_displayedLives == 0)
        {
            yield return Wait.Seconds(_settings.LanternHitAnimationDuration);
            GoOut();
            yield break;
        }
        UpdateVisual();
        yield return Wait.Seconds(DELAY_BEFORE_HIT_ANIMATION);
        _animator.SetTrigger(TextShow);
        yield return Wait.Seconds(_settings.LanternShowTextDuration + _settings.LanternAfterShowTextDelay);
        // The last number stays until it dies.
        for (int absorbed = 1; _currentLives < _displayedLives && _displayedLives > 1; absorbed++)
        {
            _animator.SetTrigger(TextBump);
            _displayedLives--;
            yield return Wait.Seconds(_settings.GetLanternHitUpdateDuration(absorbed));
        }
        _animator.ResetTrigger(TextBump);
        // The number has told of these gems: the lantern doesn't swing for them any more.
        _animator.ResetTrigger(Hit);
        _animator.SetTrigger(TextHide);
        if (_currentLives == 0)
            GoOut();
        yield return Wait.Seconds(_currentLives == 0 ? _settings.LanternDeathAnimationDuration : _settings.LanternHideTextDuration);
        _isHitsTextUpdating = false;
    }

    private void GoOut()
    {
        _animator.SetTrigger(Death);
        BoardSounds.Play(M3SoundEnum.Completed);
    }

    private void UpdateVisual()
    {
        ShowNumber();
        _candleView.SetHeightAnimated(_displayedLives);
    }

    private void UpdateDisplayedLives()
    {
        _displayedLives = _currentLives;
        ShowNumber();
        // A window over the board has ended the count that would have done it.
        if (_displayedLives < _maxLives)
            _candleView.SetHeightAnimated(_displayedLives);
    }

    private void ShowNumber() => _hitsText.Value = _displayedLives.ToString(CultureInfo.InvariantCulture);

    public sealed class TextMaterial
    {
        [Authored] public ElementColor ElementColor { get; set; }

        [Authored] public Color Color { get; set; }

        [Authored] public Color OutlineColor { get; set; }
    }
}
