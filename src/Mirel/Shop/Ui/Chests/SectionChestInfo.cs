using NewUISystem.Items;
using UI.Setup.Chest;

namespace UI;

/// <summary>Shows what a chest for sale can have in it.</summary>
public sealed class SectionChestInfo : WindowSection<Info>
{
    [Authored] private GoodsGrid _infoElements;
    [Authored] private Image _chestImage;
    [Authored] private UIButtonHolder _purchaseButtonHolder;

    private Info? _setup;

    public override void InitWith(Info? setup)
    {
        _setup = setup;
        base.InitWith(setup);
    }

    protected override void SetText() => SetHeaderText(Localization.String(_setup?.Chest.Config.Title ?? ""));

    protected override void SetVariables()
    {
        if (_setup?.Chest.Config is not { } chest)
            return;
        if (chest.Icon is { } icon)
            ImageLoader.Instance.SetSpriteToImage(_chestImage, new TokenLibObject(icon.Id + "-open", icon.Swf));
        _infoElements.Show(chest.Reward, Show);
    }

    protected override void SetButtons()
    {
        if (_setup?.Chest is { Config.Price: { } price } chest)
            _purchaseButtonHolder.GetOrInstantiate()?.InitWith(
                () => Buy(chest), price.IsCrystal ? $"<sprite=0> {PriceText.Of(price.Value)}" : price.GetLocalizedPriceString());
    }

    private static void Show(RewardImageItem view, TokenDropGroupWithIcon group)
    {
        if (group.icon is { } icon)
            view.SetImageAndCount(icon, group.back_icon, group.Value, asTimer: group.Time is not null);
        else
            view.SetImageAndCount(new TokenItemWithCount(group.Item, group.Value), isNeedShowCount: true);
    }

    private void Buy(Chests.ChestInfo chest)
    {
        Close();
        chest.TryPurchaseChest("chest_info");
    }
}
