namespace Match3.ECS.View;

/// <summary>
/// An item glows, shakes and sparkles until the rainbow that has chosen it destroys it. That goes on when a window hides the board
/// for a moment.
/// </summary>
public sealed class RainbowHighlightView : Component
{
    private const float FadeTime = 1;

    [Authored] private SpriteRenderer? _highlightRenderer;
    [Authored] private Particles? _highlightParticle;
    [Authored] private Particles? _explodeParticle;
    [Authored] private bool _shakeWhileHighlighted = true;
    [Authored] private bool _highlightingEnabled = true;
    [Authored] private bool _explosionEnabled = true;

    private Color _highlightColor;
    private float _highlightingDuration;
    private float _explosionDuration;
    private float _startDelay;
    private bool _needFadeOut;

    [AlwaysAlive]
    private ItemStretchable? ItemStretchable => field = field.Alive() ?? Owner.GetInParents<ItemStretchable>();

    public void StartAnimation(ItemsEntity item)
    {
        PrepareTimings(item);
        Tween.Cancel(Owner);
        Owner.Active = true;
        Tween.Delay(_startDelay, Owner).Then(Highlight);
        Tween.Delay(_startDelay + _highlightingDuration, Owner).Then(Explode);
        Tween.Delay(_startDelay + _highlightingDuration + _explosionDuration, Owner).Then(ResetAnimation);
    }

    /// <summary>An item that has outlived the rainbow, in ice for instance, keeps its size.</summary>
    public void ResetAnimation()
    {
        Tween.Cancel(Owner);
        Owner.Active = false;
        _highlightRenderer.Alive()?.Enabled = false;
        (_highlightingDuration, _explosionDuration, _startDelay, _needFadeOut) = (0, 0, 0, false);
        SetEmission(_highlightParticle, false);
        SetEmission(_explodeParticle, false);
    }

    private void PrepareTimings(ItemsEntity item)
    {
        var settings = Configuration.Settings;
        var reactions = Contexts.sharedInstance.reactions;
        ReactionsEntity? explosion = null, projectile = null;
        foreach (var reaction in reactions.GetEntitiesWithPosition(item.position.Value))
        {
            if (reaction is { isExplosion: true, hasRainbowTarget: true, hasDelay: true })
                explosion ??= reaction;
        }
        if (explosion is not null)
        {
            foreach (var reaction in reactions.GetEntitiesWithPosition(explosion.rainbowTarget.SourcePosition))
            {
                if (reaction.hasRainbowProjectile && reaction.rainbowProjectile.Target == item.position.Value)
                    projectile ??= reaction;
            }
        }
        _needFadeOut = item is { isCovered: false, hasIced: false };
        _highlightColor = Configuration.ViewStyles.GetRainbowColor(item);
        if (item.hasDelay)
            _startDelay = BoardTime.SecondsUntil(item.delay.CompleteTick);
        float explosionTime = explosion is null ? 0 : MathF.Max(0, BoardTime.SecondsUntil(explosion.delay.CompleteTick) - _startDelay);
        float projectileTime = projectile is { hasDelay: true } ? BoardTime.SecondsUntil(projectile.delay.CompleteTick) : 0;
        _highlightingDuration = item.hasBooster ? projectileTime + settings.RainbowProjectileFlyDuration : explosionTime;
        if (_explodeParticle.IsAlive() && _explosionEnabled)
            _explosionDuration = settings.DestroyTime;
    }

    private void Highlight()
    {
        if (!_highlightingEnabled)
            return;
        if (_highlightRenderer.Alive() is { } renderer)
        {
            renderer.Enabled = true;
            Tween.Value(Owner, 0, 1, FadeTime, ShowGlow);
        }
        SetEmission(_highlightParticle, true);
        var habits = Configuration.ViewHabits;
        if (_shakeWhileHighlighted && _needFadeOut)
            ItemStretchable?.Shake(habits.RainbowTargetShakeFactor, habits.RainbowTargetShakeSpeed, _highlightingDuration);
    }

    private void ShowGlow(float alpha)
    {
        var color = _highlightColor.WithAlpha(alpha);
        _highlightRenderer.Alive()?.Color = color;
        _highlightParticle.Alive()?.StartColor = color;
    }

    private void Explode()
    {
        SetEmission(_highlightParticle, false);
        SetEmission(_explodeParticle, _explosionEnabled);
    }

    private static void SetEmission(Particles? particles, bool emits)
    {
        particles.Alive()?.Emits = emits;
    }
}
