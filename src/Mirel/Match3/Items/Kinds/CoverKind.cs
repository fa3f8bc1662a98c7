using System.Collections.Immutable;
using Match3.ECS;
using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>A kind of what lies over a cell's item.</summary>
public abstract class CoverKind(int slot) : ElementKind<FrontItemsEntity>(slot)
{
    public static ImmutableArray<CoverKind> All { get; } = FindAll<CoverKind>();

    public override ItemLayer Layer => ItemLayer.Front;

    /// <summary>The item below is locked and out of sight of matches and hits.</summary>
    public virtual bool CoversItem => false;

    /// <summary>What it covered comes free when it is destroyed.</summary>
    public virtual bool FreesCells => CoversItem;

    /// <summary>The item below isn't seen.</summary>
    public virtual bool HidesItem => false;

    /// <summary>The item below can't be swapped, but it can be matched, and the match is spent on the cover.</summary>
    public virtual bool LetsMatch => false;

    /// <summary>No blast and no match reaches anything in the cell.</summary>
    public virtual bool ShieldsCell => false;

    /// <summary>The wand can be used on it, and it pays to hit it where a book wants to fall.</summary>
    public virtual bool IsWornDownByHits => false;

    /// <summary>Frogs go for it when no target is near.</summary>
    public virtual bool IsFrogTarget => false;

    /// <summary>Blasts come to nothing here, so frogs never land on it, and the wand isn't spent on it.</summary>
    public virtual bool IsBlastProof => ShieldsCell;

    /// <summary>Hits can take it away, so that what lies below comes free.</summary>
    public virtual bool CanBeCleared => IsFrogTarget;

    /// <summary>A shell around its item: stoning eyes don't see through, and the item is drawn smaller.</summary>
    public virtual bool IsShell => false;

    /// <summary>What is seen and heard when it loses a life.</summary>
    public virtual (EffectType Effect, M3SoundEnum Sound)? Crack => null;

    /// <summary>Otherwise it only breaks with its last life.</summary>
    public virtual bool CracksWithEachHit => true;

    public static CoverKind? Of(FrontItemsEntity cover)
    {
        foreach (var kind in All)
        {
            if (cover.HasComponent(kind.Slot))
                return kind;
        }
        return null;
    }

    public static Matcher<FrontItemsEntity> Matching(Func<CoverKind, bool> condition) =>
        FrontItemsMatcher.AnyOf([.. All.Where(condition).Select(static kind => kind.Slot)]);

    /// <summary>Puts on the board what the tile says.</summary>
    public virtual void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) =>
        throw new InvalidDataException($"{GetType().Name} isn't made by a tile.");

    /// <summary>Whether this one covers its item, as its kind does.</summary>
    public virtual bool CanCover(FrontItemsEntity cover) => true;

    /// <summary>Whether it breaks now when something beside it is blown up.</summary>
    public virtual bool IsFragile(FrontItemsEntity cover) => false;

    /// <summary>An explosion in its cell.</summary>
    /// <returns>Whether the explosion ends here.</returns>
    public virtual bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings) => false;

    /// <summary>A gem beside it was exploded by a rainbow.</summary>
    public virtual void ExplodeBeside(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
    }

    /// <summary>Gems beside it were matched.</summary>
    /// <param name="hits">One for each match.</param>
    public virtual void MatchBeside(FrontItemsEntity cover, int hits, M3Settings settings)
    {
    }

    /// <summary>How long it takes to go when its lives have ended; 0 for at once.</summary>
    public virtual int GetDestroyTicks(M3Settings settings) => 0;
}
