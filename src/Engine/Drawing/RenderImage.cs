namespace Engine;

/// <summary>An image that cameras draw into and graphics can show.</summary>
public sealed class RenderImage : Texture
{
    public RenderImage(int width, int height)
        : base(width, height, 1, null) { }

    /// <summary>To show it.</summary>
    public Sprite Sprite => field ??= new Sprite(this);

    internal uint Framebuffer { get; set; }

    internal uint DepthBuffer { get; set; }

    /// <summary>Four premultiplied bytes a pixel, bottom row first.</summary>
    public byte[] ReadPixels() => ReadPixels(0, 0, Width, Height);

    public byte[] ReadPixels(int x, int y, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        Card?.Read(this, x, y, width, height, pixels);
        return pixels;
    }
}
