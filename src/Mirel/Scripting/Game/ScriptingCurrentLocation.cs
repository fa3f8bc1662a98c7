/*
 * Carries out script orders on the location that the player sees. It holds no location of its own:
 * Current is read at each call, so one instance follows the player from place to place, and it may
 * be used only while a location is on screen, which MirelLocatonProvider checks before handing it
 * out. Lookups go to the collection of LocationScripts; changes go to the live object that LiveOf
 * takes out of its adapter, and do nothing for an object that has none.
 */
using GameCore.Scripting;
using Kernova.Utils.Math;
using Mirel.Location.Config;

namespace Scripts.Scripting;

/// <summary>The location on screen. What scripts change in it is drawn and saved as if the player had done it.</summary>
internal sealed class ScriptingCurrentLocation(LocationScripts scripts) : AbstractScriptingLocation("")
{
    public override string LocationName => Current.Name ?? "";

    private static LocationController Current => LocationController.Current!;

    private LocationObjectsCollection Objects => scripts.Objects;

    /// <summary>
    /// Takes the first object under the avatar's name, and gives null if there is none or it is not
    /// an avatar.
    /// </summary>
    public override ILocationAvatar? GetAvatar() => Objects.GetObjectsByName(nameof(TypeEnum.AVATAR)) is [ILocationAvatar avatar, ..] ? avatar : null;

    public override IReadOnlyList<ILocationObject> GetAllObjects() => Objects.GetAllObjects();

    public override IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos) => Objects.GetObjectsByPos(pos);

    /// <summary>
    /// Scripts have their own word for the avatar, which is turned into the name the collection
    /// knows.
    /// </summary>
    public override IReadOnlyList<ILocationObject> GetObjectsByName(string name) =>
        Objects.GetObjectsByName(name == LocationFilter.AVATAR ? nameof(TypeEnum.AVATAR) : name);

    public override IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix) => Objects.GetObjectsStartWith(prefix);

    public override bool CanPutObjectHere(Vector2IntSys pos) => Current.CanPutObjectHere(pos);

    public override void CreateObjects(LocationObjectsSetup setup)
    {
        if (setup.Positions is null)
            Log.Error(this, "Can't create object " + setup.Name + " on current location without positions!");
        // Only objects really created are counted, but a refused cell is used up. A count of 2
        // with cells A (blocked), B and C fills B and C; if the cells run out first, fewer are
        // made.
        for (int made = 0; made < setup.Count && setup.Positions?.Next() is { } cell;)
        {
            if ((setup.IgnoreBlockers || CanPutObjectHere(cell)) && Create(setup, cell))
                made++;
        }
    }

    public override void ChangeObjectFrame(ILocationObject obj, int frame) => LiveOf(obj)?.SetFrame(frame);

    public override void ChangeObjectFrame(ILocationObject obj, string frame) => LiveOf(obj)?.Animate(frame);

    public override void MoveObject(ILocationObject obj, MoveBehavior behavior)
    {
        if (LiveOf(obj) is not { IsDestroyed: false } live)
        {
            // Nothing will walk, so the end is reported at once; otherwise a script waiting for it
            // would hang.
            behavior.OnWalkFinished?.Invoke();
            return;
        }
        var cell = behavior.Positions.Next();
        if (cell is null && behavior is { Flip: null, FlipTo: null })
            Log.Error(this, "null positions in moveBehavior!");
        // Without a cell the target is the object's own position, which is how a mere turn is
        // queued. turnFlip asks for a change and not for a side: it is true only when the wanted
        // flip differs from the present one. A walk that is lost reports its end just like a
        // completed one.
        live.MoveController.AddTargetToQueue(new MoveTarget
        {
            targetPoint = cell ?? live.Position,
            speed = behavior.WalkSpeed,
            isCameraFocusedOnObject = live.IsAvatar,
            IsAsyncMove = behavior.IsAsync,
            isInstantly = !behavior.IsWalk,
            isInterruptible = false,
            isAutopath = behavior.IsAutopath,
            turnFlip = behavior.Flip is { } flip && flip != live.Flip,
            flipTo = behavior.FlipTo,
            OnComplete = behavior.OnWalkFinished,
            OnLost = behavior.OnWalkFinished,
        });
    }

    public override void DeleteObject(ILocationObject obj)
    {
        if (LiveOf(obj) is { } live)
            Current.DestroyObject(live, delay: 0);
    }

    protected override void ChangeObjectStateInternal(ILocationObject obj, string state) => LiveOf(obj)?.ChangeState(state);

    /// <summary>
    /// Null for an object that is not an adapter of a live one, which the callers take as nothing
    /// to do.
    /// </summary>
    private static LocationObject? LiveOf(ILocationObject obj) => (obj as LocationObjectScriptingAdapter)?.Object;

    /// <summary>
    /// False when the location refuses the object, so that CreateObjects goes on to the next cell.
    /// </summary>
    private static bool Create(LocationObjectsSetup setup, Vector2IntSys cell) =>
        Current.AddObject(new TokenLocationObject { Path = setup.Name ?? "", Position = cell, Flip = setup.Flip }, setup.State) is not null;
}
