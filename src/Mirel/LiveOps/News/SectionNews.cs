using Mirel.Config;
using Mirel.Content;
using Mirel.Economy;
using Mirel.Persistence;
using NewUISystem.Items;
using UI.Drop;
using UI.Setup.Info;

namespace UI;

/// <summary>One piece of news: a picture, a text of one page or more, and sometimes a gift.</summary>
public sealed class SectionNews : WindowSection<News>
{
    [Authored] private UIButtonHolder _buttonHolder = null!;
    [Authored] private SceneObject _imageObject = null!;
    [Authored] private Image _controlImage = null!;

    /// <summary>Is higher with a gift.</summary>
    [Authored] private Area _page = null!;
    [Authored] private float _heightWithReward;
    [Authored] private SceneObject _withRewardContainer = null!;
    [Authored] private NewsScroll _newsScroll = null!;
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
        _newsScroll.Init(_newsToken.GetDescription());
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
            Neighbours.Tracking.ReceivePrizes(news.Rewards ?? [], PrizeSourceType.News_Reward, "news");
    }
}

/// <summary>A text on pages that lie side by side, with a mark for each.</summary>
public sealed class NewsScroll : Component, IListSource
{
    [Authored] private ListView _scroller = null!;
    [Authored] private float _pageViewSize;
    [Authored] private NewsPage _pageTemplate = null!;
    [Authored] private SceneObject _pageIconsContainer = null!;

    /// <summary>The first mark, copied for each further page.</summary>
    [Authored] private Image _pageIcon = null!;
    [Authored] private Sprite _iconPage = null!;
    [Authored] private Sprite _iconPageActive = null!;

    private readonly List<Image> _pageIcons = [];
    private string _text = "";
    private int _numberOfCells = 1;
    private int _activePage;

    public void Init(string text)
    {
        (_text, _numberOfCells) = (text, 1);
        _scroller.Snapped.Clear();
        _scroller.Snapped.Add(ShowActivePage);
        _scroller.Source = this;
        Loom.CallInNextFrame(MeasurePages);
    }

    /// <summary>Who taps in place of pulling gets the next page, too.</summary>
    public void TurnPage() => _scroller.JumpTo((_activePage + 1) % _numberOfCells, smoothly: true);

    public int GetNumberOfCells(ListView list) => _numberOfCells;

    public float GetCellViewSize(ListView list, int dataIndex) => _pageViewSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var page = list.TakeCell(_pageTemplate);
        page.Init(_text, dataIndex);
        return page;
    }

    /// <summary>The first page knows how many there are, once it has its place.</summary>
    private void MeasurePages()
    {
        if (IsDestroyed)
            return;
        _scroller.Reload();
        _numberOfCells = _scroller.Cells is [NewsPage first, ..] ? int.Max(1, first.PageCount) : 1;
        _scroller.Reload();
        while (_pageIcons.Count < _numberOfCells)
            _pageIcons.Add(_pageIcons.Count == 0 ? _pageIcon : _pageIcon.Copy(_pageIconsContainer));
        for (int i = 0; i < _pageIcons.Count; i++)
            _pageIcons[i].Owner.Active = i < _numberOfCells && _numberOfCells > 1;
        ShowActivePage(0);
    }

    private void ShowActivePage(int active)
    {
        _activePage = active;
        for (int i = 0; i < _pageIcons.Count; i++)
            _pageIcons[i].Sprite = i == active ? _iconPageActive : _iconPage;
    }
}

public sealed class NewsPage : ListCell
{
    [Authored] private Text _text = null!;

    public int PageCount => _text.PageCount;

    /// <param name="page">From 0.</param>
    public void Init(string text, int page) => (_text.Value, _text.Page) = (text, page);
}
