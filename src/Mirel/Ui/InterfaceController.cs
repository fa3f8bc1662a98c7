using System.Numerics;
using Engine;
using Kernova.UI.Setup;
using Mirel.Economy;
using UI.Setup;
using UI.Setup.Bubbles;
using UI.Setup.Choice;
using UI.Setup.Error;
using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>
/// The one place where windows are opened: <c>InterfaceController.Instance.ShowWindow(ConfirmExit.Create(…))</c>. While a
/// scene loads, those that can wait do. It also owns the canvases, the main bar's buttons and the back key.
/// </summary>
public sealed class InterfaceController : MBSingleton<InterfaceController>
{
    [Authored] private Camera? _interfaceCamera;

    /// <summary>For elements with a canvas of their own, such as the main bar.</summary>
    [Authored] private SceneObject? _noCanvasHolder;

    [Authored] private SceneObject? _canvasCommon;
    [Authored] private SceneObject? _canvasOnTop;
    [Authored] private SceneObject? _flyingObjectCanvas;

    /// <summary>By key. Windows of which there can be several are not in here.</summary>
    private readonly Dictionary<string, UIBaseElement> _loadedUIElements = [];

    private readonly UIWindowStack _windowCollection = new();
    private MainUIContainter? _mainUIContainter;
    private Queue<AbstractSetup> _setupsToShow = [];

    [AlwaysAlive]
    public Camera? InterfaceCamera => _interfaceCamera.Alive();

    [AlwaysAlive]
    public Canvas? WindowCanvas => _canvasCommon.Alive()?.Get<Canvas>();

    /// <summary>There are open windows, or some that wait for the end of a loading.</summary>
    public bool HasActiveWindows => _windowCollection.HasAnyWindows || _setupsToShow.Any(static setup => setup is AbstractWindow);

    public bool CanShowAsyncBubble => _windowCollection.GetTopActiveWindow() is not { } top || Neighbours.Story.IsCutscene(top);

    public bool IsMainUIActive => PanelsVisiblityManager.Instance.IsActive;

    public bool IsTimePaused => Time.Scale == 0;

    public bool IsInterfaceRaycastsEnabled
    {
        get => RaycasterOf(_canvasCommon) is { IsRaycastsEnabled: true };
        set => EnableRaycasts(_canvasCommon, value);
    }

    public bool IsPriorityInterfaceRaycastsEnabled
    {
        get => RaycasterOf(_canvasOnTop) is { IsRaycastsEnabled: true };
        set => EnableRaycasts(_canvasOnTop, value);
    }

    /// <summary>In units of the interface.</summary>
    public Vector2 CanvasResolution => _canvasCommon.Alive()?.Area?.Size ?? Engine.InterfaceCamera.ScreenSize;

    /// <summary>Opens the main bar. Called once, when the game can show something.</summary>
    public void InitInterface()
    {
        ShowWindow(UIContainter.Create());
        _mainUIContainter = GetLoadedWindow(AbstractSetup.KeyName(typeof(UIContainter))) as MainUIContainter;
        Neighbours.Course.StartLoad += OnSceneLoadingStarted;
        Neighbours.Course.Ready += OnSceneIsLoaded;
    }

    public void ShowWindow(AbstractSetup? setup)
    {
        if (setup is null || Neighbours.Debug.TryBypassWindow(setup))
            return;
        if (Neighbours.Course.IsSkippingNow)
        {
            (setup as ISkippable)?.Skip();
            return;
        }
        if (Neighbours.Course.IsSceneLoading || !Neighbours.Course.IsReady)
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
        if (Neighbours.Course.IsSceneLoading && !setup.CreateWhileLoading)
            return;
        if (element is IBaseWindow && !_windowCollection.HasAnyWindows)
        {
            Neighbours.World.FinishAllDrops();
            Neighbours.World.ResetBubblesTouchFocus();
        }
        element.Show();
        Neighbours.Features.WindowOpened(setup.KeyName());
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

    public void RemoveFromQueue<TSetup>() where TSetup : AbstractSetup =>
        _setupsToShow = new Queue<AbstractSetup>(_setupsToShow.Where(static setup => setup.GetType() != typeof(TSetup)));

    public void CloseAllWindows() => _windowCollection.RemoveAllWindows();

    /// <summary>Those that wait go as well, and the story moves on.</summary>
    public void DiscardAbsolutelyAllWindows()
    {
        Neighbours.Story.SkipQueueByMigration();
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

    /// <summary>Loads what waits and what the rules name, so that it opens without a hitch.</summary>
    public void PreloadWindows()
    {
        var requests = _setupsToShow.Select(static setup => setup.KeyName()).Concat(JConfigWindowSetups.Instance.Preload);
        var preloaded = UILoader.Instance.PreloadWindows([.. requests.Select(static key => new UIBundleAndPriority(key, UIBundleAndPriority.MAX_PRIORITY))]);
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

    /// <summary>Shows or hides a button of the main bar.</summary>
    public UIBaseElement? ShowUIButton(AbstractMainButtonElement? setup, bool isShow)
    {
        if (setup is null)
            return null;
        if (_mainUIContainter.Alive() is not { } bar)
            return Report("ShowUIButtonIfNeed: mainUIContainter is null");
        string name = setup.GetType().Name;
        if (!bar.IsPlaceForButtonReserved(name))
            return Report($"No reserveed place for button {name}, please check config 'ui/main_ui_container'");
        bool isKnown = _loadedUIElements.ContainsKey(setup.KeyName());
        var element = GetLoadedWindow(setup.KeyName());
        if (!isShow && !isKnown)
            return null;
        if (isShow && !isKnown)
            element = GetUIButton(setup);
        else if (isShow)
            element?.Show();
        else if (setup.IsRemoveOnHide && element is not null)
            RemoveUIButton(element);
        else
            element?.Close();
        return element ?? Report($" is null, Exist: {isKnown}, isShow: {isShow}");
    }

    public UIBaseElement? GetUIButton(AbstractMainButtonElement? setup)
    {
        if (setup is null || GetWindow(setup) is not { } element)
            return null;
        element.Init(setup);
        element.Show();
        return element;
    }

    /// <summary>A reusable one stays.</summary>
    public void RemoveUIButton(UIBaseElement element)
    {
        if (element.IsReusable)
            return;
        RemoveLoadedElement(element);
        element.Destroy();
    }

    /// <summary>Each call makes a new one.</summary>
    public static IBubble? CreateBubble(Bubble setup)
    {
        string key = setup.KeyName();
        if (UILoader.Instance.LoadWindow(key) is not IBubble bubble)
        {
            Log.Error("Can't load bubble for key " + key);
            return null;
        }
        bubble.Init(setup);
        bubble.Show();
        return bubble;
    }

    public bool IsPlaceForButtonReserved(string setupName)
    {
        if (_mainUIContainter.Alive() is { } bar)
            return bar.IsPlaceForButtonReserved(setupName);
        Log.Error($"(mainUIContainter == null) while asking for IsPlaceForButtonReserved({setupName})");
        return false;
    }

    public bool IsPlaceForAdvertisementButtonReserved() => IsPlaceForButtonReserved("AdvertisementButton");

    /// <summary>An open window, or a button of the main bar.</summary>
    public UIBaseElement? GetActiveWindow(string? setupKey)
    {
        if (!IsKey(setupKey))
            return null;
        return _windowCollection.GetActiveWindow(setupKey!) as UIBaseElement ?? _mainUIContainter.Alive()?.GetActiveButton(setupKey!) as UIBaseElement;
    }

    public bool IsTopActiveWindow(string? setupKey) =>
        IsKey(setupKey) && _windowCollection.GetTopActiveWindow()?.KeyName.Equals(setupKey, StringComparison.InvariantCultureIgnoreCase) == true;

    /// <summary>Shows the buttons over the world, unless a window or a match-3 level keeps them away.</summary>
    public void ShowMainUI(bool isShow, bool force)
    {
        if (Neighbours.Match3.IsLevelCurrent)
        {
            Neighbours.Match3.Open();
            isShow = false;
        }
        else
        {
            Neighbours.Match3.CloseInterface();
            if (isShow && HasActiveWindows)
                return;
        }
        if (!_mainUIContainter.IsAlive())
            return;
        if (!isShow)
        {
            PanelsVisiblityManager.Instance.HideMainUI();
        }
        else if (force || !Neighbours.Course.IsSceneLoading)
        {
            PanelsVisiblityManager.Instance.ShowMainUI();
            Neighbours.Features.ProcessAutoShowingWindows();
        }
    }

    public void HideMainUI() => ShowMainUI(false, false);

    /// <summary>Gives the player the game back, or takes it away on behalf of somebody.</summary>
    public static void ToggleGameInteractions(bool enable, object blocker)
    {
        Instance.ShowMainUI(enable, force: false);
        if (enable)
            Neighbours.World.WorldInteractionEnableBy(blocker);
        else
            Neighbours.World.WorldInteractionDisableBy(blocker);
    }

    public void ShowCanvas(bool visible)
    {
        foreach (var canvas in (ReadOnlySpan<SceneObject?>)[_canvasCommon, _canvasOnTop])
        {
            if (canvas.Alive() is { } alive)
                alive.Active = visible;
        }
    }

    public void TimePause(bool isPaused) => Time.Scale = isPaused ? 0 : 1;

    /// <summary>Components of one kind under a touch, topmost first.</summary>
    public static IEnumerable<T> GetRaycastedUI<T>(ExtendedGraphicRaycaster raycaster, TouchEvent touch) where T : class =>
        raycaster.FindAll(touch).Select(static hit => hit.Target.Alive()?.Get<T>()).OfType<T>();

    /// <summary>Lies over everything from now on, where it is.</summary>
    public void AddFlyingObject(SceneObject flying) => flying.SetParent(_flyingObjectCanvas, keepWorld: true);

    /// <summary>A share of the screen in units of the interface, from the lower left.</summary>
    public Vector2 ViewportToScreen(Vector2 viewport) => viewport * CanvasResolution;

    public Vector3 WorldToScreen(Vector3 world, float z)
    {
        var viewport = MainCamera?.WorldToViewport(world) ?? default;
        return new Vector3(ViewportToScreen(new Vector2(viewport.X, viewport.Y)), z);
    }

    public void ShowNotEnoughWindow(object? trackingData, TokenPriceCurrency price)
    {
        if (price.IsCrystal)
            ShowNotEnoughCrystalsWindow(trackingData, price.Value);
        else if (price.IsCoin)
            ShowNotEnoughCoinsWindow();
    }

    /// <summary>Leads on to the bank.</summary>
    public void ShowNotEnoughCrystalsWindow(object? trackingData, int crystals)
    {
        int shortage = crystals - Neighbours.Bank.CrystalsCount;
        ShowWindow(NotEnoughCrystals.Create(() => Neighbours.Bank.ExecuteShortage(trackingData, shortage)));
    }

    public void ShowNotEnoughCoinsWindow() => ShowWindow(NotEnoughCoins.Create(Neighbours.Bank.ShowCoinsInfo));

    public static void ShowErrorMessage(string text, Vector3 position) => Neighbours.Messages.ShowNotification(text, position);

    public static void ShowEnergySpentMessage(int count, Vector3 position) => Neighbours.Messages.ShowEnergySpent(count, position);

    public void HideUploadSaveWindow() => (GetLoadedWindow("Info.UploadSave") as IUploadWindow)?.CompleteUpload();

    public void OnSceneLoadingStarted(string location)
    {
        _windowCollection.RemoveWindowsOnLoadingScene();
        PauseWindows(true);
    }

    public void OnSceneIsLoaded()
    {
        PauseWindows(false);
        if (!Neighbours.Match3.IsLevelCurrent)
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
                    Neighbours.Course.QuitGame();
            }));
        else if (HasActiveWindows)
            _windowCollection.OnBackButtonPressed();
        else if (Neighbours.Match3.IsLevelCurrent)
            Neighbours.Match3.OnBackButtonPressed();
    }

    protected override void OnFrame()
    {
        if (Game.Current.Touches.WantsBack)
            BackButtonPressed();
    }

    protected override void OnQuit() => PauseWindows(true);

    protected override void OnDestroyed()
    {
        Neighbours.Course.StartLoad -= OnSceneLoadingStarted;
        Neighbours.Course.Ready -= OnSceneIsLoaded;
    }

    private static ExtendedGraphicRaycaster? RaycasterOf(SceneObject? canvas) => canvas.Alive()?.Get<ExtendedGraphicRaycaster>();

    private static void EnableRaycasts(SceneObject? canvas, bool enabled)
    {
        if (RaycasterOf(canvas) is { } raycaster)
            raycaster.IsRaycastsEnabled = enabled;
    }

    private static bool IsKey(string? setupKey)
    {
        if (!string.IsNullOrEmpty(setupKey))
            return true;
        Log.Error("GetActiveWindow string.IsNullOrEmpty(setupKey)");
        return false;
    }

    private UIBaseElement? Report(string fault)
    {
        BugTrack.NotifyError(BugData.Get(this).Add(fault));
        return null;
    }

    private void SetElementParent(UIBaseElement element, string key)
    {
        var parent = element.Get<Canvas>() is not null ? _noCanvasHolder
            : JConfigWindowSetups.Instance.OnTop.Contains(key) ? _canvasOnTop
            : _canvasCommon;
        element.Owner.SetParent(parent.Alive());
    }
}
