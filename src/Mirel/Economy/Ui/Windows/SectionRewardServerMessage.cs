using KontagentCustomEvents;
using NewUISystem.Items;
using ServerMessages;
using UI.Setup.ServerMessage;

namespace UI;

/// <summary>A message from the makers of the game. Its gifts are the player's once it closes.</summary>
public sealed class SectionRewardServerMessage : WindowSection<RewardServerMessage>
{
    private const string Source = "Compensation or reward from server message";

    [Authored] private List<Text> _descriptionPro = [];

    /// <summary>One beside the words over the rewards, one for messages without any.</summary>
    [Authored] private List<Image> _pictures = [];
    [Authored] private SceneObject? _withRewardsContainer;
    [Authored] private SceneObject? _noRewardsContainer;
    [Authored] private SceneObject? _rewardItemsContainer;
    [Authored] private ItemRewardPrefabsCollection? _itemRewardPrefabsCollection;

    private RewardServerMessageToken? _rewardToken;

    public override void InitWith(RewardServerMessage? setup)
    {
        base.InitWith(setup);
        _rewardToken = setup?.RewardData;
        SetRewardList(_rewardToken?.Rewards ?? []);
        if (_rewardToken?.ImageName is { Length: > 0 } name)
            _pictures.ForEach(picture => ShowPicture(picture, name));
    }

    /// <summary>The gifts count once, however often it is asked to close.</summary>
    public override void Close()
    {
        var message = _rewardToken;
        _rewardToken = null;
        base.Close();
        if (message is null)
            return;
        ServerGifts.Pay(message, Source);
        if (message.Rewards is { } rewards)
            new TrackInventoryReceivePrizeListCommand<TokenReward>(rewards, PrizeSourceType.Server_Message_Reward, "server_message").Execute();
    }

    protected override void SetText()
    {
        if (_rewardToken is { } message)
        {
            foreach (var label in _descriptionPro)
                label.Value = message.GetDescription();
            SetHeaderText(message.GetHeader());
        }
        base.SetText();
    }

    private void SetRewardList(List<TokenReward> rewards)
    {
        Toggle(_noRewardsContainer, rewards.Count == 0);
        Toggle(_withRewardsContainer, rewards.Count > 0);
        if (_rewardItemsContainer.Alive() is not { } container)
            return;
        container.DestroyChildren();
        foreach (var reward in rewards.Where(static reward => reward.Item.IsFilled()))
        {
            var element = _itemRewardPrefabsCollection?.GetPrefabForItem(reward.Item!)?.Copy(container);
            element?.GetInChildren<IRewardView>(inactive: true)?.SetImageAndCount(reward, isNeedShowCount: true);
        }
        // Many gifts become smaller, so that none hangs over the edge.
        container.LocalScale = new Vector3(Math.Min(1, container.Area!.Size.X / container.Get<Row>()!.Measure(Axis.X).Preferred));
    }

    /// <summary>Until it is there, and where it is missing, all stays as it was.</summary>
    private static void ShowPicture(Image picture, string name) => ImageLoader.Instance.SetSpriteToImage(picture, new TokenLibObject(name, ""), (error, _) =>
    {
        if (error.Length == 0)
            picture.Owner.Active = true;
    });

    private static void Toggle(SceneObject? container, bool isShown)
    {
        container.Alive()?.Active = isShown;
    }
}
