using System.Collections.Immutable;
using Kernova.Utils.Reflection;
using Match3.ECS.Components;

namespace Match3.Elements;

/// <summary>
/// What a kind of element is: everything that the rest of the board asks about it. Systems that serve all elements ask here and
/// name no kind; what only this kind does stands in its own systems beside it. Each subclass is found by itself.
/// </summary>
/// <param name="slot">The component that marks its entities.</param>
public abstract class ElementKind<TEntity>(int slot) : ITargetKind where TEntity : Entity
{
    public int Slot { get; } = slot;

    /// <summary>How it looks in a board that is written as text.</summary>
    public abstract char Sign { get; }

    /// <summary>What the names of its tiles begin with; empty for what no tile creates.</summary>
    public virtual string Tile => "";

    public abstract ItemLayer Layer { get; }

    /// <summary>What a level calls it when the player has to collect it. New kinds bring a name: <c>TargetKinds.Named("crate")</c>.</summary>
    public virtual Target Target => Target.NONE;

    /// <summary>The component that marks those which count for the target.</summary>
    public virtual int TargetSlot => Slot;

    public virtual bool FliesToCounter => true;

    public virtual M3SoundEnum? CollectSound => null;

    /// <summary>The picture with the kind's own name: match3/crate for CrateKind, or match3/crate-1 where each number of lives has its own.</summary>
    public virtual Sprite? TargetPicture
    {
        get
        {
            string name = string.Concat(GetType().Name[..^"Kind".Length].Select(static (sign, i) => char.IsUpper(sign) && i > 0 ? $"-{sign}" : $"{sign}"));
            return Assets.Get<Sprite>($"match3/{name}") ?? Assets.Get<Sprite>($"match3/{name}-1");
        }
    }

    /// <summary>Null when it is not seen at the moment.</summary>
    public abstract SceneObject? MakeView(TEntity entity, IMatch3ViewFactory views);

    protected static ImmutableArray<TKind> FindAll<TKind>() where TKind : ElementKind<TEntity> =>
    [
        .. ReflectHelper.GetDerivedTypes(typeof(TKind)).Where(static type => !type.IsAbstract)
            .OrderBy(static type => type.Name, StringComparer.Ordinal).Select(static type => (TKind)Activator.CreateInstance(type)!),
    ];
}
