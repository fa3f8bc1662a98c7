/*
 * Keeps a list of lock holders, each entered once however often it locks, so a single Unlock
 * releases it.
 */
namespace Kernova.Utils;

/// <summary>Tells whether anyone holds a feature locked.</summary>
public sealed class LockController
{
    private readonly List<object> _locks = [];

    public bool IsLocked => _locks.Count > 0;

    public void Lock(object lockItem)
    {
        if (!_locks.Contains(lockItem))
            _locks.Add(lockItem);
    }

    public void Unlock(object lockItem) => _locks.Remove(lockItem);

    public void FullyUnlock() => _locks.Clear();
}
