using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Peers out of its frame, and flies off when it is let go.</summary>
public sealed class SpiritView : EntityView<FrontItemsEntity>
{
    private const string ANIM_IDLE = "idle_1";
    private const string ANIM_BOO = "idle_2";
    private const string ANIM_FLY = "spirit_fly";
    private const string ANIM_FREE = "free";

    [Authored] private Skeleton _skeleton;

    private string _lastAnimation = "";

    public bool CanStir => Entity is { hasMoving: false, isDestroyed: false, hasDestroying: false };

    /// <summary>Its frame shakes with it.</summary>
    public void Stir()
    {
        PlayOnce(ANIM_BOO);
        foreach (var cover in Contexts.sharedInstance.frontItems.GetEntitiesWithPosition(Entity!.position.Value))
        {
            if (cover is { isSpiritFrame: true, hasView: true })
                cover.view.SceneObject.Alive()?.Get<SpiritFrameView>()?.SetShakeState();
        }
    }

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        PlayIdle();
    }

    protected override void OnCreated() => _skeleton.Completed += (_, playback) =>
    {
        if (Entity is { IsEnabled: true, isDestroyed: false, hasDestroying: false } && playback.Clip.Name == _lastAnimation)
            PlayIdle();
    };

    protected override void OnEnabled() => SpiritsViewController.Instance?.AddSpirit(this);

    protected override void OnDisabled()
    {
        if (SpiritsViewController.HasInstance())
            SpiritsViewController.Instance.RemoveSpirit(this);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is DestroyingComponent)
            PlayOnce(ANIM_FREE);
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is not PositionComponent || Entity is not { } spirit)
            return;
        if (!spirit.isSpiritEscapeMoving)
        {
            PlayOnce(ANIM_BOO);
            return;
        }
        PlayOnce(ANIM_FLY);
        spirit.isSpiritEscapeMoving = false;
        BoardSounds.Play(M3SoundEnum.MirelMove);
    }

    private void PlayIdle()
    {
        _lastAnimation = "";
        _skeleton.Play(ANIM_IDLE, loop: true);
    }

    private void PlayOnce(string animation)
    {
        _lastAnimation = animation;
        _skeleton.Play(animation, loop: false);
    }
}
