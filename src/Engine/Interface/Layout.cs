/*
 * Areas wait in two lists, those whose content must be laid out and those whose size may have
 * changed, and Frame works off both after the canvases have followed the camera. Settle goes over
 * the lists until they are empty, then the listeners hear of new sizes, which can fill the lists
 * again and start another round. One layout gathers wishes upwards and gives sizes out downwards,
 * first for X and then for Y. Limits on rounds and visits end layouts that keep changing each
 * other. Rebuild does its work at once, without the lists.
 */
namespace Engine;

/// <summary>
/// Brings rectangles in order once a frame, before drawing. Widths are gathered from children to parents and given out from
/// parents to children, then heights likewise.
/// </summary>
internal sealed class Layout : IDisposable
{
    /// <summary>
    /// Rounds of settling and telling in one frame; if work is left after the third, the frame
    /// gives up.
    /// </summary>
    private const int MostRounds = 3;
    /// <summary>
    /// Passes over both lists within one round.
    /// </summary>
    private const int MostVisits = 32;

    private readonly List<Area> _marked = [];
    private readonly List<Area> _watched = [];
    private readonly List<Area> _listening = [];
    private readonly List<Canvas> _canvases = [];

    public Layout() => Screen.Changed += FitCanvases;

    /// <summary>
    /// Screen.Changed is static and outlasts this object, so without this FitCanvases would go on
    /// being called.
    /// </summary>
    public void Dispose() => Screen.Changed -= FitCanvases;

    /// <summary>The topmost group whose content depends on this rectangle is laid out anew.</summary>
    public void Mark(Area area)
    {
        // For a text in a grid in a column the column is marked, if what holds the column places
        // no children. The wishes of the text can change the sizes of both groups, so a layout
        // from the grid alone would not do.
        for (var above = area.Above; above is not null && PlacesChildren(above); above = above.Above)
            area = above;
        if (area.IsMarked || !area.HasRole)
            return;
        area.IsMarked = true;
        _marked.Add(area);
    }

    /// <summary>Its size may have changed.</summary>
    public void Watch(Area area)
    {
        // Does not look whether the area is listed already, unlike Mark.
        area.IsWatched = true;
        _watched.Add(area);
    }

    public void Add(Canvas canvas) => _canvases.Add(canvas);

    public void Remove(Canvas canvas) => _canvases.Remove(canvas);

    public void Frame()
    {
        foreach (var canvas in _canvases)
            canvas.FollowCamera();
        for (int round = 0; _marked.Count > 0 || _watched.Count > 0; round++)
        {
            if (round == MostRounds)
            {
                GiveUp();
                return;
            }
            Settle();
            foreach (var area in _listening)
            {
                // A listener told earlier in this loop may have destroyed this one.
                if (area.IsAlive())
                    area.TellSize();
            }
            _listening.Clear();
        }
    }

    /// <summary>Until nothing is marked; placing one group can change the size of others below it.</summary>
    private void Settle()
    {
        for (int visits = 0; _marked.Count > 0 || _watched.Count > 0; visits++)
        {
            if (visits == MostVisits)
            {
                GiveUp();
                return;
            }
            // Areas marked during the loop are added behind this count and wait for the next
            // visit, and only the part worked off is removed.
            int marked = _marked.Count;
            for (int i = 0; i < marked; i++)
            {
                var area = _marked[i];
                // Cleared before the layout, so that the area can be marked again while it runs.
                area.IsMarked = false;
                if (area.IsRunning)
                    LayOut(area);
            }
            _marked.RemoveRange(0, marked);
            for (int i = 0; i < _watched.Count; i++)
            {
                var area = _watched[i];
                area.IsWatched = false;
                if (!area.IsRunning)
                    continue;
                if (area.HasListeners)
                    _listening.Add(area);
                // The size from the last layout needs no new one. This keeps a layout from being
                // started again by the sizes it gave out itself.
                if (area.HasRole && area.Size != area.ArrangedSize)
                    area.MarkForLayout();
            }
            _watched.Clear();
        }
    }

    private void GiveUp()
    {
        EngineLog.Error($"The layout of {(_marked.Count > 0 ? _marked : _watched)[0].Owner.Path} never comes to rest");
        // A flag left standing would make Mark turn the area away from then on.
        foreach (var area in _marked)
            area.IsMarked = false;
        foreach (var area in _watched)
            area.IsWatched = false;
        _marked.Clear();
        _watched.Clear();
    }

    /// <summary>Everything below as well, whether it is active or not.</summary>
    public static void Rebuild(Area top)
    {
        // The layout of the top already goes down through groups that place their children, so
        // RebuildBelow only starts new ones where that chain breaks.
        if (top.HasRole)
            LayOut(top);
        RebuildBelow(top.Owner, PlacesChildren(top));
    }

    private static void RebuildBelow(SceneObject owner, bool isDone)
    {
        var children = owner.Children;
        for (int i = 0; i < children.Count; i++)
        {
            // An object without an area ends the descent, and what lies below it is not reached.
            if (children[i].Area is not { } area)
                continue;
            if (!isDone && area.HasRole)
                LayOut(area);
            RebuildBelow(children[i], PlacesChildren(area));
        }
    }

    public static Lengths Gather(Area area, Axis axis)
    {
        if (PlacesChildren(area))
        {
            // Children come first, because a group reads their stored wishes when it is measured
            // itself.
            var children = area.Owner.Children;
            for (int i = 0; i < children.Count; i++)
            {
                if (children[i] is { Active: true, Area: { } child })
                    Gather(child, axis);
            }
        }
        var wish = WishOf(area, axis);
        if (axis == Axis.X)
            area.WidthWish = wish;
        else
            area.HeightWish = wish;
        return wish;
    }

    private static void LayOut(Area top)
    {
        // Heights can depend on widths: a grid filled by rows with seven cells, three of which fit
        // side by side, needs three lines.
        Gather(top, Axis.X);
        GiveOut(top, Axis.X);
        Gather(top, Axis.Y);
        GiveOut(top, Axis.Y);
    }

    private static void GiveOut(Area area, Axis axis)
    {
        // The object sizes itself first, because groups place their children within its length.
        var components = area.Owner.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ISizesItself { } sizer && components[i].Enabled)
                sizer.SizeItself(axis);
        }
        bool places = false;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IPlacesChildren placer || !components[i].Enabled)
                continue;
            places = true;
            placer.PlaceChildren(axis);
        }
        if (places)
        {
            // Only now do the children have their length along this axis, so each can arrange its
            // own content in it.
            var children = area.Owner.Children;
            for (int i = 0; i < children.Count; i++)
            {
                if (children[i] is { Active: true, Area: { HasRole: true } child })
                    GiveOut(child, axis);
            }
        }
        // Y comes last, so both lengths are final here; Settle compares later sizes with this one.
        if (axis == Axis.Y)
            area.ArrangedSize = area.Size;
    }

    /// <summary>The highest priority speaks first, the others fill in what it leaves open.</summary>
    private static Lengths WishOf(Area area, Axis axis)
    {
        var components = area.Owner.Components;
        var wish = Lengths.None;
        int heard = int.MinValue;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IGivesSizes giver || !components[i].Enabled)
                continue;
            var own = giver.Measure(axis);
            // A LayoutElement of priority 1 that only prefers 200, beside an image of priority 0
            // with minimum 0 and preferred 64, gives minimum 0 and preferred 200, in whichever
            // order they stand. Equal priorities take the greater of each value.
            wish = giver.Priority == heard ? wish.Join(own) : giver.Priority > heard ? own.Else(wish) : wish.Else(own);
            heard = Math.Max(heard, giver.Priority);
        }
        return wish;
    }

    private static bool PlacesChildren(Area area)
    {
        if (!area.HasRole)
            return false;
        var components = area.Owner.Components;
        for (int i = 0; i < components.Count; i++)
        {
            // A group that is switched off does not count, so marks stop below it and its children
            // are laid out on their own.
            if (components[i] is IPlacesChildren && components[i].Enabled)
                return true;
        }
        return false;
    }

    private static void FitCanvases()
    {
        // Inactive canvases are fitted too, so that they have the right size when they come out.
        foreach (var canvas in Game.Current.Scenes.FindAll<Canvas>(inactive: true))
            canvas.Refit();
    }
}
