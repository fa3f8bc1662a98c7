using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>What the system shows at the mouse.</summary>
public static unsafe class MouseCursor
{
    private const int FarAway = 1_000_000;

    private static readonly Dictionary<Sprite, nint> Made = [];

    /// <summary>Nothing happens without a window.</summary>
    /// <param name="picture">Null for the system's own arrow.</param>
    /// <param name="hotspot">The point that points, from the picture's upper left corner in its units.</param>
    public static void Show(Sprite? picture, Vector2 hotspot)
    {
        if (Game.Current.Window is null)
            return;
        SDL_SetCursor(picture is null ? SDL_GetDefaultCursor() : Find(picture, hotspot));
    }

    /// <summary>Cursors belong to the window system, which ends with the game.</summary>
    internal static void Reset() => Made.Clear();

    private static SDL_Cursor* Find(Sprite picture, Vector2 hotspot)
    {
        if (!Made.TryGetValue(picture, out nint cursor))
            Made.Add(picture, cursor = (nint)Make(picture, hotspot));
        return (SDL_Cursor*)cursor;
    }

    private static SDL_Cursor* Make(Sprite picture, Vector2 hotspot)
    {
        var size = picture.Size / picture.PixelsPerUnit;
        var (width, height) = ((int)size.X, (int)size.Y);
        byte[] pixels = Paint(picture, width, height);
        var surface = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        // The system counts rows from the top, and wants colours that are not premultiplied.
        for (int y = 0; y < height; y++)
            Png.Straighten(pixels.AsSpan((height - 1 - y) * width * 4, width * 4), new Span<byte>((byte*)surface->pixels + y * surface->pitch, width * 4));
        var cursor = SDL_CreateColorCursor(surface, (int)hotspot.X, (int)hotspot.Y);
        SDL_DestroySurface(surface);
        return cursor;
    }

    private static byte[] Paint(Sprite picture, int width, int height)
    {
        var stage = new SceneObject("Cursor") { LocalPosition = new Vector3(FarAway, FarAway, 0) };
        var image = new RenderImage(width, height);
        stage.Add<SpriteRenderer>().Sprite = picture;
        var camera = stage.Add<Camera>();
        (camera.Enabled, camera.Target, camera.HalfHeight, camera.Background) = (false, image, height / 2f, Color.Clear);
        camera.Render();
        byte[] pixels = image.ReadPixels();
        stage.Destroy();
        return pixels;
    }
}
