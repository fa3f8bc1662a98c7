using GameCore.Scripting;
using Kernova.Utils.Math;
using Mirel.Location;
using Mirel.Location.Config;

namespace Scripts.Scripting;

/// <summary>The location on screen. What scripts change in it is drawn and saved as if the player had done it.</summary>
internal sealed class ScriptingCurrentLocation(LocationScripts scripts) : ILocation
{
    public string LocationName => Current.Name ?? "";

    private static LocationController Current => LocationController.Current!;

    private LocationObjectsCollection Objects => scripts.Objects;

    public ILocationAvatar? GetAvatar() => Objects.GetObjectsByName(nameof(TypeEnum.AVATAR)) is [ILocationAvatar avatar, ..] ? avatar : null;

    public IReadOnlyList<ILocationObject> GetAllObjects() => Objects.GetAllObjects();

    public IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos) => Objects.GetObjectsByPos(pos);

    public IReadOnlyList<ILocationObject> GetObjectsByName(string name) =>
        Objects.GetObjectsByName(name == LocationFilter.AVATAR ? nameof(TypeEnum.AVATAR) : name);

    public IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix) => Objects.GetObjectsStartWith(prefix);

    public bool CanPutObjectHere(Vector2IntSys pos) => Current.CanPutObjectHere(pos);

    public void CreateObjects(LocationObjectsSetup setup)
    {
        if (setup.Positions is null)
            Log.Error(this, "Can't create object " + setup.Name + " on current location without positions!");
        for (int made = 0; made < setup.Count && setup.Positions?.Next() is { } cell;)
        {
            if ((setup.IgnoreBlockers || CanPutObjectHere(cell)) && Create(setup, cell))
                made++;
        }
    }

    public void ChangeObjectState(ILocationObject obj, string state)
    {
        if (state == ObjectState.DESTROY)
            DeleteObject(obj);
        else if (obj.State != state)
            LiveOf(obj)?.ChangeState(state);
    }

    public void ChangeObjectFrame(ILocationObject obj, int frame) => LiveOf(obj)?.SetFrame(frame);

    public void ChangeObjectFrame(ILocationObject obj, string frame) => LiveOf(obj)?.Animate(frame);

    /// <summary>Nobody walks yet: everyone is there at once.</summary>
    public void MoveObject(ILocationObject obj, MoveBehavior behavior)
    {
        if (LiveOf(obj) is { } live)
        {
            if (behavior.Positions.Next() is { } cell)
                live.SetPosition(cell);
            live.SetFlip(behavior.Flip ?? live.Flip);
        }
        behavior.OnWalkFinished?.Invoke();
    }

    public void DeleteObject(ILocationObject obj)
    {
        if (LiveOf(obj) is { } live)
            Current.DestroyObject(live, delay: 0);
    }

    private static LocationObject? LiveOf(ILocationObject obj) => (obj as LocationObjectScriptingAdapter)?.Object;

    private static bool Create(LocationObjectsSetup setup, Vector2IntSys cell) =>
        Current.AddObject(new TokenLocationObject { Path = setup.Name ?? "", Position = cell, Flip = setup.Flip }, setup.State) is not null;
}
