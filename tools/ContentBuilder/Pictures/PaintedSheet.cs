using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>A sheet that an earlier build has made: what hasn't changed is cut out of it, which takes a hundredth of the time that painting does.</summary>
public sealed class PaintedSheet
{
    private readonly AtlasIndex _index;
    private readonly Lazy<SKBitmap>[] _pages;

    public PaintedSheet(string file)
    {
        using (var stream = File.OpenRead(file))
            _index = AtlasIndex.Read(stream);
        // The files are written anew while pictures are still being cut out.
        _pages = [.. _index.Pages.Select(page => File.ReadAllBytes(Path.Combine(Path.GetDirectoryName(file)!, page))).Select(static page => new Lazy<SKBitmap>(() => PngFile.Read(page)))];
    }

    /// <summary>As if the picture lay there upright.</summary>
    public AtlasFrame FrameOf(string name) =>
        _index.Frames[name] is { Turned: true } frame ? frame with { Width = frame.Height, Height = frame.Width, Turned = false } : _index.Frames[name];

    public SKBitmap Cut(string name)
    {
        var frame = _index.Frames[name];
        var part = new SKBitmap();
        _pages[frame.Page].Value.ExtractSubset(part, SKRectI.Create(frame.X, _index.PageHeight - frame.Y - frame.Height, frame.Width, frame.Height));
        return frame.Turned ? TurnBack(part) : part;
    }

    /// <summary>Whether a page of this plan is the same as the one that lies there. A picture that was painted again never is.</summary>
    public bool HasPage(int page, AtlasIndex plan) =>
        (plan.PageWidth, plan.PageHeight) == (_index.PageWidth, _index.PageHeight) && FramesOn(page, plan).SetEquals(FramesOn(page, _index));

    private static HashSet<KeyValuePair<string, AtlasFrame>> FramesOn(int page, AtlasIndex sheet) => [.. sheet.Frames.Where(frame => frame.Value.Page == page)];

    private static SKBitmap TurnBack(SKBitmap turned)
    {
        using var part = turned;
        var upright = new SKBitmap(part.Info.WithSize(part.Height, part.Width));
        using var canvas = new SKCanvas(upright);
        canvas.Clear();
        canvas.SetMatrix(new SKMatrix(0, 1, 0, -1, 0, part.Width, 0, 0, 1));
        canvas.DrawBitmap(part, 0, 0, SKSamplingOptions.Default);
        return upright;
    }
}
