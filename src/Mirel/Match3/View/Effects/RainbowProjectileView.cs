namespace Match3.ECS.View;

/// <summary>Flies from a rainbow to one of the items that it has chosen.</summary>
public sealed class RainbowProjectileView : Component
{
    [Authored] private TrailRenderer _trailRenderer;

    public void InitWith(ReactionsEntity projectile)
    {
        var target = ViewFacade.PositionToWorld(projectile.rainbowProjectile.Target);
        float moveTime = Configuration.Settings.RainbowProjectileFlyDuration;
        Owner.Position = ViewFacade.PositionToWorld(projectile.position.Value);
        _trailRenderer.Time = moveTime / 1.5f;
        _trailRenderer.Clear();
        Tween.MoveInWorld(Owner, target, moveTime);
        Owner.Destroy(moveTime + _trailRenderer.Time);
    }
}
