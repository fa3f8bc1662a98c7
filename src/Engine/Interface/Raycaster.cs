namespace Engine;

/// <summary>
/// Finds what a touch hits on the canvases of its object and below. Canvases need none for the plain way; classes derive
/// from it to change the answer.
/// </summary>
public class Raycaster : Component
{
    /// <summary>Appends what lies under a touch, nearest first.</summary>
    protected internal virtual void Raycast(TouchEvent touch, List<TouchHit> hits) => Collect(touch.Position, this, hits);

    /// <summary>
    /// A hit on an object that the touch itself missed, for raycasters that forgive a little. It counts by the object's place
    /// in the drawing order.
    /// </summary>
    protected static TouchHit HitOn(SceneObject target, Vector2 point)
    {
        var canvas = Canvas.Around(target);
        var camera = canvas?.TouchCamera;
        var all = Game.Current.Drawing.Order.All;
        int place = all.Length - 1;
        while (place > 0 && all[place].Graphic.Owner != target)
            place--;
        return new TouchHit(target, canvas, camera, target.LocalToWorld(new Vector3(ToLocal(target, point, camera) ?? default, 0)), place);
    }

    /// <summary>A point of the screen on the plane of an object, in the object's own space; null where it is seen from the side.</summary>
    /// <param name="camera">Null for what lies over all cameras.</param>
    public static Vector2? ToLocal(SceneObject target, Vector2 point, Camera? camera)
    {
        var world = camera?.ScreenToWorld(point) ?? new Vector3(point, 0);
        ref readonly var m = ref target.ToWorld;
        float size = m.M11 * m.M22 - m.M12 * m.M21;
        if (size == 0)
            return null;
        float x = world.X - m.M41, y = world.Y - m.M42;
        return new Vector2((x * m.M22 - y * m.M21) / size, (y * m.M11 - x * m.M12) / size);
    }

    /// <summary>All graphics that catch a touch here, of the canvases that ask this raycaster.</summary>
    internal static void Collect(Vector2 point, Raycaster? raycaster, List<TouchHit> hits)
    {
        var all = Game.Current.Drawing.Order.All;
        for (int i = all.Length - 1; i >= 0; i--)
        {
            ref readonly var drawn = ref all[i];
            if (drawn.Unit.Alive() is not { } unit || !drawn.Graphic.CatchesTouches || drawn.Graphic.Owner.Area is not { } area)
                continue;
            var canvas = unit as Canvas ?? Canvas.Around(unit.Owner);
            if (canvas is null || canvas.Raycaster != raycaster)
                continue;
            var camera = canvas.TouchCamera;
            if (ToLocal(area.Owner, point, camera) is { } local && area.Rect.Contains(local) && IsOpen(area.Owner, point, camera))
                hits.Add(new TouchHit(area.Owner, canvas, camera, area.Owner.LocalToWorld(new Vector3(local, 0)), i));
        }
    }

    /// <summary>No mask, group or other filter upwards keeps the touch away.</summary>
    public static bool IsOpen(SceneObject target, Vector2 point, Camera? camera)
    {
        bool hearsGroups = true;
        for (var o = target; o is not null; o = o.Parent)
        {
            var components = o.Components;
            for (int i = 0; i < components.Count; i++)
            {
                if (!components[i].Enabled)
                    continue;
                if (components[i] is ITouchFilter filter && !filter.LetsTouch(point, camera))
                    return false;
                if (!hearsGroups || components[i] is not CanvasGroup group)
                    continue;
                if (!group.CatchesTouches)
                    return false;
                hearsGroups = !group.IgnoreParents;
            }
        }
        return true;
    }
}
