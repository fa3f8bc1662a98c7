/*
 * Plays the sludger's animations and sounds as components are added to its entity or replaced.
 * One-shot clips such as hit, dash and portal end in OnAnimationComplete, which picks what
 * follows: the stun loop, the way out of a portal or idling. Play records the running one-shot in
 * _lastAnimation, and that is how a completion is matched to it.
 */
using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.ECS.View;

/// <summary>Slips from cell to cell, dives through portals and sees stars when it is hit: one for each move that it will still sit out.</summary>
public sealed class MrSludgerView : EntityView<FrontItemsEntity>
{
    private const string ANIM_IDLE = "idle";
    private const string ANIM_DASH = "dash";
    private const string ANIM_PORTAL_IN = "portal_in";
    private const string ANIM_HIT = "hit_pre_stun";
    private const string ANIM_STUN = "stun";
    private const string ANIM_DEATH = "death";
    private const float Depth = 0.01f;

    [Authored] private Skeleton _skeleton;

    /// <summary>
    /// Empty while a loop plays, so the end of a loop's round matches nothing.
    /// </summary>
    private string _lastAnimation = "";

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        _skeleton.Owner.Active = true;
        Play(ANIM_IDLE, loop: true);
    }

    protected override void OnCreated() => _skeleton.Completed += OnAnimationComplete;

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        switch (component)
        {
            case MovingComponent:
                BoardSounds.Play(M3SoundEnum.SludgerStateChange);
                StartMove(Entity!);
                break;
            case StunnedComponent:
                BoardSounds.Play(M3SoundEnum.SludgerDamage);
                Play(ANIM_HIT, loop: false);
                break;
            case DestroyingComponent:
                BoardSounds.Play(M3SoundEnum.SludgerStateChange);
                BoardSounds.Play(M3SoundEnum.SludgerDeath);
                Play(ANIM_DEATH, loop: false);
                break;
        }
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        // A stun that counts down arrives here as a replacement. At 0 the sludger looks recovered,
        // though the component stays for one more move.
        if (current is not StunnedComponent stunned)
            return;
        if (stunned.Value > 0)
        {
            PlayStun(stunned.Value);
            return;
        }
        BoardSounds.Play(M3SoundEnum.SludgerNormalize);
        Play(ANIM_IDLE, loop: true);
    }

    private void StartMove(FrontItemsEntity sludger)
    {
        // Teleporting comes first, because the difference of two cells joined by a portal need not
        // be a single step. It, the previous position and the new position must be set before
        // Moving is added, since they are read at that moment.
        if (sludger.hasTeleporting)
            Play(Directed(ANIM_PORTAL_IN, sludger.teleporting.InDirection), loop: false);
        else if (sludger.hasPreviousPosition)
            Play(Directed(ANIM_DASH, (Direction4)(sludger.position.Value - sludger.previousPosition.Value)), loop: false);
        else
            Play(ANIM_IDLE, loop: false);
    }

    private static string Directed(string animation, Direction4 direction) => $"{animation}_{direction.Cast("left", "up", "right", "down")}";

    /// <summary>
    /// The clamp keeps the name within stun_1 to stun_3, whatever the count.
    /// </summary>
    private void PlayStun(int moves) => Play($"{ANIM_STUN}_{Math.Clamp(moves, 1, 3)}", loop: true);

    private void Play(string animation, bool loop)
    {
        _lastAnimation = loop ? "" : animation;
        _skeleton.Play(animation, loop);
    }

    private void OnAnimationComplete(Skeleton skeleton, Playback playback)
    {
        // A dying sludger is left alone, or idling would replace its death clip. The name check
        // ignores a clip that another has since replaced.
        if (Entity is not { IsEnabled: true, isDestroyed: false, hasDestroying: false } sludger || playback.Clip.Name != _lastAnimation)
            return;
        // The clip name ends in a direction, as in portal_in_left, so just its beginning is
        // compared.
        if (_lastAnimation.StartsWith(ANIM_PORTAL_IN, StringComparison.Ordinal) && sludger.hasTeleporting)
            TeleportOut(sludger);
        else if (_lastAnimation == ANIM_HIT && sludger.hasStunned)
            PlayStun(sludger.stunned.Value);
        else
            Play(ANIM_IDLE, loop: true);
    }

    /// <summary>Comes out at the edge of its new cell.</summary>
    private void TeleportOut(FrontItemsEntity sludger)
    {
        // The view jumps to the new cell while the body is about to be scaled to nothing.
        if (Get<IItemPlacement>() is { } placement)
            placement.Position = ViewFacade.PositionToBoard(sludger.position.Value);
        var direction = sludger.teleporting.OutDirection;
        var body = _skeleton.Owner;
        var rest = new Vector3(0, 0, Depth);
        // The body starts behind its resting place, against the way it comes out: by half a cell,
        // or by two thirds when it heads down (1 / 1.5).
        body.LocalPosition = rest - ViewFacade.PositionToBoard((IntVector2)direction) / (direction == Direction4.Down ? 1.5f : 2);
        body.LocalScale = new Vector3(0, 0, 1);
        float time = Configuration.Settings.SludgerTeleportOutDuration;
        Tween.Scale(body, Vector3.One, time);
        Tween.Move(body, rest, time);
        // As a one-shot, the dash leads back to idling when it completes.
        Play(Directed(ANIM_DASH, direction), loop: false);
    }
}
