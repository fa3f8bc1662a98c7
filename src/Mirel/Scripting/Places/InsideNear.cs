using Kernova.Utils.Math;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>An area that a script names.</summary>
public interface IInsideValue
{
    /// <summary>Its rectangles.</summary>
    List<Vector4<ValueIntObject?>> GetValue();
}

/// <summary>
/// An area: [[x, y, w, h], …], or {"Near": {"Name": …}} for the cells round some objects, or {"Near": {"At": [x, y]}} for those
/// round a cell.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class InsideNear : IInsideValue
{
    [JsonProperty]
    public ValueStringObject? Name { get; private set; }

    /// <summary>With a name, only the object there counts.</summary>
    [JsonProperty, JsonConverter(typeof(Vector2Converter<Vector2<ValueIntObject?>, ValueIntObject?>))]
    public Vector2<ValueIntObject?>? At { get; private set; }

    /// <summary>Each moves and widens the area round an object by [dx, dy, dw, dh]. The object's own cells then belong to it.</summary>
    [JsonProperty, JsonConverter(typeof(Vector4ListConverter<Vector4<ValueIntObject?>, ValueIntObject?>))]
    public List<Vector4<ValueIntObject?>>? Transform { get; private set; }

    public List<Vector4<ValueIntObject?>>? RectList { get; init; }

    public List<Vector4<ValueIntObject?>> GetValue() =>
        RectList ?? throw new NotImplementedException("implement InsideNear.GetValue() for LocationFilter check ");

    /// <summary>Whether the cell is near one of the named objects.</summary>
    public bool ContainsPosition(Vector2IntSys pos, ILocation location)
    {
        string? name = Name;
        var objects = name.IsFilled() ? location.GetObjectsByName(name) : [];
        for (int i = 0; i < objects.Count; i++)
        {
            if (IsMeant(objects[i]) && IsNear(pos, objects[i]))
                return true;
        }
        return false;
    }

    public override string ToString() => "InsideNear"
        + (Name is null ? "" : $", Name: {Name}")
        + (At is null ? "" : $", At: {At}")
        + (RectList is null ? "" : $", RectList: {RectList.Count}");

    internal bool IsMeant(ILocationObject obj) => At is null || (obj.Position.X == At.X && obj.Position.Y == At.Y);

    internal Vector4Int GetAreaAround(ILocationObject obj)
    {
        var (x, y, width, height) = (obj.Position.X - 1, obj.Position.Y - 1, obj.Size.X + 2, obj.Size.Y + 2);
        for (int i = 0; i < Transform?.Count; i++)
        {
            var change = Transform[i];
            (x, y, width, height) = (x + change.X, y + change.Y, width + change.W, height + change.H);
        }
        return new Vector4Int(x, y, x + width, y + height);
    }

    private bool IsNear(Vector2IntSys pos, ILocationObject obj)
    {
        var area = GetAreaAround(obj);
        return pos.X >= area.X1 && pos.X < area.X2 && pos.Y >= area.Y1 && pos.Y < area.Y2
            && (Transform is not null || pos.X == area.X1 || pos.X == area.X2 - 1 || pos.Y == area.Y1 || pos.Y == area.Y2 - 1);
    }
}

public sealed class InsideConverter : AbstractValueConverter
{
    private static readonly Vector4ListConverter<Vector4<ValueIntObject?>, ValueIntObject?> Areas = new();

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        switch (reader.TokenType)
        {
            case JsonToken.StartArray:
                return new InsideNear { RectList = (List<Vector4<ValueIntObject?>>?)Areas.ReadJson(reader, typeof(List<Vector4<ValueIntObject?>>), null, serializer) };
            case JsonToken.StartObject:
                return serializer.Deserialize<NearObject>(reader)?.Near;
            default:
                return null;
        }
    }

    private sealed class NearObject
    {
        [JsonProperty]
        public InsideNear? Near { get; set; }
    }
}
