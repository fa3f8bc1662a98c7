namespace Match3.ECS.EngineBorder;

/// <inheritdoc cref="IRegularMover"/>
public sealed class RegularMover(int capacity) : IRegularMover
{
    private readonly List<MovementData> _movements = new(capacity);

    /// <summary>Who has moved in this update.</summary>
    private readonly List<IItemPlacement> _movedItems = new(15);

    public void MoveTo(IItemPlacement? item, Vector3 targetPosition, float time, Curve? curve)
    {
        if (item is null)
            return;
        int last = _movements.FindLastIndex(move => move.Item == item && !move.IsFinished);
        var start = last >= 0 ? _movements[last].EndPoint : item.Position;
        _movements.Add(new MovementData(item, start, targetPosition, time, curve));
    }

    public void Reset(IItemPlacement? item)
    {
        for (int i = _movements.Count - 1; i >= 0; i--)
        {
            if (_movements[i].Item == item)
                _movements.RemoveAt(i);
        }
    }

    public void Update(float deltaTime)
    {
        for (int i = 0; i < _movements.Count;)
        {
            var move = _movements[i];
            if (move.IsFinished || move.Item.IsDestroyed)
            {
                _movements.RemoveAt(i);
                continue;
            }
            if (!_movedItems.Contains(move.Item))
            {
                _movedItems.Add(move.Item);
                _movements[i] = move.Update(deltaTime);
            }
            i++;
        }
        _movedItems.Clear();
    }

    private readonly record struct MovementData(IItemPlacement Item, Vector3 StartPoint, Vector3 EndPoint, float TotalTime, Curve? Curve)
    {
        private float Elapsed { get; init; }

        public bool IsFinished { get; private init; }

        public MovementData Update(float deltaTime)
        {
            float time = Elapsed + deltaTime;
            bool isUnderWay = TotalTime > 0 && time / TotalTime < 1;
            float part = isUnderWay ? time / TotalTime : 1;
            if (isUnderWay && Curve is not null)
                part = Curve.At(part);
            Item.Position = isUnderWay ? StartPoint + part * (EndPoint - StartPoint) : EndPoint;
            return this with { Elapsed = time, IsFinished = !isUnderWay };
        }
    }
}
