using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Entities;

/// <summary>
/// Entities in an order that depends on nothing but the additions and removals: a new one takes the place vacated last,
/// or else the end. Seeded games and replays rely on it. A walk goes over the entities that were there when it began, so
/// the set may change meanwhile.
/// </summary>
public sealed class EntitySet<T> : IReadOnlyCollection<T> where T : class
{
    /// <summary>Up to here it is faster to look at every place than to keep a dictionary of them.</summary>
    private const int SmallSize = 8;

    private readonly Stack<int> vacated = new(0);
    private Dictionary<T, int>? placeOf;
    private T?[] places = [];
    private int used;

    /// <summary>Running walks over <see cref="places"/>. Before a change the walked array is left to them.</summary>
    private int walks;

    public int Count { get; private set; }

    /// <summary>The first in order, or null.</summary>
    public T? First
    {
        get
        {
            if (Count > 0)
                foreach (var entity in places)
                    if (entity is not null)
                        return entity;
            return null;
        }
    }

    public bool Contains(T entity) => Find(entity) >= 0;

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal bool Add(T entity)
    {
        if (Contains(entity))
            return false;

        if (!vacated.TryPop(out var place))
            place = used++;
        PrepareChange(place < places.Length ? places.Length : Math.Max(2, places.Length * 2));
        places[place] = entity;
        Count++;
        if (placeOf is not null)
            placeOf.Add(entity, place);
        else if (used > SmallSize)
            RememberPlaces();
        return true;
    }

    internal bool Remove(T entity)
    {
        var place = Find(entity);
        if (place < 0)
            return false;

        PrepareChange(places.Length);
        places[place] = null;
        placeOf?.Remove(entity);
        vacated.Push(place);
        Count--;
        return true;
    }

    /// <summary>Empties the set and forgets the vacated places: the order starts anew.</summary>
    internal void Clear()
    {
        if (used == 0)
            return;
        PrepareChange(places.Length);
        Array.Clear(places, 0, used);
        placeOf?.Clear();
        vacated.Clear();
        used = 0;
        Count = 0;
    }

    private int Find(T entity)
    {
        if (placeOf is not null)
            return placeOf.TryGetValue(entity, out var place) ? place : -1;
        for (var place = 0; place < used; place++)
            if (ReferenceEquals(places[place], entity))
                return place;
        return -1;
    }

    private void PrepareChange(int size)
    {
        if (walks == 0 && size == places.Length)
            return;
        var copy = new T?[size];
        places.CopyTo(copy, 0);
        places = copy;
        walks = 0;
    }

    private void RememberPlaces()
    {
        placeOf = new Dictionary<T, int>(SmallSize * 2);
        for (var place = 0; place < used; place++)
            if (places[place] is { } entity)
                placeOf.Add(entity, place);
    }

    public struct Enumerator : IEnumerator<T>
    {
        private readonly EntitySet<T> set;
        private T?[]? places;
        private int next;
        private int left;

        internal Enumerator(EntitySet<T> set)
        {
            this.set = set;
            places = set.places;
            left = set.Count;
            set.walks++;
        }

        [AllowNull]
        public T Current { readonly get; private set; }

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (left > 0)
            {
                if (places![next++] is not { } entity)
                    continue;
                left--;
                Current = entity;
                return true;
            }

            return false;
        }

        public void Dispose()
        {
            if (set.places == places)
                set.walks--;
            places = null;
        }

        readonly void IEnumerator.Reset() => throw new NotSupportedException();
    }
}
