namespace Match3.ECS.Systems
{
    // What entities of several contexts have in common, so that one system can serve them all.

    public interface IDestroyedEntity : IDestroyed;

    public interface IDestroyableByLevel : ILives, IDestroyed;

    public interface IMovableItem : IMoving, IPreviousPosition, ITeleporting, IMovingByConveyor;

    public interface IStoneable : IStoned;

    public interface IViewable : IView, IDestroyed;

    public interface IViewEntity : IView;

    public interface IViewableByLives : IView, ILives;

    public interface IMovingView : IMoving, IPosition, IPreviousPosition, ITeleporting, IMovingByConveyor, IView;

    /// <summary>An entity that a level can ask the player to collect.</summary>
    public interface ITargetable : ILayer, ICollectedToTarget
    {
        /// <summary>Whether the entity is of the colour and booster kind that the target wants. Its component is tested apart.</summary>
        bool IsMatchesTargetParams(StateEntity target);

        /// <summary>Whether the entity counts in its present state.</summary>
        bool ReadyToCollect();
    }
}

namespace Match3
{
    using Match3.ECS.Systems;
    using Match3.Elements;

    public sealed partial class CellStatesEntity : IDestroyedEntity;

    public sealed partial class ReactionsEntity : IDestroyedEntity;

    public sealed partial class StateEntity : IDestroyedEntity;

    public sealed partial class ItemStatesEntity : IDestroyedEntity, IDestroyableByLevel, ITargetable, IViewable, IViewEntity
    {
        public bool IsMatchesTargetParams(StateEntity target) => true;

        /// <summary>Ice counts as soon as it begins to break.</summary>
        public bool ReadyToCollect() => hasDestroying;
    }

    public sealed partial class BackItemsEntity
        : IDestroyedEntity, IDestroyableByLevel, IStoneable, ITargetable, IViewable, IViewEntity, IViewableByLives
    {
        public GroundKind? Kind => field ??= GroundKind.Of(this);

        public bool IsMatchesTargetParams(StateEntity target) => true;

        public bool ReadyToCollect() => isDestroyed;
    }

    public sealed partial class FrontItemsEntity
        : IDestroyedEntity, IDestroyableByLevel, IMovableItem, ITargetable, IViewable, IMovingView, IViewEntity, IViewableByLives
    {
        public CoverKind? Kind => field ??= CoverKind.Of(this);

        /// <summary>Whether matches and explosions wear the item down.</summary>
        public bool IsDestroyableByHit => Kind is { IsWornDownByHits: true };

        public bool IsMatchesTargetParams(StateEntity target) => true;

        /// <summary>An amethyst splits until its pieces are one cell large; only those count.</summary>
        public bool ReadyToCollect()
        {
            if (isIgnoreAsTarget)
                return false;
            return isAmethyst ? size.Value == IntVector2.One : isDestroyed;
        }
    }
}
