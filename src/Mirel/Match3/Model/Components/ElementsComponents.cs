/*
 * Says what an item on the board is, one component per kind. The attribute fixes the context and
 * with it the layer: covers are in FrontItems, the pieces themselves in Items, and what lies
 * beneath in BackItems. Most kinds are flags without data, and systems find them through matchers,
 * as TargetFinder does. Position, lives and locks are separate components on the same entity.
 */
using Entities;

namespace Match3.ECS.Components.Items.Elements;

/// <summary>
/// TargetFinder offers amber as a blocker, but drops the thin kind while a lotus target is open.
/// </summary>
[FrontItems]
public sealed class AmberComponent : IComponent
{
    public override string ToString() => "Amber";
}

[FrontItems]
public sealed class AmethystComponent : IComponent
{
    public override string ToString() => "Amethyst";
}

/// <summary>
/// Barrels are among the blockers that TargetFinder offers to a hit.
/// </summary>
[Items]
public sealed class BarrelComponent : IComponent
{
    public MidItemType SpawnType;
    /// <summary>
    /// Starts at -1, which no zero-based index can equal, so an unset value differs from the first
    /// entry.
    /// </summary>
    public int SpawnIndex = -1;

    public override string ToString() => $"Barrel [{SpawnType}]";
}

[Items]
public sealed class BookComponent : IComponent
{
    public override string ToString() => "Book";
}

[Items]
public sealed class BoosterComponent : IComponent
{
    /// <summary>
    /// The default is Undefined, value 0, so a type has to be set before the booster means
    /// anything.
    /// </summary>
    public BoosterType Type;

    public override string ToString() => Type.ToString();
}

[FrontItems]
public sealed class BoxComponent : IComponent
{
    public override string ToString() => "Box";
}

[Items]
public sealed class CauldronComponent : IComponent
{
    /// <summary>
    /// Tells the main entity from the other parts of the same cauldron; false unless set, so a new
    /// component counts as a part.
    /// </summary>
    public bool IsMainPart;

    public override string ToString() => IsMainPart ? "Cauldron" : "Cauldron part";
}

[BackItems]
public sealed class CauldronGuideComponent : IComponent
{
    public Direction4 Direction;

    public override string ToString() => "CauldronGuide";
}

[Items]
public sealed class CauldronIngredientComponent : IComponent
{
    public int Index;

    public override string ToString() => $"Ingredient'{Index}";
}

[FrontItems]
public sealed class ChainComponent : IComponent
{
    public override string ToString() => "Chain";
}

[FrontItems]
public sealed class CofferComponent : IComponent
{
    public int Level;

    public override string ToString() => $"Coffer'{Level}";
}

[Items]
public sealed class CoinComponent : IComponent
{
    public override string ToString() => "Coin";
}

[BackItems]
public sealed class ConveyorComponent : IComponent
{
    public IntVector2 TargetPoint;
    /// <summary>
    /// The only one of the two fields that ToString shows.
    /// </summary>
    public IntVector2 StepDirection;

    public override string ToString() => $"Conveyor +{StepDirection}";
}

[FrontItems]
public sealed class DarknessComponent : IComponent
{
    public override string ToString() => "Darkness";
}

/// <summary>
/// TargetFinder treats this as an ordinary piece in its last-resort search, together with gems and
/// boosters.
/// </summary>
[Items]
public sealed class EmptyBoosterComponent : IComponent
{
    public MidItemType Reborn;

    public override string ToString() => $"Empty'{Reborn}";
}

[BackItems]
public sealed class FogComponent : IComponent
{
    public override string ToString() => "Fog";
}

/// <summary>
/// Belongs to a reaction, not to an item on the board, unlike the other components here.
/// </summary>
[Reactions]
public sealed class FrogToteBooster : IComponent
{
    public BoosterType DropType;

    public override string ToString() => $"tote: {DropType}";
}

/// <summary>
/// Offered as a blocker only while the level has no open gate target.
/// </summary>
[Items]
public sealed class GateKeyComponent : IComponent
{
    public override string ToString() => "Key";
}

[FrontItems]
public sealed class GatesComponent : IComponent
{
    public int Index;
    public ElementColor Color;

    public override string ToString() => $"Gates'{Index}";
}

/// <summary>
/// Carries no colour: the flag only tells a gem from other items in the same context.
/// </summary>
[Items]
public sealed class GemComponent : IComponent
{
    public override string ToString() => "Gem";
}

[Items]
public sealed class LotusComponent : IComponent
{
    public override string ToString() => "Lotus";
}

/// <summary>
/// TargetFinder takes a snapshot of all masks at each PrepareCaches.
/// </summary>
[BackItems]
public sealed class MaskComponent : IComponent
{
    public override string ToString() => "Mask";
}

[FrontItems]
public sealed class MrSludgerComponent : IComponent
{
    public override string ToString() => "MrSludger";
}

[FrontItems]
public sealed class MrSpiritComponent : IComponent
{
    public override string ToString() => "MrSpirit";
}

[Items]
public sealed class NeedRefreshComponent : IComponent
{
    public override string ToString() => "need refresh";
}

[BackItems]
public sealed class SludgeComponent : IComponent
{
    public override string ToString() => "Sludge";
}

[FrontItems]
public sealed class SpiritFrameComponent : IComponent
{
    public override string ToString() => "Frame";
}

[Items]
public sealed class StoningEyeComponent : IComponent
{
    /// <summary>
    /// Not shown by ToString, which prints only the direction, so two eyes facing the same way look
    /// alike in logs.
    /// </summary>
    public int Id;
    public IntVector2 Direction;

    public override string ToString() => $"Eye '{Direction}";
}
