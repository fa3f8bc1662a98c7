using Match3.ECS.Components;
using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.View;

public enum GemAnimationState
{
    none = 0,
    idle = 1,
    stoned = 2,
    blink = 3,
    hint = 4,
    amber = 5,
}

/// <summary>A gem. At rest it is one picture; its skeleton is only there while it blinks or hints.</summary>
public sealed class GemView : EntityView<ItemsEntity>
{
    [Authored] private Skeleton _skeleton;

    /// <summary>What the names of its animations begin with.</summary>
    [Authored] private string _elementName;

    [Authored] private SpriteRenderer _spriteRenderer;
    [Authored] private Sprite _spriteNormal;
    [Authored] private Sprite _spriteStoned;
    [Authored] private Sprite _spriteAmber;

    private GemAnimationState _currentState;

    [AlwaysAlive]
    public RainbowHighlightView? HighlightView => field = field.Alive() ?? Owner.GetInChildren<RainbowHighlightView>(inactive: true);

    public bool CanBlink => !_skeleton.Owner.Active && Entity is { isCovered: false, isLocked: false, hasIced: false };

    public void PlayAnimation(GemAnimationState state)
    {
        if (state == _currentState)
            return;
        _currentState = state;
        bool isStill = state is GemAnimationState.idle or GemAnimationState.stoned or GemAnimationState.amber;
        _spriteRenderer.Enabled = isStill;
        _skeleton.Owner.Active = !isStill;
        if (!isStill)
        {
            _skeleton.Play($"{_elementName}_{state}", loop: false);
            _skeleton.Update(0);
            return;
        }
        _spriteRenderer.Sprite = state switch
        {
            GemAnimationState.stoned => _spriteStoned,
            GemAnimationState.amber => _spriteAmber,
            _ => _spriteNormal,
        };
    }

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        UpdateIdleAnimation();
        // A new gem is faded in by its first move. Another life of this view may have ended before that.
        _spriteRenderer.Color = Color.White.WithAlpha(Entity!.isSpawned ? 0 : 1);
        HighlightView?.ResetAnimation();
    }

    protected override void OnCreated() => _skeleton.Completed += (_, _) => UpdateIdleAnimation();

    protected override void OnEnabled() => GemsViewController.Instance?.AddGem(this);

    protected override void OnDisabled()
    {
        if (GemsViewController.HasInstance())
            GemsViewController.Instance.RemoveGem(this);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        switch (component)
        {
            case StonedComponent:
                UpdateIdleAnimation();
                break;
            case HighlightedByRainbowComponent or DelayComponent when Entity is { isHighlightedByRainbow: true, hasDelay: true } item:
                HighlightView?.StartAnimation(item);
                Stretchable?.DisableFallingStretch();
                break;
            case DestroyedComponent or DestroyingComponent:
                Stretchable?.DisableFallingStretch();
                break;
        }
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent or CoveredComponent)
            UpdateIdleAnimation();
    }

    private void UpdateIdleAnimation() => PlayAnimation(Entity switch
    {
        { hasStoned: true } => GemAnimationState.stoned,
        { isCovered: true } item when IsInAmber(item) => GemAnimationState.amber,
        _ => GemAnimationState.idle,
    });

    private static bool IsInAmber(ItemsEntity item)
    {
        foreach (var cover in Contexts.sharedInstance.frontItems.GetEntitiesWithPosition(item.position.Value))
        {
            if (cover is { isAmber: true, isDestroyed: false })
                return true;
        }
        return false;
    }
}
