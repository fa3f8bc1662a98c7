/*
 * Flattens the active objects of all loaded scenes into lists of graphics and nested units, sorts
 * each list by key, and reads them out camera by camera. Sort rebuilds lists and scopes when the
 * game's tree version has changed, then works out alphas and mends the order; Refresh calls it and
 * fills the list behind All. Collect relies on a Sort before it and starts from the first list,
 * the root. Scopes form a chain of parent indices, and each drawn graphic carries the index of its
 * scope for later alpha and mask queries.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// All visible graphics in the order in which they are drawn. It needs no window: touches walk it backwards.
/// The tree is walked only after it has changed; otherwise keys are read anew and last frame's order is mended.
/// </summary>
public sealed class DrawOrder
{
    private readonly Game _game;
    private readonly List<DrawList> _lists = [];
    private readonly List<DrawScope> _scopes = [];
    private readonly List<Drawn> _drawn = [];
    private readonly Stack<DrawList> _spare = [];
    private int _treeVersion = -1;
    private int _places;

    internal DrawOrder(Game game) => _game = game;

    /// <summary>As of the last <see cref="Refresh"/>, the farthest first.</summary>
    public ReadOnlySpan<Drawn> All => CollectionsMarshal.AsSpan(_drawn);

    internal ReadOnlySpan<DrawScope> Scopes => CollectionsMarshal.AsSpan(_scopes);

    /// <summary>What the groups above leave of a graphic's own alpha.</summary>
    public float AlphaOf(in Drawn drawn) => _scopes[drawn.Scope].Alpha;

    /// <summary>Whether the masks above a graphic hide this point of it. Shapes count as their boxes.</summary>
    public bool IsMaskedAt(in Drawn drawn, Vector3 point)
    {
        // Scope 0 is the neutral root without masks, so the climb ends there.
        for (int i = drawn.Scope; i > 0; i = _scopes[i].Parent)
        {
            var scope = _scopes[i];
            if (scope.Mask is { } mask)
            {
                // The point goes into the mask's own space, so the test also holds for turned or
                // scaled masks.
                var inside = mask.Owner.WorldToLocal(point);
                if (!mask.Window.Contains(new Vector2(inside.X, inside.Y)))
                    return true;
            }
            if (scope.Shape?.Owner.Get<Graphic>() is { } shape && !shape.Bounds.Rect.Contains(new Vector2(point.X, point.Y)))
                return true;
        }
        return false;
    }

    /// <summary>Brings the order up to date with the scenes.</summary>
    public void Refresh()
    {
        Sort();
        _drawn.Clear();
        // Each camera's graphics come out as one run, in camera order, and overlays follow last;
        // Drawing cuts All into these runs again.
        foreach (var camera in _game.Drawing.RunningCameras)
        {
            if (camera.DrawsOnScreen)
                Collect(camera, _drawn);
        }
        Collect(null, _drawn);
    }

    /// <summary>What one camera shows; null for what lies over all cameras.</summary>
    internal void Collect(Camera? camera, List<Drawn> into)
    {
        if (_lists.Count > 0)
            Collect(_lists[0], camera, camera?.LayerMask ?? uint.MaxValue, into, isOverlay: false);
    }

    internal void Sort()
    {
        if (_treeVersion != _game.TreeVersion)
        {
            _treeVersion = _game.TreeVersion;
            WalkScenes();
        }
        UpdateScopes();
        foreach (var list in _lists)
            list.Sort();
    }

    private static void Collect(DrawList list, Camera? camera, uint mask, List<Drawn> into, bool isOverlay)
    {
        foreach (ref readonly var entry in list.Entries)
        {
            if (entry.Graphic is { } graphic)
            {
                // Without a camera only graphics inside an overlay unit count; loose ones belong
                // to cameras.
                if ((camera is not null || isOverlay) && (mask >> graphic.Owner.Layer & 1) != 0)
                    into.Add(new Drawn(graphic, camera, list.Unit, entry.Scope));
                continue;
            }
            var unit = entry.Inner!.Unit!;
            // An overlay unit is entered only in the pass without a camera, other units only in a
            // camera's pass and, if bound to a living camera, only in that one's. Inside an
            // overlay everything belongs.
            bool belongs = isOverlay || (unit.IsOverlay ? camera is null : camera is not null && (unit.DrawnBy.Alive() is null || unit.DrawnBy == camera));
            // What is bound to a camera is seen by it, whatever its layers.
            uint seen = camera is not null && unit.DrawnBy == camera ? uint.MaxValue : mask;
            if (belongs)
                Collect(entry.Inner, camera, seen, into, isOverlay || unit.IsOverlay);
        }
    }

    private void WalkScenes()
    {
        // The first one, which is long, comes back first.
        for (int i = _lists.Count - 1; i >= 0; i--)
        {
            _lists[i].Reset(null);
            _spare.Push(_lists[i]);
        }
        _lists.Clear();
        _scopes.Clear();
        // Takes index 0, so that each other scope has a parent to read its alpha from.
        _scopes.Add(new DrawScope { Parent = -1, Alpha = 1 });
        _places = 0;
        // Must be opened first: Collect starts at _lists[0], and Walk puts units that stand alone
        // there.
        var root = OpenList(null);
        var scenes = _game.Scenes.Loaded;
        for (int i = 0; i < scenes.Count; i++)
        {
            foreach (var child in scenes[i].Roots)
            {
                if (child.ActiveInTree)
                    Walk(child, root, 0);
            }
        }
    }

    /// <summary>
    /// Goes over the components twice: the first pass settles list and scope, the second adds
    /// graphics, so a graphic gets its object's group or mask even when it comes before them. Both
    /// are passed by value, so changes here reach the children but not the siblings.
    /// </summary>
    private void Walk(SceneObject sceneObject, DrawList list, int scope)
    {
        var components = sceneObject.Components;
        int count = components.Count;
        ShapeMask? shape = null;
        for (int i = 0; i < count; i++)
        {
            switch (components[i])
            {
                case DrawUnit { IsRunning: true } unit:
                    var inner = OpenList(unit);
                    (unit.StandsAlone ? _lists[0] : list).Add(new DrawEntry { Inner = inner, Scope = scope, Place = _places++ });
                    list = inner;
                    break;
                case DrawUnit { HidesWhenDisabled: true }:
                    // Leaves out the whole branch, children included. A running unit was caught by
                    // the case above.
                    return;
                case AlphaGroup { IsRunning: true } group:
                    scope = OpenScope(new DrawScope { Parent = scope, Group = group });
                    break;
                case Mask { IsRunning: true } mask:
                    scope = OpenScope(new DrawScope { Parent = scope, Mask = mask });
                    break;
                case ShapeMask { IsRunning: true } found:
                    shape = found;
                    break;
            }
        }
        for (int i = 0; i < count && shape is null or { ShowsShape: true }; i++)
        {
            if (components[i] is Graphic { IsRunning: true } graphic)
                list.Add(new DrawEntry { Graphic = graphic, Scope = scope, Place = _places++ });
        }
        // Opened only now so that the shape cuts the children but not the graphics on its own
        // object.
        if (shape is not null)
            scope = OpenScope(new DrawScope { Parent = scope, Shape = shape });
        var children = sceneObject.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].Active)
                Walk(children[i], list, scope);
        }
    }

    private DrawList OpenList(DrawUnit? unit)
    {
        if (!_spare.TryPop(out var list))
            list = new DrawList();
        list.Reset(unit);
        _lists.Add(list);
        return list;
    }

    private int OpenScope(DrawScope scope)
    {
        _scopes.Add(scope);
        return _scopes.Count - 1;
    }

    private void UpdateScopes()
    {
        var scopes = CollectionsMarshal.AsSpan(_scopes);
        // Scopes are added after their parents, so one pass forward finds each parent's alpha
        // ready. A group of 0.5 inside one of 0.8 gives 0.4, or 0.5 if it ignores parents.
        for (int i = 1; i < scopes.Length; i++)
        {
            ref var scope = ref scopes[i];
            float above = scopes[scope.Parent].Alpha;
            scope.Alpha = scope.Group is { } group ? (group.IgnoreParents ? 1 : above) * group.Alpha : above;
        }
    }
}

/// <summary>What the objects above a graphic do to it: alpha and masks.</summary>
internal struct DrawScope
{
    public int Parent;
    [AlwaysAlive]
    public AlphaGroup? Group;
    [AlwaysAlive]
    public Mask? Mask;
    [AlwaysAlive]
    public ShapeMask? Shape;
    public float Alpha;
}

/// <summary>A graphic, or a unit with a list of its own.</summary>
internal struct DrawEntry
{
    [AlwaysAlive]
    public Graphic? Graphic;
    public DrawList? Inner;
    public int Scope;
    public int Place;

    /// <summary>
    /// Computed at each read, so a change of layer, order or depth needs no tree walk. A unit's
    /// depth is the z of its object's world position.
    /// </summary>
    public readonly ulong Key => Graphic is not null
        ? SortKey.Of(SortingLayers.RankOf(Graphic.LayerNumber), Graphic.Order, Graphic.Depth, Place)
        : SortKey.Of(SortingLayers.RankOf(Inner!.Unit!.LayerNumber), Inner.Unit.Order, Inner.Unit.Owner.ToWorld.M43, Place);
}

/// <summary>Entries sorted by their keys, or left as the tree has them.</summary>
internal sealed class DrawList
{
    private DrawEntry[] _entries = [];
    private ulong[] _keys = [];
    private int _count;

    public DrawUnit? Unit { get; private set; }

    public ReadOnlySpan<DrawEntry> Entries => _entries.AsSpan(0, _count);

    public void Reset(DrawUnit? unit)
    {
        // Drops the references so that old graphics can be collected, while the arrays stay for
        // reuse.
        Array.Clear(_entries, 0, _count);
        _count = 0;
        Unit = unit;
    }

    public void Add(in DrawEntry entry)
    {
        if (_count == _entries.Length)
        {
            // Keys grow with the entries, as Sort takes spans of equal length from both.
            Array.Resize(ref _entries, Math.Max(16, _count * 2));
            Array.Resize(ref _keys, _entries.Length);
        }
        _entries[_count++] = entry;
    }

    public void Sort()
    {
        if (Unit is { FollowsTree: true })
            return;
        var entries = _entries.AsSpan(0, _count);
        var keys = _keys.AsSpan(0, _count);
        // Mending pays while little has moved; otherwise the whole is sorted.
        int movesLeft = _count * 4;
        // An insertion sort over last frame's order; while moves last, the keys before i are fresh
        // and sorted. Ten entries allow 40 moves; once these are spent, the rest only get their
        // keys, for the full sort at the end.
        for (int i = 0; i < entries.Length; i++)
        {
            ulong key = entries[i].Key;
            if (i == 0 || keys[i - 1] <= key || movesLeft <= 0)
            {
                keys[i] = key;
                continue;
            }
            var entry = entries[i];
            int place = i;
            for (; place > 0 && keys[place - 1] > key; place--)
            {
                keys[place] = keys[place - 1];
                entries[place] = entries[place - 1];
            }
            (keys[place], entries[place]) = (key, entry);
            movesLeft -= i - place;
        }
        if (movesLeft <= 0)
            keys.Sort(entries);
    }
}
