using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Tutorial;

/// <summary>How large the zone around a target is.</summary>
/// <param name="size">A fixed one, in units of the reference screen; zero for none.</param>
/// <param name="sizeScale">Multiplies every size; zero for none.</param>
/// <param name="tileSize">So many cells of a place.</param>
public sealed class RectSizeProvider(Vector2 size, Vector2 sizeScale, Vector2IntSys? tileSize)
{
    private readonly Vector2 _size = size;
    private readonly Vector2 _sizeScale = sizeScale;
    private readonly Vector2IntSys? _tileSize = tileSize;

    /// <param name="found">Of the object itself, in the world.</param>
    public Vector2 GetWorldSize(Vector2 found, Camera camera)
    {
        if (_size != Vector2.Zero)
            return Scale(_size) / InterfaceCamera.Reference * camera.View.Size;
        return Scale(_tileSize is null ? found : new Vector2(Iso.CellX * _tileSize.X, Iso.CellY * _tileSize.Y));
    }

    /// <param name="found">Of the element itself, as a share of the screen.</param>
    public Vector2 GetViewportSize(Vector2 found) => _size != Vector2.Zero ? Scale(_size) / InterfaceCamera.Reference : Scale(found);

    private Vector2 Scale(Vector2 value) => _sizeScale == Vector2.Zero ? value : value * _sizeScale;
}
