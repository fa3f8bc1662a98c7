namespace Match3.ECS.EngineBorder;

/// <summary>Gathers the pushes of all effects and hands each view in a cell their sum, once a frame.</summary>
public sealed class ImpulseCollector(Contexts contexts, int rows, int columns) : IImpulseCollector
{
    private const int _defaultImpulseCount = 100;

    private readonly ImpulseData[] _boardImpulsesCache = new ImpulseData[rows * columns];
    private readonly List<ImpulseData> _impulses = new(_defaultImpulseCount);
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private float _time;

    public void AddImpulse(IntVector2 position, Vector2 impulse, float delay)
    {
        var habits = Configuration.ViewHabits;
        _impulses.Add(new ImpulseData(position, impulse, _time + delay, habits.springElasticityFactor, habits.velocityFadeFactor));
    }

    public void AddCustomImpulse(IntVector2 position, Vector2 impulse, float elasticity, float fadeFactor) =>
        _impulses.Add(new ImpulseData(position, impulse, 0, elasticity, fadeFactor));

    /// <summary>Pushes every cell once, so that a wave runs over the board.</summary>
    /// <param name="delay">From one cell to the next.</param>
    public void MakeWaveImpulse(Vector2 waveDirection, Vector2 impulseDirection, float delay, float startTime)
    {
        for (int x = 0; x < columns; x++)
        {
            for (int y = 0; y < rows; y++)
            {
                float way = Along(x, columns, waveDirection.X) + Along(y, rows, waveDirection.Y);
                AddImpulse(new IntVector2(x, y), impulseDirection, startTime + way * delay);
            }
        }
    }

    public void Update(float deltaTime)
    {
        Array.Clear(_boardImpulsesCache);
        int waiting = 0;
        for (int i = 0; i < _impulses.Count; i++)
        {
            var impulse = _impulses[i];
            if (impulse.Time > _time)
                _impulses[waiting++] = impulse;
            else if (impulse.Position is { x: >= 0, y: >= 0 } cell && cell.x < columns && cell.y < rows)
                _boardImpulsesCache[cell.x + cell.y * columns].Mix(impulse);
        }
        _impulses.RemoveRange(waiting, _impulses.Count - waiting);
        for (int x = 0; x < columns; x++)
        {
            for (int y = 0; y < rows; y++)
            {
                ref readonly var sum = ref _boardImpulsesCache[x + y * columns];
                if (sum.Impulse != Vector2.Zero)
                    Push(new IntVector2(x, y), sum);
            }
        }
        _time += deltaTime;
    }

    private void Push(IntVector2 cell, in ImpulseData sum)
    {
        foreach (var item in _items.GetEntitiesWithPosition(cell))
        {
            if (item.hasView && (!item.isLocked || item.hasDestroying || item.isExploded))
                Push(item.view.SceneObject, sum);
        }
        foreach (var item in _frontItems.GetEntitiesWithPosition(cell))
        {
            if (item.hasView && item.Kind is { HidesItem: true })
                Push(item.view.SceneObject, sum);
        }
    }

    private static void Push(SceneObject? view, in ImpulseData sum) =>
        view.Alive()?.Get<IImpulseSpring>()?.AddImpulse(sum.Impulse * ViewFacade.CellSize, sum.Elasticity, sum.FadeFactor);

    /// <summary>How many steps the wave needs to this line, from the side that it comes from.</summary>
    private static float Along(int line, int lines, float direction) => direction > 0 ? line * direction : (lines - 1 - line) * -direction;

    private struct ImpulseData(IntVector2 position, Vector2 impulse, float time, float elasticity, float fadeFactor)
    {
        public readonly IntVector2 Position = position;
        public Vector2 Impulse = impulse;
        public readonly float Time = time;
        public float Elasticity = elasticity;
        public float FadeFactor = fadeFactor;

        public void Mix(in ImpulseData other)
        {
            Impulse += other.Impulse;
            Elasticity = MathF.Max(Elasticity, other.Elasticity);
            FadeFactor = MathF.Max(FadeFactor, other.FadeFactor);
        }
    }
}
