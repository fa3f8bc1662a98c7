namespace Kernova.UI;

/// <summary>A view of something that the player gets. Lists of rewards fill it.</summary>
public interface IRewardView
{
    SceneObject Owner { get; }

    void SetImageAndCount(TokenItemWithCount reward, bool isNeedShowCount);
}

/// <summary>A thing's icon with its count.</summary>
public sealed class ItemWithCount : Component, IRewardView
{
    [Authored] private Text? _count;
    [Authored] private string _prefix = "";
    [Authored] private Image? _icon;

    public void SetIcon(Sprite? sprite)
    {
        _icon.Alive()?.Sprite = sprite;
    }

    /// <summary>0 shows nothing.</summary>
    public void SetCount(int count)
    {
        _count.Alive()?.Value = count == 0 ? "" : _prefix + PriceText.Of(count);
    }

    /// <summary>By the picture that the thing's record names.</summary>
    public void SetImageAndCount(TokenItemWithCount reward, bool isNeedShowCount)
    {
        if (_icon.Alive() is { } icon)
            ImageLoader.Instance.SetSpriteToImageIfPresent(icon, reward.Item is { } item ? TokenLibObject.GetFromConfig(item) : null);
        SetCount(isNeedShowCount ? reward.Value : 0);
    }
}
