using System.Text;
using Kernova.Utils.Math;
using Scripts.Scripting;

namespace GameCore.Scripting;

public enum PropsTypes
{
    blocking = 0,
    crafting = 1,
    crafted = 2,
    frame = 3,
    state = 4,
    active = 5,
    hits = 6,
    stage = 7,
}

/// <summary>An operation on objects: those of a location that pass all its fields, those that its case has selected, or items.</summary>
public abstract class AbstractLocationOperation : Operation
{
    public const string INVENTORY = "inventory";

    private static readonly List<ILocationObject> Counted = [];

    private Vector2IntSys? _cell;

    /// <summary>Empty for the one on screen.</summary>
    [JsonProperty]
    public string? Location { get; private set; }

    [JsonProperty]
    public ValueStringObject? State { get; private set; }

    [JsonProperty]
    public ValueStringObject? StateExcept { get; private set; }

    [JsonProperty]
    public bool IsActive { get; private set; }

    /// <summary>The one that the player has just used.</summary>
    [JsonProperty]
    public bool IsUsed { get; private set; }

    /// <summary>Only the stage is looked at.</summary>
    [JsonProperty]
    public Dictionary<PropsTypes, Operation>? PropsFilter { get; private set; }

    [JsonProperty, JsonConverter(typeof(Vector2Converter<Vector2<ValueIntObject?>, ValueIntObject?>))]
    public Vector2<ValueIntObject?>? At { get; private set; }

    [JsonProperty, JsonConverter(typeof(InsideConverter))]
    public InsideNear? Inside { get; private set; }

    [JsonProperty]
    public ValueIntObject? Limit { get; private set; }

    /// <summary>Name of the selection that is made.</summary>
    [JsonProperty]
    public string? ResultName { get; private set; }

    /// <summary>Its case has selected objects under this name.</summary>
    public bool IsUseSelectedObjects => SelectedObjectsLists.IsVar(NameText) && Context.HasSelectedObjects(NameText);

    public bool HasPos => At is { X: not null, Y: not null };

    public bool HasAnyLocationParameter => (Location.IsFilled() && Location != INVENTORY) || IsUsed || State is not null || HasPos || Inside is not null;

    /// <summary><see cref="At"/>, which stays the same once it is read.</summary>
    internal Vector2IntSys? Cell => HasPos ? _cell ??= new Vector2IntSys(At!.X, At.Y) : null;

    /// <summary>Something tells which objects are meant, apart from the one that was used.</summary>
    internal bool HasOwnFilter =>
        HasName || State is not null || StateExcept is not null || IsActive || HasPos || Inside is not null || PropsFilter is { Count: > 0 };

    protected virtual bool IsInventoryMode => Location == INVENTORY || !HasAnyLocationParameter;

    /// <summary>The location as it is now; null when there is none.</summary>
    protected ILocation? LocationInstance => Selection is { } selection ? selection.Location : LocProvider.GetLocation(Location);

    protected SelectedObjectsLists? Selection => IsUseSelectedObjects ? Context.SelectedObjects[NameText!] : null;

    /// <summary>All objects that are meant, in a list of its own.</summary>
    public List<ILocationObject> GetFilteredObjects()
    {
        var found = new List<ILocationObject>();
        Find(found);
        return found;
    }

    /// <summary>The first ones, as many as <see cref="Limit"/> allows.</summary>
    public List<ILocationObject> GetLimitedObjects()
    {
        var objects = GetFilteredObjects();
        if (Limit > 0 && Limit < objects.Count)
            objects.RemoveRange(Limit, objects.Count - Limit);
        return objects;
    }

    protected int CountObjects()
    {
        Counted.Clear();
        Find(Counted);
        int count = Counted.Count;
        Counted.Clear();
        return count;
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Location), Location, flags)
        .AppendProperty(nameof(State), State, flags)
        .AppendProperty(nameof(StateExcept), StateExcept, flags)
        .AppendFlag(nameof(IsActive), IsActive, flags)
        .AppendFlag(nameof(IsUsed), IsUsed, flags)
        .AppendProperty(nameof(PropsFilter), PropsFilter, flags)
        .AppendProperty(nameof(At), At, flags)
        .AppendProperty(nameof(Inside), Inside, flags)
        .AppendProperty(nameof(Limit), Limit, flags)
        .AppendProperty(nameof(ResultName), ResultName, flags)
        .ToString();

    private void Find(List<ILocationObject> found)
    {
        var filter = new LocationFilter(LocationInstance, this);
        if (Selection is not { } selection)
        {
            filter.Find(Context, found);
            return;
        }
        foreach (var obj in selection.LocObjects ?? [])
        {
            if (filter.ObjectFits(obj))
                found.Add(obj);
        }
    }
}

/// <summary>An operation on objects that become something else or go somewhere.</summary>
public abstract class AbstractLocationChangeOperation : AbstractLocationOperation
{
    [JsonProperty, JsonConverter(typeof(Vector2ListConverter<Vector2<ValueIntObject?>, ValueIntObject?>))]
    public List<Vector2<ValueIntObject?>>? To { get; private set; }

    /// <summary>Config path of a kind.</summary>
    [JsonProperty]
    public string? ToObject { get; private set; }

    /// <summary>An empty one is the state in which objects start.</summary>
    [JsonProperty]
    public ValueStringObject? ToState { get; private set; }

    [JsonProperty, JsonConverter(typeof(InsideConverter))]
    public InsideNear? ToInside { get; private set; }

    [JsonProperty, JsonConverter(typeof(Vector4ListConverter<Vector4<ValueIntObject?>, ValueIntObject?>))]
    public List<Vector4<ValueIntObject?>>? Transform { get; private set; }

    [JsonProperty]
    public bool? Flip { get; private set; }

    protected override bool IsInventoryMode => To is not { Count: > 0 } && ToInside is null && string.IsNullOrEmpty(ToState) && base.IsInventoryMode;

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(To), To, flags)
        .AppendProperty(nameof(ToObject), ToObject, flags)
        .AppendProperty(nameof(ToState), ToState, flags)
        .AppendProperty(nameof(ToInside), ToInside, flags)
        .AppendProperty(nameof(Flip), Flip, flags)
        .AppendProperty(nameof(Transform), Transform, flags)
        .ToString();
}
