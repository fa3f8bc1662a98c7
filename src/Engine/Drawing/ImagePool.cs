namespace Engine;

/// <summary>Images that a frame needs for a moment. Those that no frame has needed for a while are given up.</summary>
internal sealed class ImagePool
{
    private const int FramesKept = 10;

    private readonly List<(RenderImage Image, long LastFrame, bool IsTaken)> _images = [];

    public RenderImage Take(int width, int height)
    {
        int index = 0;
        while (index < _images.Count && (_images[index].IsTaken || _images[index].Image.Width != width || _images[index].Image.Height != height))
            index++;
        if (index == _images.Count)
            _images.Add((new RenderImage(width, height), 0, false));
        _images[index] = (_images[index].Image, Time.Frame, true);
        return _images[index].Image;
    }

    public void ReturnAll()
    {
        for (int i = _images.Count - 1; i >= 0; i--)
        {
            _images[i] = _images[i] with { IsTaken = false };
            if (_images[i].LastFrame >= Time.Frame - FramesKept)
                continue;
            _images[i].Image.Destroy();
            _images.RemoveAt(i);
        }
    }
}
