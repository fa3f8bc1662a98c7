using System.Runtime.InteropServices;

namespace Mirel.Location;

/// <summary>Turns "covers" into depth. An object's rank is the length of the longest chain of objects before it.</summary>
internal sealed class DepthRanks
{
    private readonly List<ShadowOfObject> _seen = [];
    private readonly List<ShadowOfObject> _ranked = [];
    private readonly List<ShadowOfObject> _byMiddle = [];
    private int[] _ends = [];

    /// <summary>Those that were in view the last time.</summary>
    public IReadOnlyList<ShadowOfObject> Seen => _seen;

    /// <param name="nearest">The z of whatever nobody covers.</param>
    /// <param name="room">How much depth there is before the next band begins. Objects move closer together before they pass it.</param>
    /// <param name="view">What lies outside is left out; null for all.</param>
    public void Assign(List<ShadowOfObject> shadows, float nearest, float room, Rect? view = null)
    {
        _seen.Clear();
        foreach (var shadow in shadows)
        {
            if (view is { } seen && !seen.Overlaps(shadow.Reach))
                continue;
            (shadow.ZIndex, shadow.Waiting) = (0, 0);
            _seen.Add(shadow);
        }
        Rank();
        SetDepths(nearest, room);
        foreach (var shadow in _seen)
            shadow.Waiting = -1;
    }

    /// <summary>An object has its rank once all that cover it have theirs.</summary>
    private void Rank()
    {
        foreach (var shadow in _seen)
        {
            foreach (var far in CollectionsMarshal.AsSpan(shadow.ClosedObjects))
            {
                if (far.Waiting >= 0)
                    far.Waiting++;
            }
        }
        _ranked.Clear();
        foreach (var shadow in _seen)
        {
            if (shadow.Waiting == 0)
                _ranked.Add(shadow);
        }
        int done = 0;
        Follow(ref done);
        if (_ranked.Count < _seen.Count)
            CutCircles(ref done);
    }

    private void Follow(ref int done)
    {
        for (; done < _ranked.Count; done++)
        {
            var near = _ranked[done];
            foreach (var far in CollectionsMarshal.AsSpan(near.ClosedObjects))
            {
                if (far.Waiting <= 0)
                    continue;
                far.ZIndex = Math.Max(far.ZIndex, near.ZIndex + 1);
                if (--far.Waiting == 0)
                    _ranked.Add(far);
            }
        }
    }

    /// <summary>Three objects can cover each other in a circle. The nearest then counts as covered by nobody.</summary>
    private void CutCircles(ref int done)
    {
        SortByMiddle();
        foreach (var shadow in _byMiddle)
        {
            if (shadow.Waiting <= 0)
                continue;
            shadow.Waiting = 0;
            _ranked.Add(shadow);
            Follow(ref done);
        }
    }

    /// <summary>The nearest first. Few objects move in a frame, so that the last order is mended.</summary>
    private void SortByMiddle()
    {
        if (_byMiddle.Count != _seen.Count || _byMiddle.Exists(static shadow => shadow.Waiting < 0))
        {
            _byMiddle.Clear();
            _byMiddle.AddRange(_seen);
            _byMiddle.Sort(static (a, b) => a.Middle.CompareTo(b.Middle));
            return;
        }
        for (int i = 1; i < _byMiddle.Count; i++)
        {
            var shadow = _byMiddle[i];
            int place = i;
            for (; place > 0 && _byMiddle[place - 1].Middle > shadow.Middle; place--)
                _byMiddle[place] = _byMiddle[place - 1];
            if (place < i)
                _byMiddle[place] = shadow;
        }
    }

    /// <summary>From the nearest rank on, each object takes its own depth behind the one before.</summary>
    private void SetDepths(float nearest, float room)
    {
        SortByRank();
        float total = 0;
        foreach (var shadow in _ranked)
            total += Math.Max(0, shadow.ZDepth);
        float unit = Math.Min(1, room / Math.Max(total, 1));
        float z = nearest, carry = 0;
        foreach (var shadow in _ranked)
        {
            if (shadow.ZIndex > 0)
                (z, carry) = (z + carry * unit, Math.Max(0, shadow.ZDepth));
            else
                carry = Math.Max(carry, shadow.ZDepth);
            var owner = shadow.Obj.Drawable.Owner;
            var place = owner.LocalPosition;
            if (place.Z != z + shadow.ZShift)
                owner.LocalPosition = place with { Z = z + shadow.ZShift };
        }
    }

    /// <summary>Into <see cref="_ranked"/>; equal ones keep their order.</summary>
    private void SortByRank()
    {
        if (_ends.Length < _seen.Count + 1)
            _ends = new int[_seen.Count * 2 + 1];
        Array.Clear(_ends, 0, _seen.Count + 1);
        foreach (var shadow in _seen)
            _ends[shadow.ZIndex + 1]++;
        for (int rank = 1; rank <= _seen.Count; rank++)
            _ends[rank] += _ends[rank - 1];
        foreach (var shadow in _seen)
            _ranked[_ends[shadow.ZIndex]++] = shadow;
    }
}
