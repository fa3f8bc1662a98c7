namespace UI.Drop;

/// <summary>Moves one thing from where it came out to its counter.</summary>
public abstract class DropItemMover
{
    protected DropItem Item { get; private set; } = null!;

    protected Vector3 StartPosition { get; private set; }

    private IDropTarget? Target { get; set; }

    public abstract bool IsComplete { get; }

    public static DropItemMover CreateFor(DropItem item, IDropTarget? target)
    {
        var mover = LocationNeighbours.Crafting.CreateDropMover(item.ItemName) ?? new BouncingDropMover();
        mover.Init(item, target);
        return mover;
    }

    public virtual void Init(DropItem item, IDropTarget? target) => (Item, Target, StartPosition) = (item, target, item.Owner.LocalPosition);

    public abstract void Move();

    /// <summary>To the counter, now.</summary>
    public abstract void ForceMoving();

    /// <summary>The counter, as seen from the location; its own place when no counter shows.</summary>
    protected Vector3 CalculateTargetPosition() => Drops.FindInWorld(Target) ?? Item.Owner.LocalPosition;
}
