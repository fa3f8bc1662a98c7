using System.Globalization;

namespace Mirel.Story;

/// <summary>
/// Leads through the pages of a comics that is a scene of its own: a tap turns the page, the skip button leads to the next act,
/// and after the last one to the end, as the back key does.
/// </summary>
public abstract class AbstractComicsController : RootObject
{
    private const float FadeTime = 0.5f;

    [Authored] private CanvasGroup _group;
    [Authored] private List<SceneObject> _comicsPages = [];
    [Authored] private Button _tapArea;
    [Authored] private Button? _skipButton;
    [Authored] private Text? _pageText;

    /// <summary>Pages turn by themselves after this time; 0 for those that wait for the player.</summary>
    [Authored] private float _pageSeconds;

    private int _pageIdx;
    private bool _isComplete;

    /// <summary>Until the page turns by itself; 0 when it waits for the player.</summary>
    private float _secondsLeft;

    /// <summary>Key of the page's text; {0} is its number from 0.</summary>
    protected abstract string TextKey { get; }

    protected override void OnStart()
    {
        foreach (var page in _comicsPages)
            page.Active = false;
        foreach (var unwanted in Owner.GetAllInChildren<ComicsPage>(inactive: true).Where(static page => !page.IsWanted).ToArray())
        {
            unwanted.Owner.Active = false;
            _comicsPages.Remove(unwanted.Owner);
        }
        SignalsContext.Dispatch(EventEnum.StartComix);
        Begin();
        _group.Alpha = 0;
        Tween.Alpha(_group, 1, FadeTime).InRealTime();
        _tapArea.Click.Add(ShowNextPage);
        _skipButton.Alive()?.Click.Add(SkipAct);
        ShowNextPage();
    }

    protected override void OnFrame()
    {
        if (Game.Current.Touches.WantsBack)
            CompleteComics();
        else if (_secondsLeft > 0 && (_secondsLeft -= Time.RealDelta) <= 0)
            ShowNextPage();
    }

    protected abstract void Begin();

    protected virtual void OnPage(int page) { }

    /// <summary>The last thing that it does. <see cref="ComicsSignal.Complete"/> takes the scene away.</summary>
    /// <param name="page">The one that the player has seen last.</param>
    protected abstract void End(int page);

    private void SkipAct()
    {
        int next = _comicsPages.FindIndex(_pageIdx, static page => page.Get<ComicsPage>() is { BeginsAct: true });
        if (next < 0)
            CompleteComics();
        else if (!_isComplete)
            ShowPage(next);
    }

    private void ShowNextPage()
    {
        if (_pageIdx == _comicsPages.Count)
            CompleteComics();
        else
            ShowPage(_pageIdx);
    }

    private void ShowPage(int index)
    {
        if (_pageIdx > 0)
            HideLater(_comicsPages[_pageIdx - 1]);
        _pageIdx = index;
        _pageText.Alive()?.Value = Localization.String(string.Format(CultureInfo.InvariantCulture, TextKey, _pageIdx));
        _comicsPages[_pageIdx].Active = true;
        var page = _comicsPages[_pageIdx].Get<ComicsPage>();
        _secondsLeft = page?.Seconds ?? 0;
        AudioManager.GetInstance()?.PlayAudioClip(page?.Sound);
        OnPage(_pageIdx);
        _pageIdx++;
        if (_pageSeconds > 0)
            TurnLater(_pageIdx);
    }

    /// <summary>Unless the player has been quicker.</summary>
    private void TurnLater(int next) => Tween.Delay(_pageSeconds, Owner).InRealTime().Then(() =>
    {
        if (_pageIdx == next && !_isComplete)
            ShowNextPage();
    });

    private void CompleteComics()
    {
        if (_isComplete)
            return;
        (_isComplete, _secondsLeft) = (true, 0);
        _tapArea.Click.Clear();
        Tween.Alpha(_group, 0, FadeTime).InRealTime().Then(() => End(_pageIdx - 1));
    }

    /// <summary>The next page comes in over it.</summary>
    private static void HideLater(SceneObject page) => Tween.Delay(FadeTime, page).InRealTime().Then(() => page.Active = false);
}
