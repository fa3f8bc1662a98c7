using Kernova.Utils.Math;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>A location as scripts see it. The lists that it returns may be its own: nobody changes them.</summary>
public interface ILocation
{
    string LocationName { get; }

    ILocationAvatar? GetAvatar();

    IReadOnlyList<ILocationObject> GetAllObjects();

    /// <summary>Those whose nearest cell this is.</summary>
    IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos);

    /// <summary>By name, tag or type.</summary>
    IReadOnlyList<ILocationObject> GetObjectsByName(string name);

    /// <inheritdoc cref="GetObjectsByName"/>
    IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix);

    bool CanPutObjectHere(Vector2IntSys pos);

    void CreateObjects(LocationObjectsSetup setup);

    void ChangeObjectState(ILocationObject obj, string state);

    void ChangeObjectFrame(ILocationObject obj, int frame);

    void ChangeObjectFrame(ILocationObject obj, string frame);

    /// <summary>To the next cell of the behavior's positions; where there is none, the object stays.</summary>
    void MoveObject(ILocationObject obj, MoveBehavior behavior);

    /// <summary>Some of those of exactly this name, whichever it may be.</summary>
    /// <param name="count">0 for all.</param>
    void DeleteObjects(string objectName, int count)
    {
        ILocationObject[] meant = [.. GetObjectsByName(objectName).Where(obj => obj.Name == objectName)];
        Random.Shared.Shuffle(meant);
        foreach (var obj in count > 0 ? meant.Take(count) : meant)
            DeleteObject(obj);
    }

    void DeleteObject(ILocationObject obj);
}

/// <summary>Objects to create.</summary>
public sealed class LocationObjectsSetup
{
    /// <summary>Config path of their kind.</summary>
    public string? Name { get; init; }

    /// <summary>Null for the one they start in by themselves.</summary>
    public string? State { get; init; }

    /// <summary>Taken in order; cells that are not free are passed over.</summary>
    public PositionsSet? Positions { get; init; }

    /// <summary>Every cell counts as free.</summary>
    public bool IgnoreBlockers { get; init; }

    public bool Flip { get; init; }

    public int Count { get; init; } = 1;
}

/// <summary>How an object gets to its new place.</summary>
public sealed class MoveBehavior
{
    public required PositionsSet Positions { get; init; }

    /// <summary>Null to stay as it is.</summary>
    public bool? Flip { get; init; }

    /// <summary>A cell to turn to after the move.</summary>
    public Vector2IntSys? FlipTo { get; init; }

    /// <summary>The script does not wait.</summary>
    public bool IsAsync { get; init; }

    /// <summary>The object walks; else it is there at once.</summary>
    public bool IsWalk { get; init; }

    /// <summary>It finds its way round what stands there.</summary>
    public bool IsAutopath { get; init; }

    public float? WalkSpeed { get; init; }

    /// <summary>Called once, also when the object could not move.</summary>
    public Action? OnWalkFinished { get; init; }
}
