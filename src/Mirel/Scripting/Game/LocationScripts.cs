/*
 * Stands between the living objects and the scripts: additions, removals and moves go into the
 * Objects collection, while uses and position checks go to the script engine. Nothing is checked
 * on the way, so Objects is only as right as the calls that report each change.
 */
using GameCore.Scripting;
using Kernova.Utils.Math;

namespace Scripts.Scripting;

/// <summary>Keeps account of the living objects for scripts, and tells the engine what the player does with them.</summary>
internal sealed class LocationScripts(ScriptEngine<MirelsScriptCase, MirelOperationsAgregator> engine) : ILocationScripts
{
    public LocationObjectsCollection Objects { get; } = new();

    public void AddObject(LocationObjectScriptingAdapter obj) => Objects.AddObject(obj);

    public void RemoveObject(LocationObjectScriptingAdapter obj) => Objects.RemoveObject(obj);

    public void MoveObject(LocationObjectScriptingAdapter obj, Vector2IntSys from, Vector2IntSys to) => Objects.MoveObject(obj, from, to);

    public void Clear() => Objects.Clear();

    public bool AwaitsUse(LocationObjectScriptingAdapter obj) => engine.AwaitsUse(obj);

    public void ExecuteUse(LocationObjectScriptingAdapter obj, string state) => engine.ExecuteUse(obj, state);

    public void CheckObjectPosition(LocationObjectScriptingAdapter avatar) => engine.CheckObjectPosition(avatar);
}
