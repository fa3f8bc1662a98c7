/*
 * Builds a location from a drawn plan and its legend, lets scripts change it, and draws it again
 * with `ToString`. The legend becomes a dictionary of kinds, and each object on the plan is a copy
 * of its kind made by `TextObject.At`. Positions count from the lower left, and an object covers
 * cells to the right of and above its own. Walks do not happen at once: `MoveObject` queues them
 * and the caller lets them end, one by one, with `Arrive`.
 */
using GameCore.Scripting;
using Kernova.Extensions;
using Kernova.Utils.Math;
using Scripts.Scripting;

namespace Common;

/// <summary>
/// A location drawn with letters. Below the plan stands what each letter means: a name, then its size, state and tags as far as
/// they are needed.
/// <code>
/// . T . w w
/// . A . w w
///
/// A  avatar/ilvie
/// T  objects/tree  #wood
/// w  objects/well  2x2  broken
/// </code>
/// </summary>
public sealed class TextPlace : ILocation
{
    /// <summary>
    /// Also finds objects by cell, so it must hear of each change of position, as `Place` does.
    /// </summary>
    private readonly LocationObjectsCollection _objects = new();
    /// <summary>
    /// By name. A kind that stands only in the legend is not drawn, but `CreateObjects` can use it
    /// later.
    /// </summary>
    private readonly Dictionary<string, TextObject> _kinds = [];
    private readonly Queue<(TextObject Walker, Vector2IntSys To, Action? Arrived)> _walks = [];
    private readonly Vector2IntSys _size;
    private readonly TextObject? _avatar;
    private readonly Action<string> _tell;

    /// <param name="tell">Hears of every change.</param>
    public TextPlace(string name, string text, Action<string> tell)
    {
        (LocationName, _tell) = (name, tell);
        // The first blank line parts plan and legend. Without a legend there are no kinds, and the
        // plan is empty.
        string[] parts = text.ReplaceLineEndings("\n").Trim().Split("\n\n", 2);
        foreach (string line in parts.ElementAtOrDefault(1)?.Split('\n') ?? [])
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // Lines with fewer than two words are passed over. A name that comes twice throws in
            // `Add`.
            if (words.Length > 1)
                _kinds.Add(words[1], new TextObject(words[0][0], words[1], words[2..]));
        }
        // Turned upside down so that the lowest line is row 0; spaces only part the cells.
        char[][] rows = [.. parts[0].Split('\n').Reverse().Select(static row => row.Where(static sign => sign != ' ').ToArray())];
        _size = new Vector2IntSys(rows.Max(static row => row.Length), rows.Length);
        // Both coordinates rise, so a large object is met first at its lower left cell. In the
        // plan above the class the well is placed at (3, 0), and its other three cells are then
        // found taken.
        for (int x = 0; x < _size.X; x++)
        {
            for (int y = 0; y < _size.Y; y++)
            {
                var cell = new Vector2IntSys(x, y);
                // Signs that the legend does not know, such as the dot, and cells past the end of
                // a short row stay empty.
                if (_kinds.Values.FirstOrDefault(kind => kind.Sign == rows[y].ElementAtOrDefault(x)) is { } kind && FindAt(cell) is null)
                    _objects.AddObject(kind.At(cell));
            }
        }
        // Looked up once, so an avatar created later is not seen by `GetAvatar`.
        _avatar = _objects.GetAllObjects().Cast<TextObject>().FirstOrDefault(static obj => obj.Name.Contains("avatar"));
    }

    public string LocationName { get; }

    /// <summary>Someone is on the way.</summary>
    public bool HasWalks => _walks.Count > 0;

    public ILocationAvatar? GetAvatar() => _avatar;

    public IReadOnlyList<ILocationObject> GetAllObjects() => _objects.GetAllObjects();

    public IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos) => _objects.GetObjectsByPos(pos);

    public IReadOnlyList<ILocationObject> GetObjectsByName(string name) => _objects.GetObjectsByName(name);

    public IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix) => _objects.GetObjectsStartWith(prefix);

    public bool CanPutObjectHere(Vector2IntSys pos) => pos.X >= 0 && pos.Y >= 0 && pos.X < _size.X && pos.Y < _size.Y && FindAt(pos) is null;

    public void CreateObjects(LocationObjectsSetup setup)
    {
        var kind = _kinds.GetValueOrDefault(setup.Name ?? "") ?? new TextObject('?', setup.Name ?? "", []);
        // Ends when enough are made or the positions run out. A blocked cell is used up but not
        // counted: with a count of 2 and the first cell blocked, the second and third are taken.
        // `IgnoreBlockers` also lifts the check against the borders.
        for (int made = 0; made < setup.Count && setup.Positions?.Next() is { } cell;)
        {
            if (!setup.IgnoreBlockers && !CanPutObjectHere(cell))
                continue;
            var obj = kind.At(cell);
            // Replaces the state from the legend: a kind listed as broken comes as "start" unless
            // the setup names a state.
            obj.State = setup.State ?? "start";
            _objects.AddObject(obj);
            _tell($"{obj} comes");
            made++;
        }
    }

    public void ChangeObjectState(ILocationObject obj, string state)
    {
        // Told first, while the old state is still there.
        _tell($"{obj} {obj.State} -> {state}");
        obj.State = state;
    }

    public void ChangeObjectFrame(ILocationObject obj, int frame) => _tell($"{obj} shows picture {frame}");

    public void ChangeObjectFrame(ILocationObject obj, string frame) => _tell($"{obj} shows picture {frame}");

    public void MoveObject(ILocationObject obj, MoveBehavior behavior)
    {
        var walker = (TextObject)obj;
        walker.Flip = behavior.Flip ?? walker.Flip;
        // Without a target the object stays in its cell, and `Place` then tells that it turns.
        var cell = behavior.Positions.Next() ?? obj.Position;
        if (behavior.IsWalk)
        {
            _tell($"{obj} walks to {cell}");
            _walks.Enqueue((walker, cell, behavior.OnWalkFinished));
        }
        else
        {
            Place(walker, cell);
        }
    }

    public void DeleteObject(ILocationObject obj)
    {
        _tell($"{obj} goes");
        _objects.RemoveObject(obj);
    }

    /// <summary>The first one on the way is there.</summary>
    public void Arrive()
    {
        // Throws when nobody is on the way, so ask `HasWalks` first.
        var (walker, to, arrived) = _walks.Dequeue();
        Place(walker, to);
        // Called last, so that the callback finds the walker in its new cell and can start another
        // walk.
        arrived?.Invoke();
    }

    public void Place(TextObject obj, Vector2IntSys cell)
    {
        // The text contains the position, so it has to be taken before the move.
        string before = obj.ToString();
        var from = obj.Position;
        obj.Position = cell;
        _objects.MoveObject(obj, from, cell);
        _tell(from == cell ? $"{obj} turns" : $"{before} is at {cell}");
    }

    public override string ToString() => string.Join('\n', Enumerable.Range(0, _size.Y).Reverse().Select(y =>
        string.Join(' ', Enumerable.Range(0, _size.X).Select(x => FindAt(new Vector2IntSys(x, y))?.Sign ?? '.'))));

    private TextObject? FindAt(Vector2IntSys cell) => _objects.GetAllObjects().Cast<TextObject>().LastOrDefault(obj =>
        cell.X >= obj.Position.X && cell.X < obj.Position.X + obj.Size.X && cell.Y >= obj.Position.Y && cell.Y < obj.Position.Y + obj.Size.Y);
}

public sealed class TextObject : ILocationAvatar
{
    /// <summary>
    /// Kept so that `At` can build a fresh copy; a state changed later is not copied.
    /// </summary>
    private readonly string[] _words;

    public TextObject(char sign, string name, string[] words)
    {
        (Sign, Name, _words) = (sign, name, words);
        Tags = [.. words.Where(static word => word[0] == '#').Select(static word => word[1..])];
        foreach (string word in words)
        {
            // Words are told apart by shape: "2x2" is a size with one digit each way, "#wood" a
            // tag, and anything else the state, where the last one wins.
            if (word is [>= '0' and <= '9', 'x', >= '0' and <= '9'])
                Size = new Vector2IntSys(word[0] - '0', word[2] - '0');
            else if (word[0] != '#')
                State = word;
        }
    }

    public char Sign { get; }

    public string Name { get; }

    public string State { get; set; } = "start";

    /// <summary>
    /// States that are numbers are stages: "3" gives 3, "broken" gives 0.
    /// </summary>
    public int Stage => int.TryParse(State, out int stage) ? stage : 0;

    public ILocationObject CellObject => this;

    public Vector2IntSys Position { get; set; } = Vector2IntSys.Zero;

    public bool IsActive => State != "asleep";

    public Vector2IntSys Size { get; } = Vector2IntSys.One;

    public bool Flip { get; set; }

    public IReadOnlyList<string> Tags { get; }

    public string ObjType => "OBJECT";

    public TextObject At(Vector2IntSys cell) => new(Sign, Name, _words) { Position = cell };

    public override string ToString() => $"{Name}{Position}";
}
