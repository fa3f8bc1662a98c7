namespace Engine;

public enum TextureWrap
{
    Clamp,
    Repeat,
    Mirror,
}

/// <summary>
/// Pictures in the graphics card's memory: an array of equally large layers. Its pixels are four bytes, premultiplied, bottom row first.
/// They are asked for when the texture is first drawn, so that a game without a window never decodes any.
/// </summary>
public class Texture : IMortal
{
    /// <summary>One white pixel for plain colours.</summary>
    public static readonly Texture White = new(1, 1, [255, 255, 255, 255]);

    private Func<int, byte[]?>? _load;

    /// <param name="load">Gives the pixels of a layer; called once for each layer, on the main thread.</param>
    public Texture(int width, int height, int layers, Func<int, byte[]?>? load)
    {
        if (width <= 0 || height <= 0 || layers <= 0)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture cannot have {width} × {height} pixels in {layers} layers.");
        (Width, Height, Layers, _load) = (width, height, layers, load);
    }

    public Texture(int width, int height, byte[] pixels)
        : this(width, height, 1, _ => pixels)
    {
        if (pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} × {height} pixels need {width * height * 4} bytes, not {pixels.Length}.", nameof(pixels));
    }

    public string Name { get; init; } = "";

    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    public int Layers { get; }

    public TextureWrap Wrap { get; init; }

    /// <summary>Hard pixel edges in place of smooth ones.</summary>
    public bool Pixelated { get; init; }

    /// <summary>Smaller copies, so that pictures drawn at less than half their size stay calm.</summary>
    public bool Mipmaps { get; init; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The card that holds it; another window brings another card.</summary>
    internal GraphicsCard? Card { get; set; }

    /// <summary>The card's name for it, 0 until it is first drawn.</summary>
    internal uint Handle { get; set; }

    /// <summary>The card reads the pixels again when this no longer fits what it has.</summary>
    internal int Version { get; private set; } = 1;

    internal int UploadedVersion { get; set; }

    internal byte[]? LoadLayer(int layer) => _load?.Invoke(layer);

    /// <summary>Other pixels for a texture of one layer.</summary>
    public void SetPixels(byte[] pixels)
    {
        _load = _ => pixels;
        Version++;
    }

    /// <summary>Frees the card's memory. What still shows the texture shows nothing.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        _load = null;
        Card?.Free(this);
    }
}
