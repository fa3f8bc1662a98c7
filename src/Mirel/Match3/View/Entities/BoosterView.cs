using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>A bomb, rocket, frog or rainbow: always in motion, unless it is stone.</summary>
public sealed class BoosterView : EntityView<ItemsEntity>
{
    private const float UncoverEffectDelay = 0.12f;

    [Authored] private Skeleton _skeleton;
    [Authored] private SpriteRenderer _spriteRenderer;

    [AlwaysAlive]
    public RainbowHighlightView? HighlightView => field = field.Alive() ?? Owner.GetInChildren<RainbowHighlightView>(inactive: true);

    public void SetIdleState() => SetStoned(false);

    public void SetStonedState() => SetStoned(true);

    public void SetHintState() => ItemStretchable.TryStretchByCurve(Owner, Configuration.ViewHabits.SpecialMoveHint, ScaleDims.XY);

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        var item = Entity!;
        SetStoned(item.hasStoned);
        if (item.isUncoveredFromBox)
            StartRoutine(ShowUncovering());
        if (item.isHighlightedByRainbow)
            HighlightView?.StartAnimation(item);
        else
            HighlightView?.ResetAnimation();
        if (Contexts.sharedInstance.state.hasBonusTime)
            BoosterSounds.PlayMatch(item.booster.Type);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetStonedState();
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetIdleState();
    }

    private void SetStoned(bool isStoned)
    {
        _skeleton.Owner.Active = !isStoned;
        _spriteRenderer.Enabled = isStoned;
    }

    private IEnumerator<Wait> ShowUncovering()
    {
        ItemStretchable.TryStretchByCurve(Owner, Configuration.ViewHabits.SpecialAppearFromCover, ScaleDims.XY);
        yield return Wait.Seconds(UncoverEffectDelay);
        if (ViewFacade.ViewFactory.GetEffect(EffectType.MatchSpawnCell) is not { } effect)
            yield break;
        effect.SetParent(ViewFacade.Elements);
        effect.Position = Owner.Position;
    }
}
