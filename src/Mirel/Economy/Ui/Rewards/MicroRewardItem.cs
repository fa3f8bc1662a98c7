using System.Globalization;

namespace NewUISystem.Items;

/// <summary>A small reward within a line of a list.</summary>
public sealed class MicroRewardItem : RootObject
{
    [Authored] private Text? _rewardText;
    [Authored] private SceneObject? _iconParent;

    private Image? _image;

    public void Init(TokenItemWithCount reward)
    {
        if (_rewardText.Alive() is { } label)
            label.Value = reward.Value.ToString(CultureInfo.InvariantCulture);
        if (_iconParent.Alive() is { } parent)
        {
            _image = parent.GetInChildren<Image>(inactive: true) ?? new SceneObject("icon", parent).Add<Image>();
            ImageLoader.Instance.SetSpriteToImageIfPresent(_image, JConfigResource.Find(reward.Item)?.Lib?.Icon);
        }
        Owner.LocalScale = Vector3.One;
    }

    public void Clean()
    {
        if (_image.Alive() is { } image)
            (image.Sprite, image.OverrideSprite) = (null, null);
    }
}
