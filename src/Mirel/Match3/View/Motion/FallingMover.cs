namespace Match3.ECS.EngineBorder;

/// <inheritdoc cref="IFallingMover"/>
/// <param name="acceleration">In the board's units, the same as the rules use.</param>
public sealed class FallingMover(int capacity, float acceleration) : IFallingMover
{
    private readonly List<MoveData> _moves = new(capacity);
    private readonly Stack<MoveData> _spare = new(capacity);

    public void MoveTo(IItemPlacement target, Vector3 targetPosition, float distance)
    {
        if (Find(target) is { } move)
        {
            move.Add(targetPosition);
            return;
        }
        move = _spare.Count > 0 ? _spare.Pop() : new MoveData();
        move.Start(target, targetPosition, acceleration, distance);
        _moves.Add(move);
    }

    public void CutPath(IItemPlacement target) => Find(target)?.Cut();

    public void Reset(IItemPlacement? target)
    {
        if (target is not null && Find(target) is { } move)
            Remove(_moves.IndexOf(move));
    }

    public void Update(float deltaTime)
    {
        for (int i = 0; i < _moves.Count; i++)
        {
            if (_moves[i].Item is { IsDestroyed: false })
                EngineLog.Guard((Move: _moves[i], deltaTime), static due => due.Move.Update(due.deltaTime));
            if (_moves[i].Item is not { IsDestroyed: false })
                Remove(i--);
        }
    }

    private MoveData? Find(IItemPlacement target)
    {
        foreach (var move in _moves)
        {
            if (move.Item == target)
                return move;
        }
        return null;
    }

    private void Remove(int index)
    {
        _moves[index].Item = null;
        _spare.Push(_moves[index]);
        _moves.RemoveAt(index);
    }

    /// <summary>
    /// One view's fall. The way fallen follows from the time since it would have started from rest. Steps of the rules last whole
    /// ticks, so the item is a little faster: whenever its next step shows where it has got to, the view catches up on the way.
    /// </summary>
    private sealed class MoveData
    {
        private const int defaultPathPointCount = 10;

        private readonly List<Point> _pathPoints = new(defaultPathPointCount);
        private float _time, _delay;
        private float _accelerationPerSecond;
        private int _pointId;
        private int? _reachedPoint;
        private bool _isCut;

        /// <summary>Null once it has arrived.</summary>
        public IItemPlacement? Item { get; set; }

        public void Start(IItemPlacement item, Vector3 nextPoint, float acceleration, float startDistance)
        {
            Item = item;
            _accelerationPerSecond = acceleration;
            float pointsDistance = Vector3.Distance(item.Position, nextPoint);
            _pathPoints.Clear();
            _pathPoints.Add(new Point(item.Position, startDistance - pointsDistance, IsJump: false));
            _pathPoints.Add(new Point(nextPoint, startDistance, IsJump: false));
            (_pointId, _isCut, _delay, _reachedPoint) = (0, false, 0, 0);
            _time = TimeTo(0);
            if (float.IsNaN(_time))
            {
                Log.Error($"Path mover start with NaN time - start distance: {startDistance} pointsDistance: {pointsDistance}");
                _time = 0;
            }
        }

        public void Add(Vector3 point)
        {
            var last = _pathPoints[^1];
            _reachedPoint ??= _pathPoints.Count - 1;
            _pathPoints.Add(new Point(point, last.Way + (_isCut ? 0 : Vector3.Distance(last.Place, point)), _isCut));
            _isCut = false;
        }

        public void Cut() => _isCut = true;

        public void Update(float deltaTime)
        {
            _time += deltaTime;
            CatchUp(deltaTime);
            float way = _accelerationPerSecond * _time * _time * 0.5f;
            int last = _pathPoints.Count - 1;
            while (way > _pathPoints[_pointId + 1].Way)
            {
                _pointId++;
                if (_pointId < last && _pathPoints[_pointId + 1].IsJump)
                    _pointId++;
                if (_pointId >= last)
                {
                    Item!.Position = _pathPoints[last].Place;
                    Item = null;
                    return;
                }
            }
            var (from, to) = (_pathPoints[_pointId], _pathPoints[_pointId + 1]);
            float part = (way - from.Way) / (to.Way - from.Way);
            if (float.IsNaN(part))
            {
                Log.Error("Path mover have NaN position");
                part = 1;
            }
            Item!.Position = Vector3.Lerp(from.Place, to.Place, part);
        }

        private void CatchUp(float deltaTime)
        {
            if (_reachedPoint is { } reached)
                (_delay, _reachedPoint) = (float.MaxNumber(0, TimeTo(reached) - _time), null);
            // Smoothly, but what falls far soon passes a cell in each tick.
            float gain = Math.Max(_delay / 2, _delay - deltaTime / 2);
            _time += gain;
            _delay -= gain;
        }

        private float TimeTo(int point) => MathF.Sqrt(2 * _pathPoints[point].Way / _accelerationPerSecond);

        /// <param name="Way">From where the fall would have started from rest.</param>
        private readonly record struct Point(Vector3 Place, float Way, bool IsJump);
    }
}
