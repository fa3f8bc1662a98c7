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
                _moves[i].Update(deltaTime);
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

    /// <summary>One view's fall. The way fallen follows from the time since it would have started from rest.</summary>
    private sealed class MoveData
    {
        private const int defaultPathPointCount = 10;

        private readonly List<(Vector3 Place, bool IsJump)> _pathPoints = new(defaultPathPointCount);
        private float _time;
        private float _distanceToNextPoint, _distanceToPrevPoint;
        private float _accelerationPerSecond;
        private int _pointId;
        private bool _isCut;

        /// <summary>Null once it has arrived.</summary>
        public IItemPlacement? Item { get; set; }

        public void Start(IItemPlacement item, Vector3 nextPoint, float acceleration, float startDistance)
        {
            Item = item;
            _accelerationPerSecond = acceleration;
            _pathPoints.Clear();
            _pathPoints.Add((item.Position, false));
            _pathPoints.Add((nextPoint, false));
            (_pointId, _isCut) = (0, false);
            float pointsDistance = Vector3.Distance(item.Position, nextPoint);
            _time = MathF.Sqrt(2 * (startDistance - pointsDistance) / acceleration);
            if (float.IsNaN(_time))
            {
                Log.Error($"Path mover start with NaN time - start distance: {startDistance} pointsDistance: {pointsDistance}");
                _time = 0;
            }
            _distanceToNextPoint = startDistance;
            _distanceToPrevPoint = startDistance - pointsDistance;
        }

        public void Add(Vector3 point)
        {
            _pathPoints.Add((point, _isCut));
            _isCut = false;
        }

        public void Cut() => _isCut = true;

        public void Update(float deltaTime)
        {
            _time += deltaTime;
            float way = _accelerationPerSecond * _time * _time * 0.5f;
            int last = _pathPoints.Count - 1;
            while (way > _distanceToNextPoint)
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
                _distanceToPrevPoint = _distanceToNextPoint;
                _distanceToNextPoint += Vector3.Distance(_pathPoints[_pointId].Place, _pathPoints[_pointId + 1].Place);
            }
            float part = (way - _distanceToPrevPoint) / (_distanceToNextPoint - _distanceToPrevPoint);
            if (float.IsNaN(part))
            {
                Log.Error("Path mover have NaN position");
                part = 1;
            }
            Item!.Position = Vector3.Lerp(_pathPoints[_pointId].Place, _pathPoints[_pointId + 1].Place, part);
        }
    }
}
