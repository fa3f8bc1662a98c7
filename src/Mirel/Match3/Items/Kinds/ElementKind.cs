using System.Collections.Immutable;
using Engine;
using Entities;
using Match3.Infrastructure;
using Match3.Infrastructure.View;

namespace Match3.Elements;

/// <summary>
/// What a kind of element is: everything that the rest of the board asks about it. Systems that serve all elements ask here and
/// name no kind; what only this kind does stands in its own systems beside it. Each subclass is found by itself.
/// </summary>
/// <param name="slot">The component that marks its entities.</param>
public abstract class ElementKind<TEntity>(int slot) where TEntity : Entity
{
    public int Slot { get; } = slot;

    /// <summary>How it looks in <see cref="BoardPrinter"/>.</summary>
    public abstract char Sign { get; }

    /// <summary>What the names of its tiles begin with; empty for what no tile creates.</summary>
    public virtual string Tile => "";

    /// <summary>What a level calls it when the player has to collect it.</summary>
    public virtual Target Target => Target.NONE;

    /// <summary>The component that marks those which count for the target.</summary>
    public virtual int TargetSlot => Slot;

    /// <summary>Null when it is not seen at the moment.</summary>
    public abstract SceneObject? MakeView(TEntity entity, IMatch3ViewFactory views);

    protected static ImmutableArray<TKind> FindAll<TKind>() where TKind : ElementKind<TEntity> =>
    [
        .. typeof(TKind).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(TKind)))
            .OrderBy(static type => type.Name, StringComparer.Ordinal).Select(static type => (TKind)Activator.CreateInstance(type)!),
    ];
}
