/*
 * Carries out script steps that replace, create, delete or remember things, which are either
 * objects in a location or items in the inventory. ChangeInstruction, CreateInstruction and
 * KillInstruction pick a branch by which parameters are set and call the location or
 * InventoryProvider directly, while SelectInstruction stores its finds in the Context under
 * ResultName. These four leave AutoNotify alone, so they succeed once ExecInstruction returns.
 * ShowInstruction only holds parameters for a subclass to act on, and the last two throw when run.
 */
using System.Text;
using Scripts.Scripting;

namespace GameCore.Scripting.Instructions;

/// <summary>Puts other objects in the place of some, or gives them a new state or other properties.</summary>
public sealed class ChangeInstruction : AbstractLocationChangeOperation, IInstruction, ILocationObjectConsumer
{
    /// <summary>
    /// Read only when neither ToObject nor ToState is set; each key names a property and its
    /// Operation holds the new value.
    /// </summary>
    [JsonProperty]
    public Dictionary<PropsTypes, Operation>? PropsValue { get; private set; }

    public IEnumerable<string> GetUsedObjects() => ToObject.IsFilled() ? [ToObject] : [];

    public override void ExecInstruction()
    {
        if (Value is not null)
            throw new NotImplementedException("Implement ChangeInstruction for inventory");
        // At least one kind of change must be given; ChangeObjectProps relies on this for its
        // non-null PropsValue.
        if (ToState is null && PropsValue is null && ToObject is null)
            throw new NotImplementedException($"ChangeInstruction ({NameText})");
        if (LocationInstance is not { } location)
            return;
        foreach (var obj in GetFilteredObjects())
            ChangeObject(location, obj);
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty(nameof(PropsValue), PropsValue, flags).ToString();

    private void ChangeObject(ILocation location, ILocationObject obj)
    {
        // One kind of change is made for each object: ToObject wins over ToState, and ToState over
        // PropsValue.
        if (ToObject is not null)
        {
            // The cell is copied while the old object still exists, and the deletion comes before
            // the creation so that the two do not stand there at once.
            var setup = new LocationObjectsSetup { Name = ToObject, Positions = PositionsSet.MakeFrom(obj.Position.Clone()), Flip = Flip == true };
            location.DeleteObject(obj);
            location.CreateObjects(setup);
        }
        else if (ToState is not null)
        {
            // An empty ToState asks for the start state and is not an error.
            string? state = ToState;
            location.ChangeObjectState(obj, state.IsFilled() ? state : ScriptingFacade.StateStart);
        }
        else
        {
            ChangeObjectProps(location, obj);
        }
    }

    private void ChangeObjectProps(ILocation location, ILocationObject obj)
    {
        foreach (var (property, operation) in PropsValue!)
        {
            string? text = operation.StringValue;
            switch (property)
            {
                // A number and a text may both be given; then both calls are made and the text
                // comes last.
                case PropsTypes.frame:
                    if (operation.Value is not null)
                        location.ChangeObjectFrame(obj, (int)operation.Value);
                    if (text.IsFilled())
                        location.ChangeObjectFrame(obj, text);
                    break;
                // A missing text becomes an empty state here, without the fallback to StateStart
                // that ToState has.
                case PropsTypes.state:
                    location.ChangeObjectState(obj, text ?? "");
                    break;
                default:
                    throw new NotImplementedException($"{this} change prop = {property}");
            }
        }
    }
}

/// <summary>Makes new objects, or gives the player items.</summary>
public sealed class CreateInstruction : AbstractLocationChangeOperation, IInstruction, ILocationObjectConsumer
{
    /// <summary>Cells that are named are taken as they are; in an area free ones are looked for.</summary>
    private bool HasExactPlace => At is not null || To is not null || ToObject is not null;

    public IEnumerable<string> GetUsedObjects() => Name?.GetValue() is { Length: > 0 } name ? [name] : [];

    public override void ExecInstruction()
    {
        // Limit is the number to make here, and none given means one.
        int count = Limit is null ? 1 : Limit;
        if (IsInventoryMode)
        {
            InventoryProvider.AddObjects(NameText ?? "", count);
            return;
        }
        // With no location the ?. also skips the arguments, so DeterminePositions gets a location
        // that is not null.
        var location = LocationInstance;
        location?.CreateObjects(new LocationObjectsSetup
        {
            Name = NameText,
            State = State,
            Positions = DeterminePositions(location),
            IgnoreBlockers = HasExactPlace,
            Flip = Flip == true,
            Count = count,
        });
    }

    private PositionsSet? DeterminePositions(ILocation location)
    {
        // ToInside comes first, then At, then To; with none of them, null is handed to
        // CreateObjects.
        if (ToInside is not null)
            return PositionsSet.MakeFromInside(ToInside, location);
        return At is not null ? PositionsSet.MakeFrom(At) : To is null ? null : PositionsSet.MakeFrom(To);
    }
}

/// <summary>Removes objects or items, or ends a quest.</summary>
public sealed class KillInstruction : AbstractLocationOperation, IInstruction
{
    [JsonProperty]
    public string? Mode { get; private set; }

    /// <summary>
    /// Either parameter may name the inventory, so Mode works even when Location is not set.
    /// </summary>
    protected override bool IsInventoryMode => Mode == INVENTORY || Location == INVENTORY;

    public override void ExecInstruction()
    {
        // Order matters: a quest is ended by name, selected items go before items by name, and
        // objects in the location come last.
        if (Mode == "quest")
        {
            new EndInstruction().ForName(NameText).Execute(Context);
        }
        else if (Selection?.InventoryObjects is { } items)
        {
            // Limit goes with each item by itself: with two items and a Limit of 3, both calls get
            // 3.
            foreach (var item in items)
                InventoryProvider.DeleteObjects(item.Name ?? "", Limit);
        }
        else if (IsInventoryMode && !IsUseSelectedObjects)
        {
            // Reached only when no selection is asked for; a selection without items goes on to
            // the location branch.
            InventoryProvider.DeleteObjects(NameText ?? "", Limit);
        }
        else if (LocationInstance is { } location)
        {
            foreach (var obj in GetLimitedObjects())
                location.DeleteObject(obj);
        }
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty(nameof(Mode), Mode, flags).ToString();
}

/// <summary>Remembers objects or items under a name for the rest of the run. Nothing found leaves what was there.</summary>
public sealed class SelectInstruction : AbstractLocationOperation, IInstruction
{
    public override void ExecInstruction()
    {
        // Items are looked for first, and objects only when that gives null.
        if (ResultName is not null && (SelectItems() ?? SelectObjects()) is { } selection)
            Context.SelectedObjects[ResultName] = selection;
    }

    private SelectedObjectsLists? SelectItems()
    {
        // Any location parameter, or a missing name, means that objects are wanted and not items.
        if (HasAnyLocationParameter || NameText is not { } name)
            return null;
        var items = IsPrefix ? InventoryProvider.GetObjectsStartWith(name) : InventoryProvider.GetObjects(name);
        // Here only null counts as nothing found, while SelectObjects also asks for at least one
        // object.
        return items is null ? null : new SelectedObjectsLists { InventoryObjects = items };
    }

    private SelectedObjectsLists? SelectObjects() =>
        GetFilteredObjects() is { Count: > 0 } objects ? new SelectedObjectsLists { LocObjects = objects, Location = LocationInstance } : null;
}

/// <summary>Turns the player's eyes to something.</summary>
public class ShowInstruction : AbstractLocationChangeOperation, IInstruction
{
    public const string MODE_CAMERA = "camera";
    public const string MODE_FADE = "fade";
    public const string MODE_UNFADE = "unfade";
    public const string MODE_DELAY = "delay";
    public const string MODE_LOCK = "lock";
    public const string MODE_NOLIGHT = "darkness";
    public const string MODE_BG_SCENE = "background_scene";

    [JsonProperty]
    public string? Mode { get; private set; }

    [JsonProperty]
    public bool? Pointer { get; private set; }

    /// <summary>In milliseconds.</summary>
    [JsonProperty]
    public int? Time { get; private set; }

    [JsonProperty]
    public bool LightOff { get; private set; }

    [JsonProperty]
    public int? LightRadius { get; private set; }

    /// <summary>The script does not wait.</summary>
    [JsonProperty]
    public bool? Async { get; private set; }

    /// <summary>
    /// 1500 gives 1.5, and no Time gives 0; dividing by a float keeps the fraction.
    /// </summary>
    public float SecondsDelay => Time / 1000f ?? 0;

    /// <summary>The view is at one certain cell at once.</summary>
    internal bool IsCut => Mode == MODE_CAMERA && Time == 1 && To is { Count: 1 };

    /// <summary>Lets the place open on what it shows.</summary>
    internal virtual void SetScene() { }

    /// <summary>
    /// This class only holds the parameters; a subclass must override this to be run.
    /// </summary>
    public override void ExecInstruction() => throw new NotImplementedException();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Mode), Mode, flags)
        .AppendProperty(nameof(Pointer), Pointer, flags)
        .AppendProperty(nameof(LightRadius), LightRadius, flags)
        .AppendProperty(nameof(Time), Time, flags)
        .AppendProperty(nameof(Async), Async, flags)
        .ToString();
}

/// <summary>A word that is not understood yet.</summary>
public sealed class NearInstruction : AbstractLocationOperation, IInstruction
{
    public override void ExecInstruction() => throw new NotImplementedException();
}

/// <inheritdoc cref="NearInstruction"/>
public sealed class InteractInstruction : AbstractLocationOperation, IInstruction
{
    public override void ExecInstruction() => throw new NotImplementedException();
}
