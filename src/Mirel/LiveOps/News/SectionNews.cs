using KontagentCustomEvents;
using NewUISystem.Items;
using UI.Drop;
using UI.Setup.Info;

namespace UI;

/// <summary>One piece of news: a picture, a text of one page or more, and sometimes a gift.</summary>
public sealed class SectionNews : WindowSection<News>
{
    [Authored] private UIButtonHolder _buttonHolder;
    [Authored] private SceneObject _imageObject;
    [Authored] private Image _controlImage;

    /// <summary>Is higher with a gift.</summary>
    [Authored] private Area _page;
    [Authored] private float _heightWithReward;
    [Authored] private SceneObject _withRewardContainer;
    [Authored] private NewsScroll _newsScroll;
    [Authored] private List<RewardImageItem> _items = [];

    private readonly List<(TokenReward Reward, RewardImageItem View)> _gifts = [];
    private NewsToken? _newsToken;
    private bool _needGiveReward;
    private bool _isSettled;
    private Action? _endAction;

    public override void InitWith(News? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        (_newsToken, _needGiveReward, _endAction, _isSettled) = (setup.NewsData, setup.NeedGiveReward, setup.EndAction, false);
        SetHeaderText(_newsToken.GetHeader());
        ShowPicture(_newsToken);
        ShowRewards(_newsToken);
        _newsScroll.Init(_needGiveReward ? $"{_newsToken.GetDescription()} {Localization.String("news.gift")}" : _newsToken.GetDescription());
        _buttonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String(_needGiveReward ? "news.take" : "news.close"));
    }

    /// <summary>The gift flies while the window goes.</summary>
    public override void CloseWindowAnimated()
    {
        if (IsAnimating || IsClosing)
            return;
        Settle();
        foreach (var (reward, view) in _gifts)
            DropHelper.DropReward(reward, view.Owner);
        _gifts.Clear();
        base.CloseWindowAnimated();
    }

    /// <summary>However it closes, the gift is the player's.</summary>
    public override void Close()
    {
        Settle();
        base.Close();
    }

    private void ShowPicture(NewsToken news)
    {
        _imageObject.Active = news.ImageName.Length > 0;
        if (!_imageObject.Active)
            return;
        ImageLoader.Instance.SetSpriteToImage(_controlImage, new TokenLibObject(news.ImageName, ""));
        var area = _controlImage.Owner.Area!;
        if (news.Offset is { } offset)
            area.AnchoredPosition = new Vector2(offset.X, offset.Y);
        if (news.Scale != 0)
            _controlImage.Owner.LocalScale = new Vector3(news.Scale, news.Scale, 1);
    }

    private void ShowRewards(NewsToken news)
    {
        _withRewardContainer.Active = _needGiveReward;
        DisableAllListItems(_items);
        _gifts.Clear();
        if (!_needGiveReward)
            return;
        _page.Size = _page.Size with { Y = _heightWithReward };
        foreach (var reward in (news.Rewards ?? []).Where(static reward => reward.Item.IsFilled()))
        {
            var view = GetListItem(_items, _gifts.Count);
            view.SetImageAndCount(reward, isNeedShowCount: true);
            _gifts.Add((reward, view));
        }
    }

    /// <summary>The gift, and that the player has seen the news, are one.</summary>
    private void Settle()
    {
        if (_isSettled || _newsToken is not { } news)
            return;
        _isSettled = true;
        SaveFacade.Instance.KeepTogether(() =>
        {
            if (_needGiveReward)
                PortfolioManager.Instance.AddItemsWithoutDrop(news.Rewards, "Reward for news", ItemTypeEnum.GRIND);
            _endAction?.Invoke();
        });
        if (_needGiveReward)
            new TrackInventoryReceivePrizeListCommand<TokenReward>(news.Rewards ?? [], PrizeSourceType.News_Reward, "news").Execute();
    }
}
