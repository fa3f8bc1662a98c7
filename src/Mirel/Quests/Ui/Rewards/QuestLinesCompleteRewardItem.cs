using System.Globalization;

namespace Mirel.Quests.Ui;

/// <summary>What a questline has given, or would have: icon and "x5".</summary>
public sealed class QuestLinesCompleteRewardItem : Component
{
    [Authored] private Image _icon = null!;
    [Authored] private Text _amount = null!;

    public void Init(TokenReward reward)
    {
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, JConfigResource.Find(reward.Item)?.Lib?.Icon);
        _amount.Value = string.Create(CultureInfo.InvariantCulture, $"x{reward.Value}");
    }
}
