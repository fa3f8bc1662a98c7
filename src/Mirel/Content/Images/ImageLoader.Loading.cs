using Bundles;
using Kernova.Connection;
using Kernova.Utils.Files;

namespace Mirel.Content;

/// <summary>Pictures that take a while: from the disk, the server and packages.</summary>
public sealed partial class ImageLoader
{
    private const string IconsFolder = "icons";
    private const string Extension = ".png";

    /// <summary>Loads a picture ahead, so that it is on the disk when it is needed.</summary>
    /// <param name="loadToMemory">And in memory.</param>
    public void QueueImageToLoad(TokenLibObject? image, bool loadToMemory = false)
    {
        if (image is not null && image.GetPath().Length > 0)
            CheckAndQueueIfNotDownloaded(image, loadToMemory);
    }

    public void QueueImagesToLoad(IEnumerable<TokenLibObject> images)
    {
        foreach (var image in images)
            QueueImageToLoad(image);
    }

    /// <param name="item">Whose config names the icon.</param>
    public void QueueIconForItemToLoad(string item)
    {
        if (item.Length > 0)
            QueueImageToLoad(TokenLibObject.GetFromConfig(item));
    }

    /// <param name="path">Below the game's data, without extension.</param>
    public void LoadFromDiskAndCache(string path, Action<IDisposableSprite?> completeHandler)
    {
        if (_memoryCache.TryGetFromCache(path, out var sprite))
            completeHandler(sprite);
        else
            ReadIntoMemory(path, DataPath(path), (_, loaded) => completeHandler(loaded));
    }

    /// <param name="path">Below the game's data, without extension.</param>
    /// <param name="completeHandler">The picture is its own; nobody else knows it.</param>
    public void LoadFromDiskDirectrly(string path, Action<Sprite?>? completeHandler)
    {
        string file = DataPath(path);
        if (completeHandler is null)
        {
            Log.Error($"completeHandler is null! (try load '{path}')");
        }
        else if (!FileFacade.IsFileExists(file))
        {
            Log.Error("Image file not exist: " + file);
            completeHandler(null);
        }
        else
        {
            ReadTexture(file, (_, texture) => completeHandler(texture is null ? null : CreateSprite(texture)));
        }
    }

    /// <summary>An icon out of its own package.</summary>
    public void LoadFromBundle(ITokenImage image, Action<IDisposableSprite?> completeHandler)
    {
        var (name, path) = (image.GetName(), image.GetPath());
        GamePackages.Source.Load(path, BundleType.Icon, mayBeBuiltIn: true, package =>
        {
            var sprite = package?.Get<Sprite>(name);
            if (package is null)
                Report($"Bundle for icon with name = \"{name}\" not found! path = {path}");
            else if (sprite is null)
                Report($"Can't load from bundle asset with name ={name} All assets={string.Join(",", package.Files.Select(static file => file.Name))}");
            _memoryCache.AddSpriteToCache(path, sprite, EImageSource.AssetBundle, out var handle);
            completeHandler(handle);
        });
    }

    /// <param name="isLocalRepository">The developer's own copy of the server's files.</param>
    public static string GetFullDiskPath(string path, bool isLocalRepository) => Path.GetFullPath(Path.Combine(
        isLocalRepository ? Path.Combine(Storage.ContentFolder, "../../m3-assets/uploads/content") : Storage.DataFolder, IconsFolder, path + Extension));

    /// <summary>The whole texture, one pixel for each unit.</summary>
    public static Sprite CreateSprite(Texture texture)
    {
        (texture.Wrap, texture.Mipmaps) = (TextureWrap.Clamp, true);
        return new Sprite(texture) { Name = texture.Name };
    }

    private void GetSpriteAsync(ITokenImage image, Action<string, IDisposableSprite?> completeHandler)
    {
        string path = image.GetPath();
        if (_asyncRequestsCache.TryGetValue(path, out var waiting))
        {
            _asyncRequestsCache[path] = waiting + completeHandler;
            return;
        }
        _asyncRequestsCache.Add(path, completeHandler);
        if (!IsInIconsFolder(path))
            Deliver(path, $"'{path}' is no name for a picture", null);
        else if (FindOnDisk(path) is { } file)
            ReadIntoMemory(path, file, (error, sprite) => AfterDiskRead(image, file, error, sprite));
        else
            TryLoadFromWebServer(image, isRetry: false);
    }

    private void AfterDiskRead(ITokenImage image, string file, string error, IDisposableSprite? sprite)
    {
        string path = image.GetPath();
        if (sprite is not null)
        {
            Deliver(path, error, sprite);
            return;
        }
        // A damaged file would stay damaged; the developer's own copy is not ours to delete.
        if (file == GetFullDiskPath(path, isLocalRepository: false))
            FileFacade.DeleteSafe(file);
        TryLoadFromWebServer(image, isRetry: false);
    }

    private void TryLoadFromWebServer(ITokenImage image, bool isRetry)
    {
        string path = image.GetPath();
        var download = DownloadTextureCommand.Get(image.GetUrl(), image.IsNeedCacheToDisk() ? GetFullDiskPath(path, isLocalRepository: false) : "");
        download.Priority = PriorityRequest.Icons;
        download.CanBeAbsent = image.CanBeAbsent;
        download.AddDebugData("load image " + image);
        BeQuietOffline(download);
        download.ExecuteThen(_ =>
        {
            // One that has arrived shows also where the disk had no room for it.
            if (download.LoadedTexture.Alive() is { } texture)
            {
                texture.Name = image.GetVisualTokenName();
                _memoryCache.AddSpriteToCache(path, CreateSprite(texture), EImageSource.InternetWWW, out var sprite);
                Deliver(path, "", sprite);
            }
            else if (isRetry || image.CanBeAbsent)
            {
                Deliver(path, download.ErrorMessage.IsFilled() ? download.ErrorMessage : $"{download.ErrorCode}", null);
            }
            else
            {
                TryLoadFromWebServer(image, isRetry: true);
            }
        });
    }

    /// <summary>Each who waits gets a handle of his own.</summary>
    private void Deliver(string path, string error, IDisposableSprite? sprite)
    {
        if (!_asyncRequestsCache.Remove(path, out var waiting))
        {
            Report($"Unregistered Sprite request! {path}");
            sprite?.Dispose();
            return;
        }
        foreach (var handler in Delegate.EnumerateInvocationList(waiting))
        {
            IDisposableSprite? own = null;
            if (sprite is not null)
                _memoryCache.TryGetFromCache(path, out own);
            EngineLog.Guard(() => handler(error, own));
        }
        sprite?.Dispose();
    }

    private void CheckAndQueueIfNotDownloaded(TokenLibObject image, bool loadToMemory)
    {
        string path = image.GetPath(), url = image.GetUrl();
        if (!IsInIconsFolder(path))
        {
            Log.Error($"'{path}' is no name for a picture");
            return;
        }
        if (DownloadTextureCommand.IsLoading(url) || _memoryCache.Exists(path))
            return;
        if (TryGetAtHand(image, out var sprite))
        {
            sprite.Dispose();
            return;
        }
        string file = GetFullDiskPath(path, isLocalRepository: false);
        if (FileFacade.IsFileExists(file))
        {
            LoadToMemory();
            return;
        }
        var download = DownloadTextureCommand.Get(url, file);
        BeQuietOffline(download);
        download.AddCompleteHandler(_ =>
        {
            if (download.Success)
                LoadToMemory();
        });
        download.Execute();

        void LoadToMemory()
        {
            if (loadToMemory)
                ReadIntoMemory(path, file, static (_, loaded) => loaded?.Dispose());
        }
    }

    private void ReadIntoMemory(string path, string file, Action<string, IDisposableSprite?> whenRead) => ReadTexture(file, (error, texture) =>
    {
        IDisposableSprite? sprite = null;
        if (texture is not null)
            _memoryCache.AddSpriteToCache(path, CreateSprite(texture), EImageSource.LocalFilesWWW, out sprite);
        whenRead(error, sprite);
    });

    /// <summary>Reads and unpacks on another thread. The answer comes in a later frame.</summary>
    private static void ReadTexture(string file, Action<string, Texture?> whenRead) => Task.Run(() =>
    {
        var texture = ReadTexture(file, out string error);
        MainThread.Post(() =>
        {
            if (texture is null)
                Log.Error(error);
            whenRead(error, texture.Alive());
        });
    });

    private static Texture? ReadTexture(string file, out string error)
    {
        error = "404 - File does not exist";
        if (!FileFacade.IsFileExists(file))
            return null;
        if (FileFacade.LoadBytesFile(file, out var bytes, out string? reason))
        {
            try
            {
                var texture = Texture.FromFile(bytes);
                (texture.Name, error) = (Path.GetFileNameWithoutExtension(file), "");
                return texture;
            }
            catch (InvalidDataException e)
            {
                reason = e.Message;
            }
        }
        error = $"Error loading file '{file}': {reason}";
        return null;
    }

    private static string? FindOnDisk(string path)
    {
        string file = GetFullDiskPath(path, isLocalRepository: false);
        if (FileFacade.IsFileExists(file))
            return file;
        string own = GetFullDiskPath(path, isLocalRepository: true);
        return AssetsDebugger.UseLocalAssets && FileFacade.IsFileExists(own) ? own : null;
    }

    /// <summary>Names come from servers too, and must not lead to other files.</summary>
    private static bool IsInIconsFolder(string path) => !path.Contains('\0')
        && GetFullDiskPath(path, isLocalRepository: false)
            .StartsWith(Path.Combine(Storage.DataFolder, IconsFolder) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Nobody is asked to go online for a picture.</summary>
    private static void BeQuietOffline(DownloadTextureCommand download) => download.ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;

    private static string DataPath(string path) => Path.Combine(Storage.DataFolder, path + Extension);

    private static void Report(string message) => BugTrack.NotifyError(BugData.Get(typeof(ImageLoader)).Add(message));
}
