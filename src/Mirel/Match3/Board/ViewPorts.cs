using System.Numerics;
using Engine;

namespace Match3.ECS;

/// <summary>Pushes the pictures of items about.</summary>
public interface IImpulseCollector
{
    /// <param name="impulse">In the world's axes: y grows upwards.</param>
    /// <param name="delay">Seconds from now.</param>
    void AddImpulse(IntVector2 cell, Vector2 impulse, float delay);
}

/// <summary>Outlines around cells of one kind.</summary>
public interface IElementBordersBuilder
{
    /// <summary>Forgets every outline drawn so far.</summary>
    void Reset();
}

/// <summary>Makes the scene objects of the board and takes them back.</summary>
public interface IMatch3ViewFactory
{
    /// <summary>Keeps the object for later use, or destroys it.</summary>
    void TryStoreView(SceneObject view);
}

/// <summary>A scene object's side of the entity that it shows.</summary>
public interface IEntityView
{
    /// <summary>Stops following the entity.</summary>
    void DisconnectEntity();
}

public sealed class SilentImpulses : IImpulseCollector
{
    public void AddImpulse(IntVector2 cell, Vector2 impulse, float delay)
    {
    }
}

public sealed class NoViews : IMatch3ViewFactory
{
    public void TryStoreView(SceneObject view)
    {
    }
}

/// <summary>How a flying rocket pushes what lies along and beside its line. Times in seconds.</summary>
public sealed record RocketFlyEffect
{
    public float MaxDistance { get; set; }

    public float MaxImpulse { get; set; }

    /// <summary>Over the distance as a part of <see cref="MaxDistance"/>.</summary>
    public Curve ExpansionCurve { get; set; } = new();

    public float StartTime { get; set; }

    public float DeltaTime { get; set; }

    public float WaveImpulse { get; set; }

    public float WaveStartTime { get; set; }

    public float WaveDeltaTime { get; set; }
}
