using Kernova.Bundles;
using Kernova.UI.Setup;
using UI.Setup;
using UI.Setup.Bubbles;
using UI.Setup.Choice;
using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>
/// The one place where windows are opened: <c>InterfaceController.Instance.ShowWindow(ConfirmExit.Create(…))</c>. While a
/// scene loads, those that can wait do. It also owns the canvases, the main bar's buttons and the back key.
/// </summary>
[LogSegment(LogSegment.ui)]
public sealed partial class InterfaceController : MBSingleton<InterfaceController>
{
    /// <summary>By key. Windows of which there can be several are not in here.</summary>
    private readonly Dictionary<string, UIBaseElement> _loadedUIElements = [];

    private readonly IWindowCollection _windowCollection = SysConsts.IsDebug ? new UIWindowCollectionLogger(new UIWindowStack()) : new UIWindowStack();
    private Queue<AbstractSetup> _setupsToShow = [];

    /// <summary>What the story has to tell, in its order.</summary>
    public UIQueue UIQueue { get; } = new();

    /// <summary>How many there have been. Whoever waits for an answer sees by it whether the player has turned to something else.</summary>
    public int OpenedWindows { get; private set; }

    /// <summary>There are open windows, or some that wait for the end of a loading.</summary>
    public bool HasActiveWindows => HasOpenWindows || _setupsToShow.Any(static setup => setup is AbstractWindow);

    public bool HasOpenWindows => _windowCollection.HasAnyWindows;

    public bool CanShowAsyncBubble => _windowCollection.GetTopActiveWindow() is null or ITalkWindow;

    /// <summary>Opens the main bar. Called once, when the game can show something.</summary>
    public void InitInterface()
    {
        ShowWindow(UIContainter.Create());
        _mainUIContainter = GetLoadedWindow(AbstractSetup.KeyName(typeof(UIContainter))) as MainUIContainter;
        InterfaceNeighbours.Course.StartLoad += OnSceneLoadingStarted;
        InterfaceNeighbours.Course.Ready += OnSceneIsLoaded;
    }

    public void ShowWindow(AbstractSetup? setup)
    {
        if (setup is null || InterfaceNeighbours.Debug.TryBypassWindow(setup))
            return;
        if (InterfaceNeighbours.Course.IsSkippingNow)
        {
            (setup as ISkippable)?.Skip();
            return;
        }
        if (InterfaceNeighbours.Course.IsSceneLoading || !InterfaceNeighbours.Course.IsReady)
        {
            if (!setup.CreateWhileLoading)
            {
                _setupsToShow.Enqueue(setup);
                return;
            }
            PauseWindows(false);
            IsInterfaceRaycastsEnabled = true;
        }
        if (GetWindow(setup) is not { } element)
            return;
        element.Init(setup);
        if (element.IsDummyElement)
        {
            element.Close();
            return;
        }
        if (InterfaceNeighbours.Course.IsSceneLoading && !setup.CreateWhileLoading)
            return;
        if (element is IBaseWindow && !_windowCollection.HasAnyWindows)
        {
            InterfaceNeighbours.World.FinishAllDrops();
            InterfaceNeighbours.World.ResetBubblesTouchFocus();
        }
        if (element is IBaseWindow)
            OpenedWindows++;
        element.Show();
        SignalsContext.Dispatch(EventEnum.WindowOpen, setup.KeyName());
    }

    public void CloseWindow<TSetup>() where TSetup : AbstractSetup
    {
        if (GetLoadedWindow(AbstractSetup.KeyName(typeof(TSetup))) is not { } element)
            return;
        element.Close();
        if (element.IsReusable)
            return;
        RemoveLoadedElement(element);
        if (!element.IsDestroyed)
            element.Destroy();
    }

    public bool IsWindowSetuped<TSetup>() where TSetup : AbstractSetup =>
        _windowCollection.GetActiveWindow(AbstractSetup.KeyName(typeof(TSetup))) is not null;

    public void RemoveFromQueue<TSetup>() where TSetup : AbstractSetup => RemoveFromQueue(static setup => setup.GetType() == typeof(TSetup));

    public void RemoveFromQueue(Func<AbstractSetup, bool> isUnwanted) =>
        _setupsToShow = new Queue<AbstractSetup>(_setupsToShow.Where(setup => !isUnwanted(setup)));

    public void CloseAllWindows() => _windowCollection.RemoveAllWindows();

    /// <summary>Those that wait go as well, and the story moves on.</summary>
    public void DiscardAbsolutelyAllWindows()
    {
        UIQueue.SkipQueueByMigration();
        CloseAllWindows();
        _setupsToShow.Clear();
    }

    public void PauseWindows(bool isPaused) => _windowCollection.PauseWindows(isPaused);

    /// <summary>Shows what has waited so far. What one of these windows lets wait again stays for the next time.</summary>
    public void ShowQueuedWindows()
    {
        for (int count = _setupsToShow.Count; count > 0 && _setupsToShow.TryDequeue(out var setup); count--)
            ShowWindow(setup);
    }

    /// <summary>Loads what waits and what the rules and the settings name, so that it opens without a hitch.</summary>
    public void PreloadWindows()
    {
        var requests = _setupsToShow.Select(static setup => setup.KeyName()).Concat(JConfigWindowSetups.Instance.Preload);
        var preloaded = UILoader.Instance.PreloadWindows(
            [.. requests.Select(static key => new UIBundleAndPriority(key, UIBundleAndPriority.MAX_PRIORITY)), .. BundlesModel.Instance.UIBundlesToPreload]);
        foreach (var (key, element) in preloaded)
        {
            if (element.Alive() is { } alive)
                SetElementParent(alive, key);
        }
    }

    /// <summary>The element that will show the setup: the one there is, or a new one.</summary>
    public UIBaseElement? GetWindow(AbstractSetup setup)
    {
        string key = setup.KeyName();
        if (setup is Bubble)
        {
            Log.Error($"Don't load bubble {key} with InterfaceController! Use ObjectBubbleProcessor");
            return null;
        }
        if (!setup.AllowMultipleWindows)
        {
            GetLoadedWindow(key)?.CompleteClosing();
            if (GetLoadedWindow(key) is { } loaded)
                return loaded;
        }
        if (UILoader.Instance.LoadWindow(key) is not { } element)
        {
            Log.Error("Unknown WindowType requested from InterfaceController: " + key);
            return null;
        }
        if (element is IBaseUIButton button && setup is AbstractMainButtonElement buttonSetup)
            _mainUIContainter.Alive()?.AcceptUIButton(button, buttonSetup);
        else
            SetElementParent(element, key);
        if (!setup.AllowMultipleWindows)
            _loadedUIElements[key] = element;
        return element;
    }

    public UIBaseElement? GetLoadedWindow(string key) => _loadedUIElements.GetValueOrDefault(key).Alive();

    public static bool HasWindowForKey(string key) => UILoader.Instance.HasWindowForKey(key);

    public void RemoveLoadedElement(UIBaseElement element)
    {
        if (GetLoadedElementKey(element) is { Length: > 0 } key)
            _loadedUIElements.Remove(key);
    }

    /// <returns>Empty when it is not registered.</returns>
    public string GetLoadedElementKey(UIBaseElement element) =>
        _loadedUIElements.LastOrDefault(loaded => loaded.Value == element).Key ?? "";

    /// <summary>The stack is about to destroy a window.</summary>
    public void RemoveLoadedWindow(IBaseWindow window)
    {
        if (window is UIBaseElement { IsReusable: false } element)
            RemoveLoadedElement(element);
    }

    /// <summary>Windows call this themselves when shown.</summary>
    public void AddWindow(IBaseWindow window) => _windowCollection.AddWindow(window);

    /// <summary>Windows call this themselves when closed.</summary>
    public void RemoveWindow(IBaseWindow window) => _windowCollection.RemoveWindow(window);

    /// <summary>An open window, or a button of the main bar.</summary>
    public UIBaseElement? GetActiveWindow(string? setupKey)
    {
        if (!IsKey(setupKey))
            return null;
        return _windowCollection.GetActiveWindow(setupKey!) as UIBaseElement ?? _mainUIContainter.Alive()?.GetActiveButton(setupKey!) as UIBaseElement;
    }

    public bool IsTopActiveWindow(string? setupKey) =>
        IsKey(setupKey) && _windowCollection.GetTopActiveWindow()?.KeyName.Equals(setupKey, StringComparison.OrdinalIgnoreCase) == true;

    public void HideUploadSaveWindow() => (GetLoadedWindow("Info.UploadSave") as IUploadWindow)?.CompleteUpload();

    public void OnSceneLoadingStarted(string location)
    {
        _windowCollection.RemoveWindowsOnLoadingScene();
        PauseWindows(true);
    }

    public void OnSceneIsLoaded()
    {
        PauseWindows(false);
        if (!InterfaceNeighbours.Match3.IsLevelCurrent)
            ShowQueuedWindows();
    }

    /// <summary>Closes the top window; where there is none, asks whether to quit.</summary>
    public void BackButtonPressed()
    {
        if (!IsInterfaceRaycastsEnabled)
            return;
        if (IsMainUIActive)
            ShowWindow(ConfirmExit.Create(isSure =>
            {
                if (isSure)
                    InterfaceNeighbours.Course.QuitGame();
            }));
        else if (HasOpenWindows)
            _windowCollection.OnBackButtonPressed();
        else if (InterfaceNeighbours.Match3.IsLevelCurrent)
            InterfaceNeighbours.Match3.OnBackButtonPressed();
    }

    protected override void OnFrame()
    {
        if (Game.Current.Touches.WantsBack && !Time.IsHeld)
            BackButtonPressed();
    }

    protected override void OnQuit() => PauseWindows(true);

    protected override void OnDestroyed()
    {
        InterfaceNeighbours.Course.StartLoad -= OnSceneLoadingStarted;
        InterfaceNeighbours.Course.Ready -= OnSceneIsLoaded;
    }

    private static bool IsKey(string? setupKey)
    {
        if (!string.IsNullOrEmpty(setupKey))
            return true;
        Log.Error("GetActiveWindow string.IsNullOrEmpty(setupKey)");
        return false;
    }
}
