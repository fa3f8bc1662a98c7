using StbImageSharp;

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
    private Task<byte[]?>[]? _ahead;

    /// <param name="load">Gives the pixels of a layer; called once for each layer, on any thread.</param>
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

    /// <summary>A picture file as it is: PNG or JPEG.</summary>
    /// <exception cref="InvalidDataException">The bytes are no picture.</exception>
    public static Texture FromFile(byte[] bytes, TextureWrap wrap = TextureWrap.Clamp)
    {
        ImageResult picture;
        try
        {
            picture = ImageResult.FromMemory(bytes, ColorComponents.RedGreenBlueAlpha);
        }
        catch (Exception e) when (e is InvalidOperationException or IndexOutOfRangeException or ArgumentException)
        {
            throw new InvalidDataException($"This is no picture: {e.Message}", e);
        }
        TurnOver(picture.Data, picture.Width);
        Premultiply(picture.Data);
        return new Texture(picture.Width, picture.Height, picture.Data) { Wrap = wrap };
    }

    public string Name { get; set; } = "";

    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    public int Layers { get; }

    public TextureWrap Wrap { get; set; }

    /// <summary>Hard pixel edges in place of smooth ones.</summary>
    public bool Pixelated { get; init; }

    /// <summary>Smaller copies, so that pictures drawn at less than half their size stay calm. Set before the first drawing.</summary>
    public bool Mipmaps { get; set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The card that holds it; another window brings another card.</summary>
    internal GraphicsCard? Card { get; set; }

    /// <summary>The card's name for it, 0 until it is first drawn.</summary>
    internal uint Handle { get; set; }

    internal TextureWrap? WrapInCard { get; set; }

    /// <summary>The card reads the pixels again when this no longer fits what it has.</summary>
    internal int Version { get; private set; } = 1;

    internal int UploadedVersion { get; set; }

    /// <summary>Begins to read the pixels on other threads, so that the first drawing finds them ready.</summary>
    internal void LoadAhead()
    {
        if (_load is { } load && Handle == 0)
            _ahead ??= [.. Enumerable.Range(0, Layers).Select(layer => Task.Run(() => load(layer)))];
    }

    /// <summary>For the card, when it takes them over.</summary>
    internal byte[]?[] LoadLayers()
    {
        if (_ahead is { } ahead)
        {
            _ahead = null;
            return Task.WhenAll(ahead).GetAwaiter().GetResult();
        }
        var layers = new byte[]?[Layers];
        if (layers.Length == 1)
            layers[0] = _load?.Invoke(0);
        else
            Parallel.For(0, layers.Length, layer => layers[layer] = _load?.Invoke(layer));
        return layers;
    }

    /// <summary>From top row first to bottom row first.</summary>
    private static void TurnOver(Span<byte> pixels, int width)
    {
        int row = width * 4;
        Span<byte> kept = new byte[row];
        for (int low = 0, high = pixels.Length - row; low < high; low += row, high -= row)
        {
            pixels.Slice(low, row).CopyTo(kept);
            pixels.Slice(high, row).CopyTo(pixels[low..]);
            kept.CopyTo(pixels[high..]);
        }
    }

    private static void Premultiply(Span<byte> pixels)
    {
        for (int i = 0; i < pixels.Length; i += 4)
        {
            int alpha = pixels[i + 3];
            for (int part = 0; alpha < 255 && part < 3; part++)
                pixels[i + part] = (byte)((pixels[i + part] * alpha + 127) / 255);
        }
    }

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
