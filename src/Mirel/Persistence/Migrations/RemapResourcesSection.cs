using NewUISystem.Items;
using UI.Drop;
using UI.Setup.Changes;

namespace UI;

/// <summary>Tells what has changed, and makes up for it. The rewards are the player's already; closing lets them fly.</summary>
public sealed class RemapResourcesSection : WindowSection<RemapResources>
{
    [Authored] private Text _descriptionText;
    [Authored] private Image _controlImage;
    [Authored] private List<RewardImageItem> _items = [];
    [Authored] private Text _getButtonText;

    private readonly List<(TokenReward Reward, RewardImageItem View)> _gifts = [];

    public override void InitWith(RemapResources? setup)
    {
        base.InitWith(setup);
        if (setup?.Message is not { } message)
            return;
        SetHeaderText(Localization.String(message.Header));
        _descriptionText.Value = Localization.String(message.Description);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_controlImage, message.Image.IsFilled() ? new TokenLibObject(message.Image, "") : null);
        _getButtonText.Value = Localization.String(message.Rewards is { Count: > 0 } ? "mobile.window.receive.btn" : "mobile.ok");
        DisableAllListItems(_items);
        _gifts.Clear();
        foreach (var reward in (message.Rewards ?? []).Where(static reward => reward.Item.IsFilled()))
        {
            var view = GetListItem(_items, _gifts.Count);
            view.SetImageAndCount(reward, isNeedShowCount: true);
            _gifts.Add((reward, view));
        }
    }

    public override void CloseWindowAnimated()
    {
        if (IsAnimating || IsClosing)
            return;
        foreach (var (reward, view) in _gifts)
            DropHelper.DropReward(reward, view.Owner);
        _gifts.Clear();
        base.CloseWindowAnimated();
    }
}
