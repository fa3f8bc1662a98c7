/*
 * Wraps the live child list of an object: Count and the indexer read it directly, while foreach
 * copies it into a pooled array and walks that.
 */
using System.Buffers;

namespace Engine;

/// <summary>The children of an object. Walking them walks a snapshot, so the tree may change meanwhile.</summary>
public readonly struct ChildList(List<SceneObject> children)
{
    public int Count => children.Count;

    public SceneObject this[int index] => children[index];

    public Walk GetEnumerator() => new(children);

    public struct Walk : IDisposable
    {
        private readonly SceneObject[] _snapshot;
        private readonly int _count;
        private int _index = -1;

        internal Walk(List<SceneObject> children)
        {
            // The rented array can be longer than asked for, so this marks the end.
            _count = children.Count;
            _snapshot = ArrayPool<SceneObject>.Shared.Rent(_count);
            children.CopyTo(_snapshot);
        }

        public readonly SceneObject Current => _snapshot[_index];

        public bool MoveNext()
        {
            while (++_index < _count)
            {
                if (!_snapshot[_index].IsDestroyed)
                    return true;
            }
            return false;
        }

        /// <summary>
        /// Clearing keeps the pool from holding on to scene objects. An array may be returned only
        /// once.
        /// </summary>
        public readonly void Dispose() => ArrayPool<SceneObject>.Shared.Return(_snapshot, clearArray: true);
    }
}
