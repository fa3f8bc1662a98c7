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

    private readonly Stack<int> _vacated = new(0);
    private Dictionary<T, int>? _placeOf;
    private T?[] _places = [];
    private int _used;

    /// <summary>Running walks over <see cref="_places"/>. Before a change the walked array is left to them.</summary>
    private int _walks;

    public int Count { get; private set; }

    /// <summary>The first in order, or null.</summary>
    public T? First
    {
        get
        {
            if (Count > 0)
                foreach (var entity in _places)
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

        if (!_vacated.TryPop(out var place))
            place = _used++;
        PrepareChange(place < _places.Length ? _places.Length : Math.Max(2, _places.Length * 2));
        _places[place] = entity;
        Count++;
        if (_placeOf is not null)
            _placeOf.Add(entity, place);
        else if (_used > SmallSize)
            RememberPlaces();
        return true;
    }

    internal bool Remove(T entity)
    {
        var place = Find(entity);
        if (place < 0)
            return false;

        PrepareChange(_places.Length);
        _places[place] = null;
        _placeOf?.Remove(entity);
        _vacated.Push(place);
        Count--;
        return true;
    }

    /// <summary>Empties the set and forgets the vacated places: the order starts anew.</summary>
    internal void Clear()
    {
        if (_used == 0)
            return;
        PrepareChange(_places.Length);
        Array.Clear(_places, 0, _used);
        _placeOf?.Clear();
        _vacated.Clear();
        _used = 0;
        Count = 0;
    }

    private int Find(T entity)
    {
        if (_placeOf is not null)
            return _placeOf.TryGetValue(entity, out var place) ? place : -1;
        for (var place = 0; place < _used; place++)
            if (ReferenceEquals(_places[place], entity))
                return place;
        return -1;
    }

    private void PrepareChange(int size)
    {
        if (_walks == 0 && size == _places.Length)
            return;
        var copy = new T?[size];
        _places.CopyTo(copy, 0);
        _places = copy;
        _walks = 0;
    }

    private void RememberPlaces()
    {
        _placeOf = new Dictionary<T, int>(SmallSize * 2);
        for (var place = 0; place < _used; place++)
            if (_places[place] is { } entity)
                _placeOf.Add(entity, place);
    }

    public struct Enumerator : IEnumerator<T>
    {
        private readonly EntitySet<T> _set;
        private T?[]? _places;
        private int _next;
        private int _left;

        internal Enumerator(EntitySet<T> set)
        {
            _set = set;
            _places = set._places;
            _left = set.Count;
            set._walks++;
        }

        [AllowNull]
        public T Current { readonly get; private set; }

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (_left > 0)
            {
                if (_places![_next++] is not { } entity)
                    continue;
                _left--;
                Current = entity;
                return true;
            }

            return false;
        }

        public void Dispose()
        {
            if (_set._places == _places)
                _set._walks--;
            _places = null;
        }

        readonly void IEnumerator.Reset() => throw new NotSupportedException();
    }
}
