using System.Runtime.InteropServices;

namespace Engine;

/// <summary>All that the game shows, frame by frame. Without a window it keeps the order only.</summary>
public sealed class Drawing
{
    private readonly Game _game;
    private readonly List<Camera> _cameras = [];
    private readonly List<Drawn> _onRequest = [];
    private Painter? _painter;

    internal Drawing(Game game)
    {
        _game = game;
        Order = new DrawOrder(game);
    }

    /// <summary>As they draw, one over the other.</summary>
    internal List<Camera> RunningCameras => _cameras;

    public DrawOrder Order { get; }

    internal List<Sunlight> Lights { get; } = [];

    /// <summary>Null while there is no window.</summary>
    internal GraphicsCard? Card { get; private set; }

    /// <summary>What the window shows: four premultiplied bytes a pixel, bottom row first.</summary>
    public byte[] ReadPixels(out Vector2 size)
    {
        var screen = Card?.Screen ?? throw new InvalidOperationException("There is no picture without a window.");
        PaintAll(screen);
        size = new Vector2(screen.Width, screen.Height);
        return screen.ReadPixels();
    }

    /// <summary>Stores what the window shows as a PNG file.</summary>
    public void SavePicture(string file)
    {
        var pixels = ReadPixels(out var size);
        File.WriteAllBytes(file, Png.Encode(pixels, (int)size.X, (int)size.Y));
    }

    /// <summary>Frees what the card's driver needs to compile shaders, until it meets the next new one.</summary>
    public void ReleaseCompiler() => Card?.ReleaseCompiler();

    internal void Frame()
    {
        if (_game.Window is not { } window || !Open(window))
            return;
        Order.Refresh();
        Card!.BeginFrame();
        foreach (var camera in _cameras)
        {
            if (!camera.DrawsOnScreen)
                Paint(camera);
        }
        // Reading the picture that is being drawn is undefined in a window, so such frames take the way over an image.
        var target = IsReadAgain() ? Card.Screen : Card.Window;
        PaintAll(target);
        Card.Show(target);
    }

    internal void Render(Camera camera)
    {
        if (Card is null || camera.DrawsOnScreen)
            return;
        Order.Sort();
        Paint(camera);
    }

    internal void Place(Camera camera)
    {
        _cameras.Remove(camera);
        int index = _cameras.FindIndex(other => other.Order > camera.Order);
        _cameras.Insert(index < 0 ? _cameras.Count : index, camera);
    }

    internal void Remove(Camera camera) => _cameras.Remove(camera);

    private void PaintAll(RenderImage target)
    {
        Card!.Aim(target);
        Card.Clear(Color.Black);
        var all = Order.All;
        int start = 0;
        foreach (var camera in _cameras)
        {
            if (!camera.DrawsOnScreen)
                continue;
            int end = start;
            while (end < all.Length && all[end].Camera == camera)
                end++;
            _painter!.Paint(all[start..end], camera.ToPicture, target, camera.Background, camera.Effect);
            start = end;
            if (DebugLines.Visible && camera == Camera.Main)
                _painter.Paint(DebugLines.Current, camera.ToPicture, 3 * camera.HalfHeight / target.Height);
        }
        _painter!.Paint(all[start..], PixelsToPicture(target), target, null);
    }

    private bool IsReadAgain()
    {
        foreach (var camera in _cameras)
        {
            if (camera.Effect is not null)
                return true;
        }
        foreach (ref readonly var drawn in Order.All)
        {
            if (drawn.Graphic.Material is { } material && Card!.NeedsOf(material) == ShaderNeeds.Behind)
                return true;
        }
        return false;
    }

    private void Paint(Camera camera)
    {
        _onRequest.Clear();
        Order.Collect(camera, _onRequest);
        _painter!.Paint(CollectionsMarshal.AsSpan(_onRequest), camera.ToPicture, camera.Target!, camera.Background ?? Color.Clear, camera.Effect);
    }

    private bool Open(Window window)
    {
        if (Card is null)
        {
            Card = new GraphicsCard(window.Gl);
            _painter = new Painter(Card, Order);
        }
        return window.Width > 0 && window.Height > 0;
    }

    private static Matrix4x4 PixelsToPicture(Texture target) =>
        Matrix4x4.CreateScale(2f / target.Width, 2f / target.Height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
}
