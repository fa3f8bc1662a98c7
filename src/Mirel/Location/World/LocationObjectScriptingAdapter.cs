using Kernova.Utils.Math;
using Scripts.Scripting;

namespace Mirel.Location;

/// <summary>The face of a living object that scripts see.</summary>
public sealed class LocationObjectScriptingAdapter(LocationObject obj) : ILocationAvatar
{
    private readonly string _objTypeString = obj.Type.ToString();

    public bool IsActive => obj.IsActive;

    public Vector2IntSys Size => obj.Size;

    public bool Flip => obj.Flip;

    public IReadOnlyList<string> Tags => obj.Tags;

    public string ObjType => _objTypeString;

    public string Name => obj.Name;

    /// <summary>Scripts change it through <see cref="LocationObject.ChangeState"/>.</summary>
    public string State
    {
        get => obj.StateName;
        set => throw new NotSupportedException("State setter by 'IObjectWithState' not implemented for active location object!");
    }

    public int Stage => LevelNeighbours.Stages.GetStage(obj);

    public ILocationObject CellObject => this;

    public Vector2IntSys Position => obj.Position;

    public static implicit operator LocationObject(LocationObjectScriptingAdapter adapter) => adapter.Object;

    public LocationObject Object => obj;
}
