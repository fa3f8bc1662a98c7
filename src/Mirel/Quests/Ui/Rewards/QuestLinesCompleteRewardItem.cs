using System.Globalization;

namespace Mirel.Quests.Ui;

/// <summary>What a questline has given, or would have: icon and "x5".</summary>
public sealed class QuestLinesCompleteRewardItem : Component
{
    [Authored] private Image _icon;
    [Authored] private Text _amount;

    public void Init(TokenReward reward)
    {
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, JConfigResource.Find(reward.Item)?.Lib?.Icon);
        _amount.Value = string.Create(CultureInfo.InvariantCulture, $"x{reward.Value}");
    }
}
