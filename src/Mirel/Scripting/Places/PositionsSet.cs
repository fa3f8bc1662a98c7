/*
 * Gives the cells where objects may be put or moved to. A factory method or constructor sets up
 * the cells, Randomize and RemoveBusyCells rework them, and Next then hands them out until it
 * gives null. NearPointPositionsSet differs: it fills no list of its own but makes its rings one
 * at a time while Next is called. Areas run from X1, Y1 up to X2, Y2, which are themselves
 * outside.
 */
using Kernova.Utils.Math;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>Cells on which objects may come to stand, handed out one by one.</summary>
public class PositionsSet
{
    private readonly List<Vector2IntSys> _vectors = [];
    /// <summary>
    /// Index of the cell that Next gives next. Randomize and RemoveBusyCells leave it as it is, so
    /// they belong before the first Next; later, cells could be skipped or come twice.
    /// </summary>
    private int _next;

    /// <summary>Start again after the last cell.</summary>
    public bool Loop { get; set; }

    public int Count => _vectors.Count;

    public static PositionsSet MakeFrom(params IEnumerable<Vector2IntSys> cells)
    {
        var set = new PositionsSet();
        set._vectors.AddRange(cells);
        return set;
    }

    public static PositionsSet MakeFrom(params IEnumerable<Vector2<ValueIntObject?>> cells) =>
        MakeFrom(cells.Select(static cell => new Vector2IntSys(cell.X, cell.Y)));

    /// <summary>Null when the area says nothing.</summary>
    public static PositionsSet? MakeFromInside(InsideNear inside, ILocation? location)
    {
        // The order matters: with a name, At only picks which of the named objects count, so the
        // name is looked at first. At alone means rings round that cell.
        PositionsSet? set = inside switch
        {
            { Name: not null } => new NearObjectsPositionsSet(inside, location),
            { At: { } at } => new NearPointPositionsSet(new Vector2IntSys(at.X, at.Y)),
            { RectList: { } areas } => new InsideRectsPositionsSet(areas),
            _ => null,
        };
        set?.Randomize();
        return set;
    }

    /// <summary>Where objects of this kind stand.</summary>
    public static PositionsSet MakeToObject(string objectName, ILocation? location)
    {
        var set = new InsideObjectsPoositionsSet(objectName, location);
        set.Randomize();
        return set;
    }

    public bool ContainsPosition(Vector2IntSys pos) => _vectors.Contains(pos);

    /// <summary>Null when there are no more.</summary>
    public virtual Vector2IntSys? Next()
    {
        // An empty set gives null even with Loop, since 0 is not below a count of 0.
        if (_next == _vectors.Count && Loop)
            _next = 0;
        return _next < _vectors.Count ? _vectors[_next++] : null;
    }

    public virtual void Randomize() => _vectors.Shuffle();

    public virtual void RemoveBusyCells(ILocation location) => _vectors.RemoveAll(cell => !location.CanPutObjectHere(cell));

    private protected void Add(int x, int y) => _vectors.Add(new Vector2IntSys(x, y));

    private protected void AddArea(Vector4Int area)
    {
        // Area (1, 1, 3, 2) gives (1, 1) and (2, 1). Cells shared by several areas are added once
        // for each.
        for (int x = area.X1; x < area.X2; x++)
        {
            for (int y = area.Y1; y < area.Y2; y++)
                Add(x, y);
        }
    }

    /// <summary>Clockwise from the nearest corner, up the left side first.</summary>
    private protected void AddBorder(Vector4Int area)
    {
        var (left, bottom, right, top) = (area.X1, area.Y1, area.X2 - 1, area.Y2 - 1);
        // In a rectangle one cell wide or high, opposite sides are the same cells, and the loops
        // below could list some twice.
        if (right <= left || top <= bottom)
        {
            Log.Error($"NearRectPositionsSet unacceptable values width: {area.X2 - area.X1} height: {area.Y2 - area.Y1}");
            return;
        }
        // Each loop stops before its last corner, which the next one adds. For (0, 0, 3, 3), right
        // and top are 2: the four loops give 2 cells each, 8 in all, without (1, 1).
        for (int y = bottom; y < top; y++)
            Add(left, y);
        for (int x = left; x < right; x++)
            Add(x, top);
        for (int y = top; y > bottom; y--)
            Add(right, y);
        for (int x = right; x > left; x--)
            Add(x, bottom);
    }
}

/// <summary>The border cells of a rectangle, each once.</summary>
public sealed class NearRectPositionsSet : PositionsSet
{
    public NearRectPositionsSet(Vector4Int area) => AddBorder(area);

    public NearRectPositionsSet(Vector2IntSys startPoint, Vector2IntSys size)
        : this(new Vector4Int(startPoint.X, startPoint.Y, startPoint.X + size.X, startPoint.Y + size.Y))
    {
    }
}

/// <summary>All cells of some rectangles.</summary>
public sealed class InsideRectsPositionsSet : PositionsSet
{
    public InsideRectsPositionsSet(List<Vector4<ValueIntObject?>> areas)
    {
        foreach (var area in areas)
            AddArea(new Vector4Int(area.X, area.Y, area.X + area.W, area.Y + area.H));
    }
}

/// <summary>
/// Takes just the nearest cell of each object, however large it is.
/// </summary>
public sealed class InsideObjectsPoositionsSet : PositionsSet
{
    public InsideObjectsPoositionsSet(string objectName, ILocation? location)
    {
        if (location is null)
            Log.Error($"InsideObjectsPoositionsSet: can't determine objects {objectName} in NULL location");
        foreach (var obj in location?.GetObjectsByName(objectName) ?? [])
            Add(obj.Position.X, obj.Position.Y);
    }
}

/// <summary>The ring of cells round each object of a kind; with a transform, a whole area.</summary>
public sealed class NearObjectsPositionsSet : PositionsSet
{
    public NearObjectsPositionsSet(InsideNear inside, ILocation? location)
    {
        string? name = inside.Name;
        if (location is null)
            Log.Error($"NearObjectsPositionsSet: can't determine objects to {inside} in NULL location");
        else if (!name.IsFilled())
            Log.Error($"NearObjectsPositionsSet: can't be applyed to {inside} values without object name");
        else
            AddNear(inside, location.GetObjectsByName(name));
    }

    private void AddNear(InsideNear inside, IReadOnlyList<ILocationObject> objects)
    {
        foreach (var obj in objects)
        {
            if (!inside.IsMeant(obj))
                continue;
            // A 1 by 1 object at (5, 5) has the area (4, 4, 7, 7), whose border is the 8 cells
            // round it. With a transform, even an empty list, all cells of the area are taken.
            if (inside.Transform is null)
                AddBorder(inside.GetAreaAround(obj));
            else
                AddArea(inside.GetAreaAround(obj));
        }
    }
}

/// <summary>A cell, then the rings round it, each made when it is asked for.</summary>
public sealed class NearPointPositionsSet(Vector2IntSys point) : PositionsSet
{
    /// <summary>
    /// Next gives null once _round has reached this, so that a search for a free cell comes to an
    /// end.
    /// </summary>
    public const int DEFAULT_MAX_ROUNDS = 20;

    private NearRectPositionsSet? _ring;
    /// <summary>
    /// 0 until the point itself has been given, then the distance of the next ring to make.
    /// </summary>
    private int _round;
    private bool _makeRandomList;

    public override Vector2IntSys? Next()
    {
        if (_round == 0)
        {
            _round = 1;
            // A copy, because the rings are still to be worked out from the point.
            return point.Clone();
        }
        while (_round < DEFAULT_MAX_ROUNDS)
        {
            // Fails while there is no ring yet or the last one is used up; the next is then made
            // below. With _round 1 it spans 3 by 3 cells and has 8 on its border, with 2 it has
            // 16.
            if (_ring?.Next() is { } cell)
                return cell;
            _ring = new NearRectPositionsSet(new Vector4Int(point.X - _round, point.Y - _round, point.X + 1 + _round, point.Y + 1 + _round));
            if (_makeRandomList)
                _ring.Randomize();
            _round++;
        }
        return null;
    }

    /// <summary>The nearest stay first: only each ring is shuffled.</summary>
    public override void Randomize() => _makeRandomList = true;
}

/// <summary>A cell on which nothing stands.</summary>
public sealed class EmptyCell(Vector2IntSys position) : ILocationCell
{
    public EmptyCell(Vector2<ValueIntObject?> position) : this(new Vector2IntSys(position.X, position.Y))
    {
    }

    public ILocationObject? CellObject => null;

    public Vector2IntSys Position { get; } = position;
}
