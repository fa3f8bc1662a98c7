/*
 * Wraps another window collection and holds no state beyond that reference: commands are logged
 * first and then forwarded, so an entry records the request, not its outcome, while queries pass
 * through unlogged.
 */
namespace Kernova.UI;

/// <summary>Writes to the log what happens to the open windows, and hands every call on.</summary>
public sealed class UIWindowCollectionLogger(IWindowCollection instance) : IWindowCollection
{
    public bool HasAnyWindows => instance.HasAnyWindows;

    public void AddWindow(IBaseWindow? window)
    {
        // Null and duplicate windows are logged too, as the wrapped collection judges them only
        // afterwards.
        Log.Debug("Add window", window);
        instance.AddWindow(window);
    }

    public void RemoveWindow(IBaseWindow window)
    {
        Log.Debug("Remove window", window);
        instance.RemoveWindow(window);
    }

    public void RemoveAllWindows()
    {
        Log.Debug("Remove all windows");
        instance.RemoveAllWindows();
    }

    public void RemoveWindowsOnLoadingScene()
    {
        Log.Debug("Remove the windows that end with the scene");
        instance.RemoveWindowsOnLoadingScene();
    }

    public void PauseWindows(bool isPaused)
    {
        Log.Debug(isPaused ? "Pause windows" : "Go on with windows");
        instance.PauseWindows(isPaused);
    }

    public void OnBackButtonPressed()
    {
        // Read before the call, which may close this window. UIWindowStack first drops destroyed
        // windows from the top, so the key can reach a lower one than logged.
        Log.Debug("Back key for", GetTopActiveWindow());
        instance.OnBackButtonPressed();
    }

    public IBaseWindow? GetActiveWindow(string setupKey) => instance.GetActiveWindow(setupKey);

    public IBaseWindow? GetTopActiveWindow() => instance.GetTopActiveWindow();
}
