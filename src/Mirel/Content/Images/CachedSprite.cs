namespace Mirel.Content;

/// <summary>Where a picture came from.</summary>
public enum EImageSource
{
    Resources = 0,
    AssetBundle = 1,
    InternetWWW = 2,
    LocalFilesWWW = 3,
}

/// <summary>A picture in memory, with the number of handles to it that are still in use.</summary>
public sealed class CachedSprite : IComparable<CachedSprite>
{
    private readonly Sprite _sprite;
    private readonly int _cachedPeriod;
    private readonly EImageSource _imageSource;
    private DateTime _updateTime;
    private int _referenceCount;

    /// <param name="cachedPeriod">Seconds that it may stay without use.</param>
    public CachedSprite(Sprite sprite, int cachedPeriod, EImageSource imageSource)
    {
        (_sprite, _cachedPeriod, _imageSource) = (sprite, cachedPeriod, imageSource);
        UpdateTime();
    }

    public bool IsGone => !_sprite.Texture.IsAlive();

    /// <summary>In pixels. The game's own pictures share their sheet, which stays anyway.</summary>
    public long GetSize() => _imageSource == EImageSource.Resources ? 0 : (long)_sprite.Texture.Width * _sprite.Texture.Height;

    public IDisposableSprite GetDisposableSprite()
    {
        _referenceCount++;
        return new DisposableSprite(this);
    }

    public void RemoveReference() => _referenceCount--;

    public void UpdateTime() => _updateTime = Time.Clock.GetUtcNow().UtcDateTime;

    /// <summary>Nobody shows it.</summary>
    public bool IsInaccessible() => _referenceCount < 1 || IsGone;

    /// <summary>Nobody shows it or has asked for it for a while.</summary>
    public bool IsObsolete(DateTime time) => IsInaccessible() && (time - _updateTime).TotalSeconds > _cachedPeriod;

    public void UnloadTexture()
    {
        if (IsGone)
            _referenceCount = 0;
        else if (_referenceCount > 0)
            Log.Error($"Can't unload already referenced {_referenceCount} time(s) sprite {_sprite.Name} from texture {_sprite.Texture.Name}");
        else if (_imageSource != EImageSource.Resources)
            _sprite.Texture.Destroy();
    }

    /// <summary>What was used longer ago comes first.</summary>
    public int CompareTo(CachedSprite? other) => other is null ? 1 : _updateTime.CompareTo(other._updateTime);

    public override string ToString() => $"{(IsGone ? "(null!)" : "")}{_sprite.Name}({_referenceCount})";

    /// <summary>One use of the picture. It counts until it is disposed; forgotten ones are found by the garbage collector.</summary>
    private sealed class DisposableSprite(CachedSprite cachedSprite) : IDisposableSprite
    {
        private bool _isDisposed;

        ~DisposableSprite()
        {
            // Counting belongs to the main thread, and this is another one.
            if (!_isDisposed)
                MainThread.Post(DisposeOnce);
        }

        public Vector2 Size => cachedSprite.IsGone ? Vector2.Zero : cachedSprite._sprite.Size / cachedSprite._sprite.PixelsPerUnit;

        public void SetTo(Image? image)
        {
            if (!image.IsAlive())
                Log.Error($"Trying to set sprite {cachedSprite} to null image!");
            else if (CanShowOn(image))
                image.Sprite = cachedSprite._sprite;
        }

        public void SetTo(SpriteRenderer? spriteRenderer)
        {
            if (!spriteRenderer.IsAlive())
                Log.Error($"Trying to set sprite {cachedSprite} to null spriteRenderer!");
            else if (CanShowOn(spriteRenderer))
                spriteRenderer.Sprite = cachedSprite._sprite;
        }

        public void SetToHighlighted(Button? button) => SetState(button, static (b, sprite) => b.Hovered = b.Hovered.With(sprite));

        public void SetToPressed(Button? button) => SetState(button, static (b, sprite) => b.Pressed = b.Pressed.With(sprite));

        public void SetToDisabled(Button? button) => SetState(button, static (b, sprite) => b.Disabled = b.Disabled.With(sprite));

        public void Dispose()
        {
            DisposeOnce();
            GC.SuppressFinalize(this);
        }

        public override string ToString() => $"{cachedSprite} {(_isDisposed ? "d" : "N")}";

        private void DisposeOnce()
        {
            if (_isDisposed)
                return;
            _isDisposed = true;
            cachedSprite.RemoveReference();
        }

        private bool CanShowOn(Graphic target)
        {
            if (cachedSprite.IsGone)
            {
                Log.Error("Trying to set null sprite to image " + target.Owner.Hierarchy());
                return false;
            }
            SpriteReference.Of(target.Owner).RememberSprite(this);
            return true;
        }

        private void SetState(Button? button, Action<Button, Sprite> set)
        {
            if (!button.IsAlive())
            {
                Log.Error("button == null");
                return;
            }
            if (!cachedSprite.IsGone)
                set(button, cachedSprite._sprite);
            SpriteReference.AddForState(button.Owner).RememberSprite(this);
        }
    }
}
