namespace Engine;

/// <summary>Asks for colliders in the world.</summary>
public static class Physics
{
    /// <summary>The nearest collider that contains a point of the world: the one with the smallest z.</summary>
    /// <param name="layers">See <see cref="Layers.Mask"/>.</param>
    public static Collider? Find(Vector2 point, uint layers = uint.MaxValue)
    {
        Collider? nearest = null;
        foreach (var collider in Game.Current.Colliders)
        {
            if ((layers >> collider.Owner.Layer & 1) == 0 || !collider.Contains(point))
                continue;
            if (nearest is null || collider.Owner.Position.Z < nearest.Owner.Position.Z)
                nearest = collider;
        }
        return nearest;
    }

    /// <summary>The first collider on a straight way; of those that already contain its start, the one with the smallest z.</summary>
    public static (Collider Collider, float Distance)? Raycast(Vector2 start, Vector2 direction, float length, uint layers = uint.MaxValue)
    {
        if (Find(start, layers) is { } here)
            return (here, 0);
        (Collider, float Distance)? nearest = null;
        var end = start + Vector2.Normalize(direction) * length;
        foreach (var collider in Game.Current.Colliders)
        {
            if ((layers >> collider.Owner.Layer & 1) != 0 && collider.Meet(start, end) * length is { } distance && !(distance >= nearest?.Distance))
                nearest = (collider, distance);
        }
        return nearest;
    }

    /// <summary>What a touch hits in the world, as the topmost camera shows it.</summary>
    internal static TouchHit Touch(Vector2 point)
    {
        var cameras = Game.Current.Drawing.RunningCameras;
        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.Target is not null)
                continue;
            var world = camera.ScreenToWorld(point);
            if (Find(new Vector2(world.X, world.Y), camera.LayerMask) is { } collider)
                return new TouchHit(collider.Owner, null, camera, world with { Z = collider.Owner.Position.Z }, 0);
        }
        return default;
    }
}
