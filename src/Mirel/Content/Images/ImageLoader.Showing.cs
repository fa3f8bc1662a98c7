namespace Mirel.Content;

/// <summary>
/// Puts pictures on the screen. An image that waits for its picture is invisible and shows a turning sign after a second.
/// Only the picture that was asked for last ever shows, whatever arrives when.
/// </summary>
public sealed partial class ImageLoader
{
    /// <summary>The misspelt name is looked for elsewhere.</summary>
    private const string PRELOADER_NAME = "prelopader";
    private const float TIME_TO_APPEAR_PRELOADER = 1;
    private const float PreloaderStep = 30;
    private const int PreloaderSpeed = 4;

    /// <summary>Of an image that is made for an icon.</summary>
    private static readonly Vector2 UsualIconSize = new(100);

    /// <param name="completeHandler">Gets an error text, empty for success, and the image.</param>
    /// <param name="overrideRotation">The image stands upright from now on.</param>
    public void SetSpriteToImage(Image? image, ITokenImage token, Action<string, Image?>? completeHandler = null, bool overrideRotation = false)
    {
        if (!image.IsAlive())
        {
            Fail("Image is null!", token, completeHandler);
            return;
        }
        int promise = SpriteReference.Of(image.Owner).Promise();
        if (overrideRotation)
            image.Owner.LocalAngle = 0;
        if (TryGetAtHand(token, out var sprite))
            SetToImage(image, sprite, completeHandler);
        else
            WaitForSprite(image, promise, token, completeHandler);
    }

    /// <summary>Without a picture the image's object is hidden.</summary>
    public void SetSpriteToImageIfPresent(Image image, ITokenImage? token, Action<string, Image?>? completeHandler = null)
    {
        image.Owner.Active = token is not null;
        if (token is not null)
            SetSpriteToImage(image, token, completeHandler, overrideRotation: true);
    }

    /// <summary>Shows the picture on the object itself, which takes its name.</summary>
    public Image AddImageIconToGameObject(SceneObject target, ITokenImage token, Action<string, Image?>? completeHandler = null)
    {
        target.LocalScale = Vector3.One;
        var image = target.Get<Image>() ?? AddImage(target);
        image.KeepsAspect = true;
        target.Name = token.GetName();
        SetSpriteToImage(image, token, completeHandler, overrideRotation: true);
        return image;
    }

    /// <param name="icon">"folder/name" or just a name.</param>
    public Image? AddImageIconToGameObject(SceneObject target, string? icon, Action<string, Image?>? completeHandler = null)
    {
        if (string.IsNullOrEmpty(icon))
        {
            completeHandler?.Invoke("icon IsNullOrEmpty", null);
            return null;
        }
        var token = icon.Split(TokenLibObject.DELIMITER) is [var folder, var name] ? new TokenLibObject(name, folder) : new TokenLibObject(icon, "");
        return AddImageIconToGameObject(target, token, completeHandler);
    }

    /// <summary>An icon among the interface, in place of all that was under its parent.</summary>
    public Image CreateChildImageIcon(ImageSettingsVO settings, Action<string, Image?>? completeHandler = null) =>
        AddImageIconToGameObject(CreateIcon(settings), settings.LibObject, completeHandler);

    /// <summary>An icon in the world, in place of all that was under its parent.</summary>
    /// <param name="defaultImage">Shown when the picture cannot be had.</param>
    public SpriteRenderer CreateIconObject(ImageSettingsVO settings, ITokenImage? defaultImage = null)
    {
        var renderer = CreateIcon(settings).Add<SpriteRenderer>();
        GetSprite(settings.LibObject, (_, sprite) =>
        {
            if (sprite is null && defaultImage is not null)
                GetSprite(defaultImage, (_, other) => SetSprite(renderer, other, settings));
            else
                SetSprite(renderer, sprite, settings);
        });
        return renderer;
    }

    public void SetSpriteToSpriteRenderer(SpriteRenderer? spriteRenderer, ITokenImage token, Action<string, SpriteRenderer?>? completeHandler = null)
    {
        if (!spriteRenderer.IsAlive())
            return;
        var reference = SpriteReference.Of(spriteRenderer.Owner);
        int promise = reference.Promise();
        GetSprite(token, (error, sprite) =>
        {
            if (error.Length > 0)
            {
                completeHandler?.Invoke("Downloaded sprite is null", spriteRenderer);
                return;
            }
            if (sprite is null)
            {
                Report("Sprite is null! " + token.GetName());
                return;
            }
            if (!spriteRenderer.IsAlive())
            {
                sprite.Dispose();
                return;
            }
            if (reference.IsAwaited(promise))
                sprite.SetTo(spriteRenderer);
            else
                sprite.Dispose();
            completeHandler?.Invoke("", spriteRenderer);
        });
    }

    /// <summary>For those who show the picture in their own way.</summary>
    /// <param name="completeHandler">Owns the handle.</param>
    public void LoadSpriteAt(SceneObject? target, ITokenImage token, Action<string, IDisposableSprite?>? completeHandler)
    {
        if (!target.IsAlive())
        {
            Fail("Image is null!", token, completeHandler);
            return;
        }
        GetSprite(token, (error, sprite) =>
        {
            if (!target.IsAlive() || (sprite is not null && completeHandler is null))
            {
                sprite?.Dispose();
                return;
            }
            if (sprite is null)
                RemovePreloader(target);
            if (completeHandler is not null)
                completeHandler(error, sprite);
            else
                Report($"Error: {error} token: {token.GetName()}");
        });
    }

    /// <summary>Takes the picture out of its own package.</summary>
    public void SetSpriteToImageFromBundle(Image? image, ITokenImage token, Action<string, Image?>? completeHandler = null)
    {
        if (!image.IsAlive())
        {
            completeHandler?.Invoke("Image is null", null);
            return;
        }
        var reference = SpriteReference.Of(image.Owner);
        int promise = reference.Promise();
        if (_memoryCache.TryGetFromCache(token.GetPath(), out var known))
        {
            SetToImage(image, known, completeHandler);
            return;
        }
        HideUntilLoaded(image);
        LoadFromBundle(token, sprite =>
        {
            if (!image.IsAlive() || reference.IsAwaited(promise))
            {
                SetToImage(image, sprite, completeHandler);
                return;
            }
            sprite?.Dispose();
            completeHandler?.Invoke("", image);
        });
    }

    /// <summary>Lies over the picture that the image has; without one it becomes that.</summary>
    public static void SetSprite(Image image, Sprite? sprite)
    {
        if (image.Sprite is null)
            image.Sprite = sprite;
        else
            image.OverrideSprite = sprite;
    }

    /// <summary>A turning sign that shows after a while of real time.</summary>
    public static void CreatePreloader(SceneObject parent, int layer, float delay)
    {
        RemovePreloader(parent);
        var preloader = new SceneObject(PRELOADER_NAME, parent) { Active = false, Layer = layer };
        var image = preloader.Add<Image>();
        (image.Sprite, image.KeepsAspect, image.CatchesTouches) = (Assets.Get<Sprite>(LOADING_ICON), true, false);
        preloader.Area!.Anchors = Anchors.Stretch;
        preloader.LocalPosition = new Vector3(0, 0, -0.1f);
        preloader.LocalScale = new Vector3(0.8f, 0.8f, 1);
        preloader.Add<RotateImageComponent>().Init(PreloaderStep, PreloaderSpeed);
        Tween.Delay(delay, preloader).InRealTime().Then(() => preloader.Active = true);
    }

    public static void RemovePreloader(SceneObject parent)
    {
        for (int i = parent.Children.Count - 1; i >= 0; i--)
        {
            if (parent.Children[i].Name == PRELOADER_NAME)
                parent.Children[i].Destroy();
        }
    }

    private void WaitForSprite(Image image, int promise, ITokenImage token, Action<string, Image?>? completeHandler)
    {
        HideUntilLoaded(image);
        var reference = SpriteReference.Of(image.Owner);
        GetSpriteAsync(token, (error, sprite) =>
        {
            if (!image.IsAlive())
            {
                sprite?.Dispose();
                return;
            }
            if (!reference.IsAwaited(promise))
            {
                sprite?.Dispose();
                completeHandler?.Invoke(error, image);
                return;
            }
            if (sprite is not null)
            {
                SetToImage(image, sprite, completeHandler);
                return;
            }
            Log.Error("Error loading image " + token.GetPath());
            RemovePreloader(image.Owner);
            if (completeHandler is not null)
                completeHandler(error, image);
            else
                Report($"Error: {error} token: {token.GetName()}");
        });
    }

    private static void HideUntilLoaded(Image image)
    {
        image.Color = Color.Clear;
        CreatePreloader(image.Owner, image.Owner.Layer, TIME_TO_APPEAR_PRELOADER);
    }

    private static void SetToImage(Image? image, IDisposableSprite? sprite, Action<string, Image?>? completeHandler)
    {
        if (!image.IsAlive())
        {
            sprite?.Dispose();
            completeHandler?.Invoke("Image is null", null);
            return;
        }
        image.Color = Color.White;
        RemovePreloader(image.Owner);
        SetDisposableSprite(image, sprite);
        completeHandler?.Invoke(sprite is null ? "Sprite is null" : "", image);
    }

    private static void SetDisposableSprite(Image image, IDisposableSprite? sprite)
    {
        if (sprite is null)
        {
            SetSprite(image, Assets.Get<Sprite>(ERROR_ICON));
            return;
        }
        sprite.SetTo(image);
        image.OverrideSprite = null;
    }

    private static void SetSprite(SpriteRenderer renderer, IDisposableSprite? sprite, ImageSettingsVO settings)
    {
        if (!renderer.IsAlive())
        {
            sprite?.Dispose();
            return;
        }
        if (sprite is null)
        {
            renderer.Sprite = Assets.Get<Sprite>(settings.UseTimer ? TIMER_ICON : ERROR_ICON);
            return;
        }
        sprite.SetTo(renderer);
        float longer = Math.Max(sprite.Size.X, sprite.Size.Y);
        if (settings.iconSize >= 1 && longer > 0)
            renderer.Owner.LocalScale = new Vector3(settings.iconSize / longer, settings.iconSize / longer, 1);
    }

    private static SceneObject CreateIcon(ImageSettingsVO settings)
    {
        settings.Parent.DestroyChildren();
        var icon = new SceneObject(settings.LibObject.GetName(), settings.Parent)
        {
            LocalPosition = new Vector3(0, 0, -0.1f),
            Layer = Layers.Of(settings.Layer),
            Tag = settings.isGUIItem ? "GUIItem" : "",
        };
        if (settings.Scale != 0)
            icon.LocalScale = new Vector3(settings.Scale, settings.Scale, 1);
        return icon;
    }

    private static Image AddImage(SceneObject target)
    {
        bool hasSize = target.Area is not null;
        var image = target.Add<Image>();
        if (!hasSize)
            target.Area!.Size = UsualIconSize;
        return image;
    }

    private static void Fail<T>(string error, ITokenImage token, Action<string, T?>? completeHandler) where T : class
    {
        if (completeHandler is not null)
            completeHandler(error, null);
        else
            Report($"{error} {token.GetName()}");
    }
}
