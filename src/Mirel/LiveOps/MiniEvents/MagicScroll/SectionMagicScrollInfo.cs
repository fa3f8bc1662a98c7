using NewUISystem.Items;
using UI.Setup.Info;

namespace UI;

/// <summary>What the magic scroll casts on each level.</summary>
public sealed class SectionMagicScrollInfo : AbstractMiniEventInfoSection<MagicScrollInfo>
{
    [Authored] private List<MagicScrollBuffInfo> _buffs = [];

    protected override int? EndTime => UIMagicScrollController.Instance.EndTime;

    protected override SoundEnum GetSound(TokenMiniEventWindow.WindowType type) => type switch
    {
        TokenMiniEventWindow.WindowType.Start => SoundEnum.MagicScrollStart,
        TokenMiniEventWindow.WindowType.Fail or TokenMiniEventWindow.WindowType.Succeed => SoundEnum.MagicScrollEnd,
        _ => SoundEnum.NoSound,
    };

    protected override void ShowDetails()
    {
        var scroll = UIMagicScrollController.Instance;
        for (int i = 0; i < _buffs.Count; i++)
            _buffs[i].Show(scroll.Buffs.ElementAtOrDefault(i), isActive: scroll.Progress == i + 1);
    }
}

/// <summary>One level of the scroll.</summary>
public sealed class MagicScrollBuffInfo : Component
{
    [Authored] private Image _plate;
    [Authored] private Sprite _activePlate;
    [Authored] private Sprite _inactivePlate;
    [Authored] private CreatorWithCenteredUIItemsList _rewards;

    public void Show(List<TokenReward>? buff, bool isActive)
    {
        Owner.Active = buff is not null;
        if (buff is null)
            return;
        _rewards.Clear();
        _rewards.Create(buff);
        SetVisualActive(isActive);
    }

    public void SetVisualActive(bool value) => _plate.Sprite = value ? _activePlate : _inactivePlate;
}
