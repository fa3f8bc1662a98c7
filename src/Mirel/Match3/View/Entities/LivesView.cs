using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Rests as a picture that tells its lives. A skeleton takes the picture's place as long as something happens to it.</summary>
public abstract class LivesView<T> : EntityView<T> where T : class, ILives
{
    [Authored] protected Skeleton _skeleton;
    [Authored] protected SpriteRenderer _spriteRenderer;

    /// <summary>The look with one life first.</summary>
    [Authored] private Sprite[] _spriteByLives = [];

    private string _lastAnimation = "";

    /// <summary>What the picture shows at rest; null for nothing.</summary>
    protected virtual Sprite? RestingSprite => Lives < 1 ? null : _spriteByLives[Math.Min(Lives, _spriteByLives.Length) - 1];

    protected int PicturesCount => _spriteByLives.Length;

    protected int Lives => Entity is { hasLives: true } entity ? entity.lives.Value : 0;

    protected bool IsResting => _lastAnimation.Length == 0;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        SetIdleState();
    }

    protected void SetIdleState()
    {
        _lastAnimation = "";
        _skeleton.Owner.Active = false;
        _spriteRenderer.Sprite = RestingSprite;
        _spriteRenderer.Owner.Active = RestingSprite is not null;
    }

    /// <param name="overPicture">The picture stays behind the skeleton.</param>
    protected void PlayOnce(string animation, bool overPicture = false)
    {
        _lastAnimation = animation;
        _spriteRenderer.Owner.Active = overPicture && RestingSprite is not null;
        _skeleton.Owner.Active = true;
        _skeleton.Play(animation, loop: false);
        _skeleton.Update(0);
    }

    /// <summary>A hit has changed the lives.</summary>
    protected abstract void OnLivesChanged();

    protected override void OnCreated() => _skeleton.Completed += OnAnimationComplete;

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is LivesComponent)
            OnLivesChanged();
    }

    /// <summary>What has lost its last life keeps the end of its last animation until it is taken away.</summary>
    private void OnAnimationComplete(Skeleton skeleton, Playback playback)
    {
        if (Entity is { IsEnabled: true } && Lives > 0 && playback.Clip.Name == _lastAnimation)
            SetIdleState();
    }
}
