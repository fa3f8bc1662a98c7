namespace Match3.ECS;

/// <summary>Pushes the pictures of items about. Impulses are in cells a second, in the world's axes: y grows upwards.</summary>
public interface IImpulseCollector
{
    /// <param name="delay">Seconds from now.</param>
    void AddImpulse(IntVector2 position, Vector2 impulse, float delay);

    /// <summary>At once, on a spring of its own stiffness and damping.</summary>
    void AddCustomImpulse(IntVector2 position, Vector2 impulse, float elasticity, float fadeFactor);
}

/// <summary>Outlines around cells of one kind. Changes of the cells show after <see cref="RebuildBorders"/>.</summary>
public interface IElementBordersBuilder
{
    void AddCells(IntVector2[]? addedCells);

    void RemoveCells(IntVector2[]? removedCells);

    void AddCell(IntVector2 cell);

    void RemoveCell(IntVector2 cell);

    /// <summary>Forgets every outline drawn so far.</summary>
    void Reset();

    /// <returns>The pieces by the upper left corner of each cell, and one more row and column.</returns>
    SceneObject?[,] RebuildBorders();
}

/// <summary>Takes back the scene objects of the board.</summary>
public interface IViewStore
{
    /// <summary>Keeps the object for later use, or destroys it.</summary>
    void TryStoreView(SceneObject? view);
}

/// <summary>A scene object's side of the entity that it shows.</summary>
public interface IEntityView
{
    /// <summary>Starts following the entity.</summary>
    void ConnectEntity(IEntity entity);

    /// <summary>Stops following it.</summary>
    void DisconnectEntity();
}

public sealed class SilentImpulses : IImpulseCollector
{
    public void AddImpulse(IntVector2 position, Vector2 impulse, float delay)
    {
    }

    public void AddCustomImpulse(IntVector2 position, Vector2 impulse, float elasticity, float fadeFactor)
    {
    }
}

public sealed class NoViews : IViewStore
{
    public void TryStoreView(SceneObject? view)
    {
    }
}

/// <summary>How a flying rocket pushes what lies along and beside its line. Times in seconds.</summary>
public sealed record RocketFlyEffect
{
    public float MaxDistance { get; set; } = 10;

    public float MaxImpulse { get; set; } = -5;

    /// <summary>Over the distance as a part of <see cref="MaxDistance"/>.</summary>
    public Curve ExpansionCurve { get; set; } = new(new CurveKey(0, 1), new CurveKey(0.5f, 1), new CurveKey(1, 0.5f));

    public float StartTime { get; set; } = 0.4f;

    public float DeltaTime { get; set; } = 0.06f;

    public float WaveImpulse { get; set; } = 1;

    public float WaveStartTime { get; set; } = 0.4f;

    public float WaveDeltaTime { get; set; } = 0.06f;

    public Curve ExplosionScaleCurve { get; set; } = new(new CurveKey(0, 1), new CurveKey(0.3f, 1.12f), new CurveKey(2, 1.12f));
}
