/*
 * Declares what scripts may ask of a location and change in it, and leaves the work to subclasses,
 * apart from the rule for state changes. ChangeObjectState turns the destroy state into a
 * deletion, ignores a state the object already has, and passes the rest to
 * ChangeObjectStateInternal.
 */
using GameCore.Scripting;
using Kernova.Utils.Math;

namespace Scripts.Scripting;

/// <summary>What holds for every place that scripts change, on screen or not.</summary>
internal abstract class AbstractScriptingLocation(string locationName) : ILocation
{
    public virtual string LocationName { get; } = locationName;

    public abstract ILocationAvatar? GetAvatar();

    public abstract IReadOnlyList<ILocationObject> GetAllObjects();

    public abstract IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos);

    public abstract IReadOnlyList<ILocationObject> GetObjectsByName(string name);

    public abstract IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix);

    public abstract bool CanPutObjectHere(Vector2IntSys pos);

    public abstract void CreateObjects(LocationObjectsSetup setup);

    public abstract void MoveObject(ILocationObject obj, MoveBehavior behavior);

    public abstract void DeleteObject(ILocationObject obj);

    public abstract void ChangeObjectFrame(ILocationObject obj, int frame);

    public abstract void ChangeObjectFrame(ILocationObject obj, string frame);

    public void ChangeObjectState(ILocationObject obj, string state)
    {
        // Tested before the comparison, so a request to destroy leads to DeleteObject whatever
        // state the object reports.
        if (state == ObjectState.DESTROY)
            DeleteObject(obj);
        else if (obj.State != state)
            ChangeObjectStateInternal(obj, state);
    }

    /// <summary>
    /// ChangeObjectState calls this with a state that differs from the present one and isn't
    /// ObjectState.DESTROY.
    /// </summary>
    protected abstract void ChangeObjectStateInternal(ILocationObject obj, string state);
}
