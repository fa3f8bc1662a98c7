namespace Kernova.UI;

/// <summary>The open windows.</summary>
public interface IWindowCollection
{
    bool HasAnyWindows { get; }

    void AddWindow(IBaseWindow? window);

    void RemoveWindow(IBaseWindow window);

    void RemoveAllWindows();

    void RemoveWindowsOnLoadingScene();

    void PauseWindows(bool isPaused);

    void OnBackButtonPressed();

    /// <summary>The topmost window of this key.</summary>
    IBaseWindow? GetActiveWindow(string setupKey);

    IBaseWindow? GetTopActiveWindow();
}

/// <summary>
/// Only the top window shows; closing it shows the one below again. While there is any, the world is blocked and the game's
/// time stands still. Windows call back into this in the middle of a change, hence the marks of what is in process.
/// </summary>
public sealed class UIWindowStack : IWindowCollection
{
    private readonly Queue<IBaseWindow> _incomingWindows = [];

    /// <summary>The top one comes last.</summary>
    private readonly List<IBaseWindow> _windows = [];

    /// <summary>Closed reusable windows, oldest first. Open ones are not in here.</summary>
    private readonly List<IBaseWindow> _cachedWindows = [];

    private bool _isPaused;
    private bool _isHideActiveWindowInProcess;
    private bool _isShowingNewWindows;

    public bool HasAnyWindows => _windows.Exists(static window => !IsNull(window));

    public void AddWindow(IBaseWindow? window)
    {
        if (IsNull(window) || _incomingWindows.Contains(window!))
            return;
        if (!window!.IsAvailable)
        {
            DestroyWindow(window);
        }
        else if (!_windows.Contains(window))
        {
            _cachedWindows.Remove(window);
            _incomingWindows.Enqueue(window);
            ShowIncomingWindows();
            OptimizeCachedWindows();
        }
        else if (window.IsSelfAttachable)
        {
            ShowCurrentWindow();
        }
        else
        {
            Log.Error($"Windows stack[{_windows.Count}] already contains window {window}");
        }
    }

    public void RemoveWindow(IBaseWindow window)
    {
        if (RemoveIncoming(window))
        {
            DestroyWindow(window);
            return;
        }
        if (!_windows.Contains(window))
            return;
        var top = GetTopActiveWindow();
        if (top == window && !IsNull(window))
            HideActiveWindow();
        _windows.Remove(window);
        RemoveNullWindows();
        var next = GetTopActiveWindow();
        DestroyWindow(window);
        // Whoever was told of the end may have opened another window, which shows already.
        if (next == top || GetTopActiveWindow() != next)
            return;
        EnableInteractionsWithGame(!HasAnyWindows);
        ShowActiveWindow();
    }

    public void RemoveAllWindows()
    {
        CloseAll(_windows.AsEnumerable().Reverse());
        CloseIncoming();
    }

    public void RemoveWindowsOnLoadingScene()
    {
        CloseAll(_windows.AsEnumerable().Reverse().Where(static window => !IsNull(window) && window.IsClosedOnLoadingScene));
        CloseIncoming();
    }

    /// <summary>While paused no window shows.</summary>
    public void PauseWindows(bool isPaused)
    {
        // Without a window the game gets the player back in any case: one may have come and gone while a scene was loading.
        if (_isPaused == isPaused && (isPaused || _windows.Count > 0))
            return;
        _isPaused = isPaused;
        if (_windows.Count == 0)
        {
            if (!isPaused)
                EnableInteractionsWithGame(!HasAnyWindows);
        }
        else if (isPaused)
        {
            HideActiveWindow();
            EnableInteractionsWithGame(false);
        }
        else
        {
            ShowCurrentWindow();
        }
    }

    public void OnBackButtonPressed()
    {
        if (RemoveNullWindows())
            EnableInteractionsWithGame(!HasAnyWindows);
        GetTopActiveWindow()?.OnBackButtonPressed();
    }

    public IBaseWindow? GetActiveWindow(string setupKey) => _windows.FindLast(window => !IsNull(window) && window.KeyName == setupKey);

    public IBaseWindow? GetTopActiveWindow() => _windows.Count > 0 ? _windows[^1] : null;

    private static bool IsNull(IBaseWindow? window) => window is null or { IsDestroyed: true };

    /// <summary>A window that is added while another one shows itself comes right after it.</summary>
    private void ShowIncomingWindows()
    {
        while (!_isShowingNewWindows && _incomingWindows.Count > 0)
        {
            _isShowingNewWindows = true;
            try
            {
                // One that is on its way out would come back later.
                if (GetTopActiveWindow() is { IsDestroyed: false } top)
                    top.CompleteClosing();
                HideActiveWindow();
                if (_incomingWindows.TryDequeue(out var next))
                    _windows.Add(next);
                ShowCurrentWindow();
            }
            finally
            {
                _isShowingNewWindows = false;
            }
        }
    }

    private void ShowCurrentWindow()
    {
        EnableInteractionsWithGame(!HasAnyWindows);
        ShowActiveWindow();
    }

    private void ShowActiveWindow()
    {
        if (_isHideActiveWindowInProcess || _isPaused)
            return;
        RemoveNullWindows();
        GetTopActiveWindow()?.OnShow();
    }

    private void HideActiveWindow()
    {
        RemoveNullWindows();
        _isHideActiveWindowInProcess = true;
        try
        {
            GetTopActiveWindow()?.OnHide();
        }
        finally
        {
            _isHideActiveWindowInProcess = false;
        }
    }

    private void DestroyWindow(IBaseWindow window)
    {
        if (IsNull(window))
            return;
        if (!window.IsReusable)
        {
            InterfaceController.Instance.RemoveLoadedWindow(window);
            window.Destroy();
        }
        else if (!_cachedWindows.Contains(window))
        {
            _cachedWindows.Add(window);
        }
    }

    /// <summary>Keeps the first ones that were closed; preloaded ones are not counted.</summary>
    private void OptimizeCachedWindows()
    {
        var rules = JConfigWindowSetups.Instance;
        int count = 0;
        for (int i = 0; i < _cachedWindows.Count; i++)
        {
            var window = _cachedWindows[i];
            if (!IsNull(window) && (rules.Preload.Contains(window.KeyName) || ++count <= rules.MaxCachedWindows))
                continue;
            _cachedWindows.RemoveAt(i--);
            if (!IsNull(window))
                window.Destroy();
        }
    }

    /// <returns>There was one on top.</returns>
    private bool RemoveNullWindows()
    {
        bool hasRemoved = false;
        while (_windows.Count > 0 && IsNull(_windows[^1]))
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Null window found in stack!"));
            _windows.RemoveAt(_windows.Count - 1);
            hasRemoved = true;
        }
        return hasRemoved;
    }

    private bool RemoveIncoming(IBaseWindow window)
    {
        if (!_incomingWindows.Contains(window))
            return false;
        IBaseWindow[] others = [.. _incomingWindows.Where(waiting => waiting != window)];
        _incomingWindows.Clear();
        foreach (var other in others)
            _incomingWindows.Enqueue(other);
        return true;
    }

    private static void CloseAll(IEnumerable<IBaseWindow> windows)
    {
        foreach (var window in windows.ToArray())
        {
            if (!IsNull(window))
                window.Close();
        }
    }

    private void CloseIncoming()
    {
        IBaseWindow[] waiting = [.. _incomingWindows];
        CloseAll(waiting);
        foreach (var window in waiting)
            RemoveIncoming(window);
    }

    /// <param name="isEnabled">No window is open.</param>
    private static void EnableInteractionsWithGame(bool isEnabled)
    {
        var controller = InterfaceController.Instance;
        controller.ShowCanvas(!isEnabled);
        controller.TimePause(!isEnabled);
        if (InterfaceNeighbours.Course.IsSceneLoading || !InterfaceNeighbours.Course.IsReady)
            return;
        var world = InterfaceNeighbours.World;
        world.IsWorldInteractionEnabled = isEnabled;
        controller.ShowMainUI(isEnabled && !world.HasWorldInteractionOccupants, force: false);
        if (!isEnabled)
            world.AbortMovement();
    }
}
