using Kernova.Utils.Math;
using Mirel.Location.Config;
using UI.Drop;

namespace Mirel.Location;

/// <summary>The features around the objects of a location. Each puts its own answer in here; until then nobody answers, and nothing happens.</summary>
public static class LocationNeighbours
{
    static LocationNeighbours() => Reset();

    public static IStateModifiers Modifiers { get; set; }

    public static IObjectBubbles Bubbles { get; set; }

    public static IObjectCrafting Crafting { get; set; }

    public static IEnergyReveal Energy { get; set; }

    public static ILocationScripts Scripts { get; set; }

    public static IQuestWishes Quests { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Modifiers, Bubbles, Crafting, Energy, Scripts, Quests) = (nobody, nobody, nobody, nobody, nobody, nobody);
    }

    private sealed class Nobody : IStateModifiers, IObjectBubbles, IObjectCrafting, IEnergyReveal, ILocationScripts, IQuestWishes;
}

/// <summary>What leads out of states, besides taps. A modifier ends by calling <see cref="ObjectState.HandleModifier"/> of its state.</summary>
public interface IStateModifiers
{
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

    /// <summary>What it has asked for ended without a result.</summary>
    void FailScript() { }
}

/// <summary>Bubbles over objects.</summary>
public interface IObjectBubbles
{
    /// <summary>The object whose price the player has opened.</summary>
    LocationObject? TouchFocused => null;

    /// <summary>Or is about to.</summary>
    bool IsAnybodySpeaking => false;

    void ShowByState(LocationObject obj) { }

    /// <summary>A first tap only opens the object's bubble.</summary>
    bool IsWaitingForTouch(LocationObject obj) => false;

    /// <returns>Whether it has opened.</returns>
    bool TryExpandByTouch(LocationObject obj) => false;

    /// <summary>As if the player had tapped the object: the next tap uses it. One that is not ready yet tells how long that takes.</summary>
    void ShowPrice(LocationObject obj) { }

    /// <summary>Closes the bubbles that taps have opened, and what the avatar misses.</summary>
    /// <param name="except">Null for all.</param>
    void ResetTouchFocus(LocationObject? except) { }

    /// <summary>Keeps what it shows until the object has been used.</summary>
    void HoldForInteraction(LocationObject obj) { }

    /// <summary>The avatar says what is missing for a recipe.</summary>
    void ShowIngredientsLack(LocationObject avatar, JConfigRecipe recipe) { }

    /// <summary>Somebody says something for some seconds, unless that is about to be said already.</summary>
    /// <param name="text">Key of what is said.</param>
    void Say(LocationObject speaker, string text, float seconds) { }

    /// <summary>Whatever somebody was about to say is forgotten.</summary>
    /// <param name="text">Null for all that it says.</param>
    void ClearTalks(LocationObject speaker, string? text = null) { }

    /// <summary>Nobody says anything any more.</summary>
    void ClearAllTalks() { }

    /// <summary>The player has something better to do than to hear what the avatar thinks of the last level.</summary>
    void BreakWaitingRemark() { }

    /// <summary>Shows a progress bar over an object.</summary>
    void ShowProgress(LocationObject obj, Action onClosed) => onClosed();

    /// <summary>There is a bubble over the object, and it is in view.</summary>
    bool IsSeen(LocationObject obj) => false;

    /// <summary>How high the bubble stands over the object's place; null while none shows.</summary>
    float? GetShadowHeight(LocationObject obj) => null;

    void Clean(LocationObject obj) { }
}

/// <summary>Crafting and repair at objects.</summary>
public interface IObjectCrafting
{
    /// <summary>The avatar makes something in its cauldron.</summary>
    /// <param name="onEnd">The player is back; whether anything was made is another question.</param>
    void ShowAnimated(Action? onEnd) { }

    /// <summary>The object has entered a state that ends with something crafted.</summary>
    void TryOpenCraftWindow(LocationObject obj, TokenStateScript script) { }

    /// <summary>The object has entered a state that ends with its repair.</summary>
    void TryOpenRepairWindow(LocationObject obj, TokenStateScript script) { }

    /// <summary>Opens the window of what goes on at the object.</summary>
    /// <returns>False when nothing does.</returns>
    bool TryShowProgress(LocationObject obj) => false;

    /// <summary>When the running craft or repair is done, in Unix seconds; null while there is none.</summary>
    int? GetCraftOrRepairEndTime(LocationObject obj) => null;

    /// <summary>The object is in another state now: a repair that still runs has nothing left to mend.</summary>
    void EndRepair(LocationObject obj) { }

    /// <summary>Things for the cauldron may fly in a way of their own; null for the usual one.</summary>
    DropItemMover? CreateDropMover(string item) => null;

    void Clean(LocationObject obj) { }
}

/// <summary>Prices that open as the avatar comes near.</summary>
public interface IEnergyReveal
{
    void Update() { }

    void Clear() { }
}

/// <summary>Hears of all objects of the location, and of what the player does with them.</summary>
public interface ILocationScripts
{
    void AddObject(LocationObjectScriptingAdapter obj) { }

    void RemoveObject(LocationObjectScriptingAdapter obj) { }

    void MoveObject(LocationObjectScriptingAdapter obj, Vector2IntSys from, Vector2IntSys to) { }

    void Clear() { }

    /// <summary>The use of this object may set off a scene.</summary>
    bool AwaitsUse(LocationObjectScriptingAdapter obj) => false;

    /// <param name="state">The one that the object was in before it was used.</param>
    void ExecuteUse(LocationObjectScriptingAdapter obj, string state) { }

    /// <summary>The avatar has come to another cell.</summary>
    void CheckObjectPosition(LocationObjectScriptingAdapter avatar) { }
}

/// <summary>What the player has to do for quests.</summary>
public interface IQuestWishes
{
    /// <summary>Kinds and tags of the things that open tasks are about; null where there are no quests.</summary>
    IReadOnlySet<string>? WantedThings => null;
}
