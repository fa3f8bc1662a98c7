using Engine;
using Match3.Infrastructure;

namespace Match3.ECS.View;

/// <summary>An item glows, shakes and sparkles until the rainbow that has chosen it destroys it.</summary>
public sealed class RainbowHighlightView : Component
{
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
        Owner.Active = true;
        StartRoutine(Highlight());
    }

    public void ResetAnimation()
    {
        Owner.Active = false;
        if (_highlightRenderer.Alive() is { } renderer)
            renderer.Enabled = false;
        (_highlightingDuration, _explosionDuration, _startDelay, _needFadeOut) = (0, 0, 0, false);
        SetEmission(_highlightParticle, false);
        SetEmission(_explodeParticle, false);
        ItemStretchable?.ResetStretch();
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

    private IEnumerator<Wait> Highlight()
    {
        yield return Wait.Seconds(_startDelay);
        if (_highlightingEnabled)
        {
            if (_highlightRenderer.Alive() is { } renderer)
                StartRoutine(FadeIn(renderer));
            SetEmission(_highlightParticle, true);
            var habits = Configuration.ViewHabits;
            if (_shakeWhileHighlighted && _needFadeOut)
                ItemStretchable?.Shake(habits.RainbowTargetShakeFactor, habits.RainbowTargetShakeSpeed, _highlightingDuration);
        }
        yield return Wait.Seconds(_highlightingDuration);
        SetEmission(_highlightParticle, false);
        SetEmission(_explodeParticle, _explosionEnabled);
        yield return Wait.Seconds(_explosionDuration);
        ResetAnimation();
    }

    private IEnumerator<Wait> FadeIn(SpriteRenderer renderer)
    {
        renderer.Enabled = true;
        for (float alpha = 0; alpha < 1;)
        {
            alpha = MathF.Min(1, alpha + Time.Delta);
            renderer.Color = _highlightColor.WithAlpha(alpha);
            if (_highlightParticle.Alive() is { } particles)
                particles.StartColor = renderer.Color;
            yield return Wait.NextFrame;
        }
    }

    private static void SetEmission(Particles? particles, bool emits)
    {
        if (particles.Alive() is { } living)
            living.Emits = emits;
    }
}
