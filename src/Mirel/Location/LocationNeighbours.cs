using Kernova.Utils.Math;
using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>The features around the objects of a location. Each puts its own answer in here; until then nobody answers, and nothing happens.</summary>
public static class LocationNeighbours
{
    public static IStateModifiers Modifiers { get; set; } = new Nobody();

    public static ICellBlocks Blocks { get; set; } = new Nobody();

    public static IObjectMovement Movement { get; set; } = new Nobody();

    public static IObjectBubbles Bubbles { get; set; } = new Nobody();

    public static IObjectCrafting Crafting { get; set; } = new Nobody();

    public static IEnergyReveal Energy { get; set; } = new Nobody();

    public static ILocationScripts Scripts { get; set; } = new Nobody();

    public static IFloorView Floor { get; set; } = new Nobody();

    public static ITrashCloud TrashCloud { get; set; } = new Nobody();

    public static IPlaceProgress Progress { get; set; } = new Nobody();

    public static void Reset()
    {
        var nobody = new Nobody();
        (Modifiers, Blocks, Movement, Bubbles, Crafting, Energy) = (nobody, nobody, nobody, nobody, nobody, nobody);
        (Scripts, Floor, TrashCloud, Progress) = (nobody, nobody, nobody, nobody);
    }

    private sealed class Nobody
        : IStateModifiers, ICellBlocks, IObjectMovement, IObjectBubbles, IObjectCrafting, IEnergyReveal,
        ILocationScripts, IFloorView, ITrashCloud, IPlaceProgress;
}

/// <summary>What leads out of states. A modifier ends by calling <see cref="ObjectState.HandleModifier"/> of its state.</summary>
public interface IStateModifiers
{
    IClickModifier? Create(LocationObject obj, ObjectState state, TokenStateClick click) => null;

    IStateModifier? Create(LocationObject obj, ObjectState state, List<TokenStateListener> listeners) => null;

    IStateModifier? Create(LocationObject obj, ObjectState state, TokenStateTimer timer) => null;

    IStateModifier? Create(LocationObject obj, ObjectState state, TokenStateScript script) => null;
}

public interface IStateModifier
{
    /// <summary>The object has entered the state.</summary>
    void Activate();

    /// <summary>The object has left the state: nothing may come from here any more.</summary>
    void Clean();
}

/// <summary>Waits for the player's tap.</summary>
public interface IClickModifier
{
    bool IsInProgress { get; }

    int EnergyCost { get; }

    /// <summary>The player has all that a tap costs.</summary>
    bool IsEnoughNeededItems { get; }

    /// <summary>What the avatar does on arrival.</summary>
    CharacterAnimation GetInteractionAnimation();

    void Start(Action? onComplete);
}

/// <summary>Which cells nobody can enter.</summary>
public interface ICellBlocks
{
    bool IsBlocked(Vector2IntSys cell) => false;

    /// <summary>The object blocks its cells now, or does no longer.</summary>
    void UpdateBlocking(LocationObject obj) { }

    /// <summary>Comes while the object still stands where it was.</summary>
    void MoveBlocking(LocationObject obj, Vector2IntSys target) { }

    void RefreshBlocksNearDestroying(LocationObject obj) { }
}

/// <summary>Objects that walk.</summary>
public interface IObjectMovement
{
    /// <summary>Where a walk ends that nothing may stop.</summary>
    Vector2IntSys? GetUninterruptibleFinalPosition(LocationObject obj) => null;

    /// <summary>The avatar is using something.</summary>
    bool IsInteracting(LocationObject obj) => false;

    /// <summary>The object goes: it walks no further, and nobody waits for it.</summary>
    void Clean(LocationObject obj) { }
}

/// <summary>Bubbles over objects.</summary>
public interface IObjectBubbles
{
    void ShowByState(LocationObject obj) { }

    /// <summary>How high the bubble stands over the object's place; null while none shows.</summary>
    float? GetShadowHeight(LocationObject obj) => null;

    void Clean(LocationObject obj) { }
}

/// <summary>Crafting and repair at objects.</summary>
public interface IObjectCrafting
{
    void Clean(LocationObject obj) { }
}

/// <summary>Prices that open as the avatar comes near.</summary>
public interface IEnergyReveal
{
    void Update() { }

    void Clear() { }
}

/// <summary>The scripts of the location.</summary>
public interface ILocationScripts
{
    void AddObject(LocationObjectScriptingAdapter obj) { }

    void RemoveObject(LocationObjectScriptingAdapter obj) { }

    void MoveObject(LocationObjectScriptingAdapter obj, Vector2IntSys from, Vector2IntSys to) { }

    void Clear() { }

    /// <param name="state">The one that the object was in before it was used.</param>
    void ExecuteUse(LocationObjectScriptingAdapter obj, string state) { }

    /// <summary>The avatar has come to another cell.</summary>
    void CheckObjectPosition(LocationObjectScriptingAdapter avatar) { }
}

/// <summary>The camera's picture of the floor.</summary>
public interface IFloorView
{
    void NeedRenderFloor() { }
}

/// <summary>The cloud in which trash vanishes.</summary>
public interface ITrashCloud
{
    /// <returns>The seconds after which the object may go.</returns>
    float ApplyTo(LocationObject obj) => 0;
}

/// <summary>How far the player has come in the place on screen.</summary>
public interface IPlaceProgress
{
    /// <summary>From 0 to 1.</summary>
    float FinishedPart => 0;
}
