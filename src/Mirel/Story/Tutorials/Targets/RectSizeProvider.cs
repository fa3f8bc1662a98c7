using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Tutorial;

/// <summary>How large the zone around a target is.</summary>
/// <param name="size">A fixed one, in units of the reference screen; zero for none.</param>
/// <param name="sizeScale">Multiplies every size; zero for none.</param>
/// <param name="tileSize">So many cells of a place.</param>
public sealed class RectSizeProvider(Vector2 size, Vector2 sizeScale, Vector2IntSys? tileSize)
{
    /// <param name="found">Of the object itself, in the world.</param>
    public Vector2 GetWorldSize(Vector2 found, Camera camera)
    {
        if (size != Vector2.Zero)
            return Scale(size) / InterfaceCamera.Reference * camera.View.Size;
        return Scale(tileSize is null ? found : new Vector2(Iso.CellX * tileSize.X, Iso.CellY * tileSize.Y));
    }

    /// <param name="found">Of the element itself, as a share of the screen.</param>
    public Vector2 GetViewportSize(Vector2 found) => size != Vector2.Zero ? Scale(size) / InterfaceCamera.Reference : Scale(found);

    private Vector2 Scale(Vector2 value) => sizeScale == Vector2.Zero ? value : value * sizeScale;
}
