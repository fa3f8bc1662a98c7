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

    private Action<int, Span<byte>>? _paint;
    private Queue<Task<TexturePixels?>>? _reading;

    /// <param name="paint">Fills the transparent pixels of a layer. Called on any thread, each time that a card takes the texture.</param>
    public Texture(int width, int height, int layers, Action<int, Span<byte>>? paint)
    {
        if (width <= 0 || height <= 0 || layers <= 0)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture cannot have {width} × {height} pixels in {layers} layers.");
        (Width, Height, Layers, _paint) = (width, height, layers, paint);
    }

    public Texture(int width, int height, byte[] pixels)
        : this(width, height, 1, (_, target) => pixels.CopyTo(target))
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
        catch (Exception e)
        {
            // The decoder has no exception of its own for damaged files.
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

    /// <summary>The card has the pixels of all layers.</summary>
    internal bool IsUploaded { get; set; }

    /// <summary>Layers that the card has taken over since it began to read the pixels.</summary>
    internal int TakenLayers { get; private set; }

    internal bool IsBeingRead => _reading is not null;

    internal bool IsNextLayerRead => _reading is { Count: > 0 } && _reading.Peek().IsCompleted;

    /// <summary>Begins to read all layers on other threads.</summary>
    internal void Read()
    {
        if (_paint is not null)
            _reading ??= new(Enumerable.Range(0, Layers).Select(layer => Task.Run(() => Load(layer))));
    }

    /// <summary>For the card; waits where the layer has not been read yet.</summary>
    internal TexturePixels? TakeNextLayer()
    {
        if (Layers > 1)
            Read();
        TakenLayers++;
        return _reading is { Count: > 0 } ? _reading.Dequeue().GetAwaiter().GetResult() : Load(0);
    }

    /// <summary>The card has all layers, or another one wants them.</summary>
    internal void EndReading()
    {
        foreach (var left in _reading ?? [])
            left.ContinueWith(static done => done.Result?.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        (_reading, TakenLayers) = (null, 0);
    }

    private TexturePixels? Load(int layer)
    {
        if (_paint is not { } paint)
            return null;
        var full = new PixelBlock(Width, Height);
        paint(layer, full.Pixels);
        if (!Mipmaps)
            return new TexturePixels(full, null);
        var smaller = new PixelBlock(Width / 2, Height / 2);
        Halve(full.Pixels, smaller.Pixels, Width, Height);
        return new TexturePixels(full, smaller);
    }

    /// <summary>Each pixel is the mean of four.</summary>
    private static void Halve(ReadOnlySpan<byte> pixels, Span<byte> smaller, int width, int height)
    {
        int row = width * 4, target = 0;
        for (int y = 0; y < height / 2; y++)
        {
            for (int x = 0; x < width / 2 * 4; x++)
            {
                int source = y * 2 * row + x / 4 * 8 + x % 4;
                smaller[target++] = (byte)((pixels[source] + pixels[source + 4] + pixels[source + row] + pixels[source + row + 4] + 2) / 4);
            }
        }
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

    /// <summary>Frees the card's memory until the texture is drawn again.</summary>
    internal void LeaveCard()
    {
        EndReading();
        Card?.Free(this);
    }

    /// <summary>Frees the card's memory. What still shows the texture shows nothing.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        _paint = null;
        LeaveCard();
    }
}

/// <param name="Smaller">The same at half the size, for textures that have such copies.</param>
internal sealed record TexturePixels(PixelBlock Full, PixelBlock? Smaller) : IDisposable
{
    public void Dispose()
    {
        Full.Dispose();
        Smaller?.Dispose();
    }
}
