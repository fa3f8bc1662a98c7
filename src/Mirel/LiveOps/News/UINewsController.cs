using Kernova.UI.Setup;
using UI.Setup.Info;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Shows what is new: by itself in the first sessions, afterwards by its button. One thing in a session.</summary>
public sealed class UINewsController : MBSingleton<UINewsController>, IMainUIPanel
{
    private NewsUIButton? _newsButton;
    private bool _needShowInInterface;
    private bool _sessionCounted;
    private string _lastShowedNewsId = "";

    public string Id => AbstractSetup.KeyName(typeof(News));

    private static NewsToken? Current => JConfigNews.Instance.GetActualNewsAndMarkOldAsShowed();

    public void InitPanel()
    {
        var button = InterfaceController.Instance.ShowUIButton(NewsButton.Create(), isShow: true) as NewsUIButton;
        button?.HideInstant();
        _newsButton = button;
        Refresh();
    }

    public void SetActiveInInterface(bool isNeedShow, UIPanelState state)
    {
        _needShowInInterface = isNeedShow;
        Refresh();
    }

    /// <summary>When the player has time for news.</summary>
    public void ShowPopupNews()
    {
        var news = Current;
        Refresh();
        if (news is null || _sessionCounted)
            return;
        int count = SaveFacade.UserInfo.GetNewsShowCount(news.Id);
        if (news.IsNeedShowPopup(count))
            InterfaceController.Instance.ShowWindow(News.Create(news, news.IsNeedGiveReward(count), () => AddNewsShowCount(news)));
        else
            AddNewsShowCount(news);
    }

    /// <summary>The player wants to read.</summary>
    public void LookUp()
    {
        var news = Current;
        SaveFacade.MiscInfo.ReadNewsId = news?.Id;
        Refresh();
        // Whoever is faster than the newspaper gets its gift here, and needn't read it once more a minute later.
        if (!_sessionCounted && news?.IsNeedShowPopup(SaveFacade.UserInfo.GetNewsShowCount(news.Id)) == true)
            ShowPopupNews();
        else
            InterfaceController.Instance.ShowWindow(News.Create(news, needGiveReward: false, endAction: null));
    }

    private void Refresh()
    {
        if (_newsButton.Alive() is not { } button)
            return;
        var news = Current;
        button.Show(_needShowInInterface && news is not null && (!_sessionCounted || news.Id == _lastShowedNewsId));
        button.SetNews(news is not null && news.Id != SaveFacade.MiscInfo.ReadNewsId && SaveFacade.UserInfo.GetNewsShowCount(news.Id) == 0);
    }

    /// <summary>By now others may have taken its place: the player has not seen those, nor got their gift.</summary>
    private void AddNewsShowCount(NewsToken news)
    {
        if (_sessionCounted)
            return;
        SaveFacade.UserInfo.AddNewsShowCount(news.Id);
        (_lastShowedNewsId, _sessionCounted) = (news.Id, true);
        Refresh();
    }
}

public sealed class NewsUIButton : RoundUIButton<NewsButton>
{
    protected override void OnButtonClickWhenReady() => UINewsController.Instance.LookUp();
}
