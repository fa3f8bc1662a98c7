using System.Numerics;

namespace Kernova.Extensions;

public static class ImageExtension
{
    /// <summary>Gives an image the size of its picture and shrinks it as a whole where it doesn't fit a box. It never grows.</summary>
    public static void SetPreferedSize(this Image? img, Vector2 size)
    {
        if (!img.IsAlive())
        {
            BugTrack.NotifyError(BugData.Get(typeof(ImageExtension)).Add("img is null!"));
            return;
        }
        if (img.Sprite is not { } sprite || img.Owner.Area is not { } area)
            return;
        area.SizeDelta = sprite.Size;
        float scale = Math.Min(1, Math.Min(size.X / sprite.Size.X, size.Y / sprite.Size.Y));
        img.Owner.LocalScale = new Vector3(scale, scale, 1);
    }
}
