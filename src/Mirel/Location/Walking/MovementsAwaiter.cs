namespace Mirel.Location;

/// <summary>Objects that go on walking once the avatar is out of their way.</summary>
public sealed class MovementsAwaiter : Singleton<MovementsAwaiter>
{
    private readonly List<LocationObject> _waiters = [];

    public void Add(LocationObject walker) => _waiters.Add(walker);

    /// <summary>The avatar has left a cell.</summary>
    public void ContinueMovements()
    {
        if (_waiters.Count == 0)
            return;
        // One that goes on may come to wait again.
        foreach (var walker in _waiters.ToArray())
        {
            if (_waiters.Remove(walker) && !walker.IsDestroyed && !walker.MoveController.TryContinueMovement())
                _waiters.Add(walker);
        }
    }

    /// <returns>Whether it has waited.</returns>
    public bool TryRemoveWaiter(LocationObject walker) => _waiters.Remove(walker);
}
