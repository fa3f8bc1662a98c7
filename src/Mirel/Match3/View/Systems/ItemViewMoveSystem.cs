using Match3.ECS.Components.Reactions;
using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Turns each step that the rules give an item into a movement of its view that ends in the same tick.</summary>
public sealed class ItemViewMoveSystem(
    Contexts contexts, M3ViewHabits viewHabits, M3Settings settings, IFallingMover fallingMover, IRegularMover regularMover)
    : SafeMultiReactiveSystem<IMovingView>(contexts)
{
    /// <summary>How far before and behind a portal things vanish and appear, in cells.</summary>
    private const float PortalDistance = 0.7f;

    /// <summary>The item that the player drags passes in front.</summary>
    private const float SwapDepth = 0.01f;

    private readonly ItemsContext _item = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly SceneObject _itemsHolder = ViewFacade.Elements;
    private readonly float _cellSize = ViewFacade.CellSize;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
        [contexts.items.CreateCollector(ItemsMatcher.Moving.Added()), contexts.frontItems.CreateCollector(FrontItemsMatcher.Moving.Added())];

    protected override bool Filter(IMovingView entity) => entity is { hasView: true, hasMoving: true, hasPosition: true };

    protected override void SafeExecute(List<IMovingView> entities)
    {
        foreach (var entity in entities)
        {
            if (entity.view.SceneObject.Alive() is { } view && view.Get<IItemPlacement>() is { } placement)
                Move(entity, view, placement);
        }
    }

    private void Move(IMovingView entity, SceneObject view, IItemPlacement placement)
    {
        float time = BoardTime.SecondsUntil(entity.moving.CompleteTick);
        CoverAtEdges(entity, view);
        var item = entity as ItemsEntity;
        if (item is not null)
            ShowAtStart(item, view, placement, time);

        if (item is { isFalling: true })
            Fall(item, placement);
        else if (item is { hasCauldronIngredient: true })
            return;
        else if (entity.isMovingByConveyor)
            Carry(entity, view, placement, time);
        else if (item is { isBoostersMerge: true })
            Merge(item, view, placement, time);
        else if (item is { hasSwapping: true })
            Swap(item, placement, time);
        else
            Glide(entity, placement, time);
    }

    private void CoverAtEdges(IMovingView entity, SceneObject view)
    {
        if (entity is not ItemsEntity item)
            return;
        var target = item.position.Value;
        if (item.hasTeleporting && item.hasPreviousPosition)
            EdgeMask.Cover(view, EdgeOf(item.previousPosition.Value, item.teleporting.InDirection, isWayOut: true), EdgeOf(target, item.teleporting.OutDirection, isWayOut: false));
        else if (item is { isSpawned: true, hasPreviousPosition: true } && !_board.CanHoldElement(item.previousPosition.Value))
            EdgeMask.Cover(view, EdgeOf(target, (Direction4)(target - item.previousPosition.Value), isWayOut: false));
        else
            EdgeMask.Uncover(view);
    }

    /// <summary>Where something that moves in this direction leaves the cell, or comes into it.</summary>
    private static EdgeMask.Edge EdgeOf(IntVector2 cell, Direction4 direction, bool isWayOut)
    {
        var step = StepTo(direction);
        var place = ViewFacade.PositionToBoard(cell) + step * (isWayOut ? 0.5f : -0.5f);
        return new EdgeMask.Edge(place.AsVector2(), Vector2.Normalize(step.AsVector2()) * (isWayOut ? -1 : 1));
    }

    private static void ShowAtStart(ItemsEntity item, SceneObject view, IItemPlacement placement, float time)
    {
        if (item.isSpawned && (item.isGem || item.isGateKey || item.isCoin || item.isBook) && view.GetInChildren<SpriteRenderer>() is { } picture)
            Tween.Alpha(picture, to: 1, time * 0.5f);
        if (item.hasPreviousPosition)
            placement.Position = ViewFacade.PositionToBoard(item.previousPosition.Value);
    }

    private void Fall(ItemsEntity item, IItemPlacement placement)
    {
        regularMover.Reset(placement);
        var target = ViewFacade.PositionToBoard(item.position.Value);
        float distance = item.fallDistance.Value * _cellSize;
        if (item.hasTeleporting)
        {
            fallingMover.MoveTo(placement, placement.Position + StepTo(item.teleporting.InDirection) * 0.5f, distance);
            fallingMover.CutPath(placement);
            fallingMover.MoveTo(placement, target - StepTo(item.teleporting.OutDirection) * 0.5f, distance);
        }
        fallingMover.MoveTo(placement, target, distance);
    }

    private void Carry(IMovingView entity, SceneObject view, IItemPlacement placement, float time)
    {
        fallingMover.Reset(placement);
        var target = ViewFacade.PositionToBoard(entity.position.Value);
        if (!entity.hasTeleporting)
        {
            regularMover.MoveTo(placement, target, time, viewHabits.ConveyorMovementEase);
            return;
        }
        var start = ViewFacade.PositionToBoard(entity.previousPosition.Value);
        regularMover.MoveTo(placement, start + StepTo(entity.teleporting.InDirection) * PortalDistance, time * 0.5f, null);
        regularMover.MoveTo(placement, target - StepTo(entity.teleporting.OutDirection) * PortalDistance, 0, null);
        regularMover.MoveTo(placement, target, time * 0.5f, null);
        ItemStretchable.TryStretchByCurveWithDuration(view, viewHabits.ConveyorTeleportScaling, time);
    }

    private void Swap(ItemsEntity item, IItemPlacement placement, float time)
    {
        fallingMover.Reset(placement);
        float depth = item.isSwappingDominant ? -SwapDepth : SwapDepth;
        placement.Position = placement.Position with { Z = depth };
        regularMover.MoveTo(placement, ViewFacade.PositionToBoard(item.position.Value) with { Z = depth }, time, null);
    }

    private void Glide(IMovingView entity, IItemPlacement placement, float time)
    {
        fallingMover.Reset(placement);
        var target = ViewFacade.PositionToBoard(entity.position.Value);
        if (entity.hasTeleporting)
        {
            if (entity is FrontItemsEntity { isMrSludger: true })
                return;
            placement.Position = target - StepTo(entity.teleporting.OutDirection) * PortalDistance;
        }
        regularMover.MoveTo(placement, target, time, null);
    }

    /// <summary>One booster is drawn into the other.</summary>
    private void Merge(ItemsEntity item, SceneObject view, IItemPlacement placement, float time)
    {
        fallingMover.Reset(placement);
        var start = placement.Position;
        var cell = item.position.Value;
        var target = ViewFacade.PositionToBoard(cell);
        float length = settings.DestroyTicks / (float)settings.TickRate;
        ConstrictionAnimator.AddToItemObject(view, target, length, viewHabits.MatchEffect);
        ConstrictionHighlightAnimator.Show(start, target, length);
        ShowUnion(cell, time);
    }

    /// <summary>The booster that lies there bumps when another of its kind comes in, and a flash shows that they are one.</summary>
    private void ShowUnion(IntVector2 cell, float time)
    {
        ItemsEntity? other = null;
        foreach (var candidate in _item.GetEntitiesWithPosition(cell))
        {
            // What is only there to be counted can't be seen.
            if (!candidate.hasMoving && other is not { hasView: true })
                other = candidate;
        }
        if (other is null)
        {
            Log.Error($"Can't find target special for effect at {cell}!");
            return;
        }
        var reactions = _reactions.GetEntitiesWithPosition(cell);
        if (reactions.Count == 0)
        {
            Log.Error($"Can't find reaction for effect at {cell}!");
            return;
        }
        bool isDouble = false, isRainbow = false;
        foreach (var reaction in reactions)
        {
            isDouble |= reaction is { hasBurst: true, burst.Type: BurstType.DoubleBomb } or { isFrogJump: true, hasFrogToteBooster: false };
            isRainbow |= reaction is { hasBurst: true, burst.Type: BurstType.DoubleRainbow } or { hasRainbowSpread: true };
        }
        if (isDouble && other.hasView && other.view.SceneObject.Alive() is { } otherView)
        {
            ItemStretchable.TryStretchByCurveWithDelay(
                otherView, viewHabits.DoubleItemBumpEffectCurve, settings.SwapTime + viewHabits.DoubleItemBumpDelay);
        }
        if (!isRainbow)
            Tween.Delay(time, _itemsHolder).Then(() => ViewFacade.GetEffect(cell, EffectType.FrogToteSpawn));
    }

    private static Vector3 StepTo(Direction4 direction) => ViewFacade.PositionToBoard((IntVector2)direction);
}
