using Kernova.Social;

namespace UI;

/// <summary>Shows somebody's face. A picture that arrives late never lands on somebody else.</summary>
public sealed class FriendPicture : Component
{
    [Authored] private Image _image;

    /// <summary>For those without a picture, and until it is there.</summary>
    [Authored] private Sprite? _defaultSprite;

    private string? _shown;

    /// <param name="pictureUrl">May be missing.</param>
    public void Show(string? pictureUrl)
    {
        _shown = pictureUrl;
        _image.Sprite = _defaultSprite;
        if (pictureUrl is { Length: > 0 })
        {
            SocialFacade.LoadAsyncPicture(pictureUrl, picture =>
            {
                if (_shown == pictureUrl && _image.IsAlive())
                    _image.Sprite = picture;
            });
        }
    }
}
