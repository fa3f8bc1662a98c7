using System.Globalization;
using NewUISystem.Items;
using UI.Setup.Info;

namespace UI;

/// <summary>What hangs on the bean tree, or floats in the teapot.</summary>
public sealed class SectionBeanTreeInfo : AbstractMiniEventInfoSection<BeanTreeInfo>
{
    [Authored] private List<MiniEventGiftRow> _rows = [];

    protected override int? EndTime => UIBeanTreeController.Instance.EndTime;

    protected override SoundEnum GetSound(TokenMiniEventWindow.WindowType type) => type switch
    {
        TokenMiniEventWindow.WindowType.Start => SoundEnum.BeantreeStart,
        TokenMiniEventWindow.WindowType.Fail or TokenMiniEventWindow.WindowType.Succeed => SoundEnum.BeantreeEnd,
        _ => SoundEnum.NoSound,
    };

    protected override void ShowDetails()
    {
        DisableAllListItems(_rows);
        // The first one is copied while it is empty.
        var rows = UIBeanTreeController.Instance.Gifts.Select((gift, i) => (Row: GetListItem(_rows, i), Gift: gift)).ToList();
        rows.ForEach(static row => row.Row.Show(row.Gift));
    }
}

/// <summary>A gift with its milestone, and what lies in it.</summary>
public sealed class MiniEventGiftRow : Component
{
    [Authored] private Image _icon;
    [Authored] private Text _milestone;
    [Authored] private Text _wins;
    [Authored] private CreatorWithCenteredUIItemsList _rewards;
    [Authored] private CanvasGroup _contents;
    [Authored] private SceneObject _takenMark;
    [Authored] private float _takenAlpha = 0.55f;

    public void Show(TokenMiniEventGift gift)
    {
        bool isTaken = UIBeanTreeController.Instance.IsTaken(gift);
        Owner.Active = true;
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, isTaken ? gift.OpenIcon ?? gift.Icon : gift.Icon);
        _milestone.Value = gift.MileStone.ToString(CultureInfo.InvariantCulture);
        _wins.Owner.Active = UIBeanTreeController.Instance.ActiveEvent is { CountsWins: true };
        _wins.Value = StringFormatter.GetNum(gift.MileStone, "minievents.wins.one", "minievents.wins.few", "minievents.wins.many");
        _rewards.Clear();
        _rewards.Create(UIBeanTreeController.Instance.GetRewards(gift));
        _contents.Alpha = isTaken ? _takenAlpha : 1;
        _takenMark.Active = isTaken;
    }
}
