namespace Kernova.Social;

/// <summary>Fetches the faces of friends. Each is fetched once and kept.</summary>
public sealed class PictureLoader : IPictureLoader
{
    private readonly Dictionary<string, Sprite> _cache = [];
    private readonly Dictionary<string, Action<Sprite>?> _waiting = [];

    public void LoadAsync(string url, Action<Sprite>? callback)
    {
        if (_cache.TryGetValue(url, out var known))
        {
            callback?.Invoke(known);
            return;
        }
        bool isLoading = _waiting.TryGetValue(url, out var others);
        _waiting[url] = others + callback;
        if (isLoading)
            return;
        var download = DownloadTextureCommand.Get(url);
        download.CanBeAbsent = true;
        download.AddCompleteHandler(_ => OnLoaded(url, download.Success ? download.LoadedTexture : null));
        download.Execute();
    }

    /// <summary>Nobody hears of a picture that did not come. Whoever asks again gets another try.</summary>
    private void OnLoaded(string url, Texture? picture)
    {
        _waiting.Remove(url, out var waiting);
        if (picture is null)
            return;
        var sprite = new Sprite(picture);
        _cache.TryAdd(url, sprite);
        waiting?.Invoke(sprite);
    }
}
