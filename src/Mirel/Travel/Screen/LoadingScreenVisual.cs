using System.Diagnostics;
using KontagentCustomEvents;

namespace Mirel.Travel;

/// <summary>What can offer the player to repeat a download.</summary>
public interface IDownloadingScreen
{
    bool IsShowed { get; }

    void ShowDownloadButton(bool show, Action? onClick);
}

/// <summary>
/// The picture of a loading screen: progress, a tip, and at the end a button with which the player goes on. Derived ones call
/// <see cref="OnProgressHided"/> when their closing is over; the loading screen waits for that.
/// </summary>
public abstract class LoadingScreenVisual : Component, IDownloadingScreen
{
    [Authored] private ProgressBarController? _progressbarController;
    [Authored] private Text? _tip;
    [Authored] private SceneObject? _tipSection;
    [Authored] private UIButtonHolder? _startButton;
    [Authored] private UIButtonHolder? _downloadButton;

    private JConfigLoading? _config;
    private float _switchTipTotalTime;
    private float _switchTipDelay;
    private long? _startButtonShown;
    private List<string> _tips = [];
    private string? _shownTip;
    private Action? _progressHided;
    private Action? _onDownloadClick;

    public bool IsShowed { get; private set; }

    protected string ContentKey { get; private set; } = "";

    /// <summary>Before the first frame of a loading.</summary>
    public virtual void Prepare()
    {
        _shownTip = null;
        ShowProgressItems(false);
        ShowStartButton(false);
    }

    /// <param name="content">The place that loads.</param>
    public void UpdateLoadingContent(string content)
    {
        // The first loading screen comes before the downloaded configs are open.
        _config ??= ConfigManager.GetConfigWithoutCheck<JConfigLoading>(JConfigLoading.CONFIG_NAME);
        if (_config is null)
            EngineLog.Error("loading config is null");
        else
            ConfigurateWith(content, _config.GetVisualConfig(content));
    }

    public virtual void Show()
    {
        ShowProgressItems(true);
        IsShowed = true;
    }

    /// <param name="fraction">0 to 1.</param>
    public virtual void SetProgress(float fraction) => _progressbarController.Alive()?.SetProgressValue(fraction);

    /// <summary>All is loaded.</summary>
    public virtual void HideProgress(Action callback)
    {
        _progressHided += callback;
        ShowProgressItems(false, keepsTip: true);
        if (_shownTip is null)
            RefreshTipText();
        IsShowed = false;
    }

    public void ShowDownloadButton(bool show, Action? onClick)
    {
        _onDownloadClick = onClick;
        _downloadButton!.Owner.Active = show;
        _tipSection.Alive()?.Active = !show;
    }

    /// <summary>In place of a tip, while the place comes from the server.</summary>
    public void TellDelivery(int percent)
    {
        (_shownTip, _switchTipDelay) = (null, _switchTipTotalTime);
        _tip!.Value = WrapText(Localization.String("mobile.loading.delivery", "percent", $"{percent}"));
    }

    protected virtual void ConfigurateWith(string content, TokenLoadingScreenVisual visualToken)
    {
        ContentKey = content;
        _tips = visualToken.UseDefaultTips ? [.. visualToken.Tips, .. _config!.Tips] : [.. visualToken.Tips];
        _switchTipTotalTime = _switchTipDelay = visualToken.SwitchTipsSeconds;
        ShowProgressBar(visualToken.ProgressBar ?? _config!.DefaultProgressBar ?? new TokenProgressBar());
        // The player may be reading it: this comes several times during a loading.
        if (_shownTip is null || !_tips.Contains(_shownTip))
            RefreshTipText();
    }

    protected virtual void OnStartButtonPressed()
    {
        // Whoever waits behind the gates may speak as soon as the player is there.
        Assets.BuiltIn.LoadPicturesAhead("heroes");
        SignalsContext.Dispatch(EventEnum.StartLocation, null, 1, ContentKey);
        ShowProgressItems(false);
        ShowStartButton(false);
        // How long the player has needed to go on; after the comics nobody has to press anything.
        long pause = _startButtonShown is { } shown ? (long)Stopwatch.GetElapsedTime(shown).TotalMilliseconds : 0;
        _startButtonShown = null;
        TrackLoadingTempCommand.Send("click", "play_button", additionalData: new() { ["pause_time"] = pause });
    }

    protected void OnProgressHided() => Once.Tell(ref _progressHided);

    protected void ShowStartButton(bool show)
    {
        _startButton!.Owner.Active = show;
        _downloadButton!.Owner.Active = false;
        if (show)
            _startButtonShown = Stopwatch.GetTimestamp();
    }

    protected override void OnCreated()
    {
        _startButton!.GetOrInstantiate()!.AddListener(OnStartButtonPressed);
        _downloadButton!.GetOrInstantiate()!.AddListener(OnDownloadButtonPressed);
        ShowStartButton(false);
    }

    protected override void OnFrame()
    {
        if (_switchTipTotalTime <= 0 || (_switchTipDelay -= Time.RealDelta) > 0)
            return;
        _switchTipDelay = _switchTipTotalTime;
        RefreshTipText();
    }

    /// <summary>A longer text takes two lines, broken near its middle.</summary>
    private static string WrapText(string text)
    {
        int blank = text.Contains('\n') ? -1 : text.IndexOf(' ', (text.Length + 1) / 2);
        return blank < 0 ? text : $"{text[..blank]}\n{text[(blank + 1)..]}";
    }

    /// <param name="keepsTip">Whoever reads it is not interrupted.</param>
    private void ShowProgressItems(bool show, bool keepsTip = false)
    {
        _progressbarController.Alive()?.Owner.Active = show;
        if (_tipSection.Alive() is { } tips && !keepsTip)
            tips.Active = show;
    }

    private void ShowProgressBar(TokenProgressBar style)
    {
        if (_progressbarController.Alive() is not { } bar)
            return;
        if (bar.Name == style.Name)
        {
            bar.Init(style);
            return;
        }
        var (before, place) = (bar.Owner, bar.Owner.Index);
        _progressbarController = ProgressBarController.Load(before.Parent!, style);
        var made = _progressbarController.Owner;
        (made.LocalPosition, made.Index, made.Active) = (before.LocalPosition, place, before.Active);
        before.Destroy();
    }

    private void RefreshTipText()
    {
        if (_tips.Count == 0)
            return;
        _shownTip = _tips[Random.Shared.Next(_tips.Count)];
        _tip!.Value = WrapText(Localization.String(_shownTip));
    }

    private void OnDownloadButtonPressed()
    {
        _onDownloadClick?.Invoke();
        ShowDownloadButton(false, null);
    }
}
