using SDL;
using StbImageSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>Reads an icon file whose pictures are PNG, and gives a window all of them; the system takes those that fit.</summary>
internal static unsafe class WindowIcon
{
    private const int HeadLength = 6;
    private const int EntryLength = 16;

    public static void Set(SDL_Window* window, byte[] file)
    {
        int count = BitConverter.ToUInt16(file, HeadLength - sizeof(ushort));
        SDL_Surface* icon = null;
        // The last one is the largest; the others stand beside it.
        for (int i = count - 1; i >= 0; i--)
        {
            int entry = HeadLength + i * EntryLength;
            var picture = Read(file.AsSpan(BitConverter.ToInt32(file, entry + 12), BitConverter.ToInt32(file, entry + 8)));
            if (icon == null)
            {
                icon = picture;
                continue;
            }
            SDL_AddSurfaceAlternateImage(icon, picture);
            SDL_DestroySurface(picture);
        }
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    private static SDL_Surface* Read(ReadOnlySpan<byte> png)
    {
        var image = ImageResult.FromMemory(png.ToArray(), ColorComponents.RedGreenBlueAlpha);
        var surface = SDL_CreateSurface(image.Width, image.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        for (int row = 0; row < image.Height; row++)
            image.Data.AsSpan(row * image.Width * 4, image.Width * 4).CopyTo(new Span<byte>((void*)(surface->pixels + row * surface->pitch), image.Width * 4));
        return surface;
    }
}
