/*
 * Turns changes of an ingredient's components into pictures, animations and sounds. Connecting
 * picks the sprites by index; after that the component callbacks drive everything. When Moving is
 * added, the view first looks for a cauldron in the target cell and, if it finds one, hands its
 * bubble and picture over to that CauldronView; otherwise the mover slides it to the cell. The hit
 * count kept here decides whether a hit is played and which idle loop follows it.
 */
using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.ECS.View;

/// <summary>Travels in a bubble, which trembles more with every hit, and leaves it at the cauldron.</summary>
public sealed class CauldronIngredientView : EntityView<ItemsEntity>, IMoverUser
{
    [Authored] private Sprite[] _ingredients = [];
    [Authored] private Sprite[] _stonedIngredients = [];
    [Authored] private SpriteRenderer _ingredientRenderer;
    [Authored] private SpriteRenderer _stonedIngredientRenderer;

    /// <summary>The bubble.</summary>
    [Authored] private Skeleton _skeleton;

    private IRegularMover _mover = null!;
    private int _currentHitCount;

    /// <summary>The members are named like the animations.</summary>
    public enum AnimationState
    {
        none = 0,
        hit = 1,
        idle = 2,
        idle_charged = 3,
        idle_supercharged = 4,
        pop = 5,
    }

    /// <summary>
    /// Has to be called before the ingredient first moves, because MoveIngredient uses the mover
    /// without a check.
    /// </summary>
    public void SetMover(IRegularMover mover) => _mover = mover;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        // Indices start at 1, so ingredient 1 takes element 0 of both arrays. An index of 0 or one
        // beyond the arrays would throw here.
        int picture = Entity!.cauldronIngredient.Index - 1;
        _ingredientRenderer.Sprite = _ingredients[picture];
        _stonedIngredientRenderer.Sprite = _stonedIngredients[picture];
        UpdateViewState();
        AnimateIdle();
    }

    /// <summary>
    /// The hit clip plays once, so its end has to start an idle loop again. The end of pop starts
    /// nothing.
    /// </summary>
    protected override void OnCreated() => _skeleton.Completed += (_, playback) =>
    {
        if (playback.Clip.Name == nameof(AnimationState.hit))
            AnimateIdle();
    };

    /// <summary>The bubble may hang on the cauldron by then.</summary>
    protected override void OnDestroyed()
    {
        _skeleton.Owner.Alive()?.Destroy();
        base.OnDestroyed();
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        switch (component)
        {
            // The guard does work of its own: it starts the flight into a cauldron when there is
            // one. The plain move runs when it returns false.
            case MovingComponent when !TryFlyToCauldron():
                MoveIngredient();
                break;
            case HitsComponent hits:
                AnimateHit(hits.Value);
                break;
            case StonedComponent:
                UpdateViewState();
                break;
        }
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is HitsComponent hits)
            AnimateHit(hits.Value);
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        switch (component)
        {
            case MovingComponent:
                AnimateIdle();
                break;
            case HitsComponent:
                // Hits are removed when the walk starts. Zero is never a rise, so no clip plays;
                // it resets the count, and the next AnimateIdle shows the calm loop.
                AnimateHit(0);
                break;
            case StonedComponent:
                UpdateViewState();
                break;
        }
    }

    private void UpdateViewState()
    {
        // Bubble and stone exclude each other, so both are set together from the same flag.
        _skeleton.Owner.Active = !Entity!.hasStoned;
        _stonedIngredientRenderer.Owner.Active = Entity.hasStoned;
    }

    private void AnimateIdle() => Play(_currentHitCount switch
    {
        < 1 => AnimationState.idle,
        1 => AnimationState.idle_charged,
        _ => AnimationState.idle_supercharged,
    }, loop: true);

    private void AnimateHit(int hitCount)
    {
        // Only a rise counts as a hit: from 1 to 2 plays the clip, from 2 to 0 just stores the
        // number. The new count is stored before playing, so the idle loop after the clip already
        // fits it.
        bool isHit = hitCount > _currentHitCount;
        _currentHitCount = hitCount;
        if (isHit)
            Play(AnimationState.hit, loop: false);
    }

    private void Play(AnimationState state, bool loop) => _skeleton.Alive()?.Play(state.ToString(), loop);

    private bool TryFlyToCauldron()
    {
        // The position already names the cell being entered when Moving is added, so this asks
        // about the target and not the cell being left.
        if (GetCauldronViewAt(Entity!.position.Value) is not { } cauldron)
            return false;
        Play(AnimationState.pop, loop: false);
        cauldron.Collect(_skeleton.Owner, _ingredientRenderer);
        BoardSounds.Play(M3SoundEnum.IngredientCollect);
        return true;
    }

    /// <summary>Only the lower left part of a cauldron has a view.</summary>
    private static CauldronView? GetCauldronViewAt(IntVector2 cell)
    {
        var items = Contexts.sharedInstance.items;
        if (items.GetCauldronIn(cell) is null)
            return null;
        // The main part is the cell itself or lies left, below or diagonally below it. From the
        // upper right part, for example, the first three steps find no view and the last one does.
        foreach (var step in (ReadOnlySpan<IntVector2>)[IntVector2.Zero, IntVector2.Left, IntVector2.Down, IntVector2.DownLeft])
        {
            if (items.GetCauldronIn(cell + step) is { hasView: true } part)
                return part.view.SceneObject.Alive()?.Get<CauldronView>();
        }
        return null;
    }

    private void MoveIngredient()
    {
        var item = Entity!;
        // Takes the time left until the completing tick, so that the picture arrives together with
        // the logic.
        float time = BoardTime.SecondsUntil(item.moving.CompleteTick);
        var placement = Get<IItemPlacement>();
        _mover.Reset(placement);
        _mover.MoveTo(placement, ViewFacade.PositionToBoard(item.position.Value), time, GetCurve(item));
        BoardSounds.Play(M3SoundEnum.IngredientMove);
    }

    /// <summary>A longer way is one movement that gets faster first and slower at its end.</summary>
    private static Curve? GetCurve(ItemsEntity item)
    {
        var habits = Configuration.ViewHabits;
        if (!item.hasPath || item.path.Length <= 1)
            return habits.IngredientMoveCurve;
        // MoveIngredientSystem stores the new step before it starts the move, so Step is the one
        // being walked. With a length of 3, step 1 speeds up, step 2 has no curve and step 3 slows
        // down; with a length of 2 there is no middle step.
        if (item.path.Step == 1)
            return habits.IngredientSpeedUpMoveCurve;
        return item.path.Step == item.path.Length ? habits.IngredientSlowDownMoveCurve : null;
    }
}
