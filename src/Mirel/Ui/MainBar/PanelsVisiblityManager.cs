namespace Kernova.UI;

public interface IConfiguratedUIPanel
{
    /// <summary>The name by which the rules know it.</summary>
    string Id { get; }
}

/// <summary>A feature's part of the main bar.</summary>
public interface IMainUIPanel : IConfiguratedUIPanel
{
    void InitPanel();

    void SetActiveInInterface(bool isNeedShow, UIPanelState state);
}

[Flags]
public enum UIPanelState : byte
{
    None = 0,

    /// <summary>It shows, but can't be pressed.</summary>
    Passive = 1,
    NoCoin = 2,
}

/// <summary>Hides the panels of the main bar under a window, but for those that the rules name for it.</summary>
public sealed class PanelsVisiblityManager : MBSingleton<PanelsVisiblityManager>
{
    /// <summary>In order of registration.</summary>
    private readonly OrderedDictionary<string, IMainUIPanel> _panels = [];

    private JConfigPanelsVisiblity? _config;

    /// <summary>With <see cref="IsActive"/>, after every change of all panels.</summary>
    public event Action<bool>? OnActivityChange;

    /// <summary>The main bar as a whole shows.</summary>
    public bool IsActive { get; private set; }

    public void RegisterPanel(IMainUIPanel panel) => RegisterPanelById(panel.Id, panel);

    public void RegisterPanelById(string id, IMainUIPanel panel)
    {
        if (!_panels.TryAdd(id, panel))
            Log.Error("Panel with such id already registered in panels visibility manager " + id);
    }

    /// <summary>After all panels have been registered. Without rules they keep their state when windows open.</summary>
    public void Init(JConfigPanelsVisiblity? rules)
    {
        _config = rules;
        foreach (var panel in _panels.Values.Distinct())
        {
            try
            {
                panel.InitPanel();
            }
            catch (Exception e)
            {
                BugTrack.NotifyException(e, GetType(), "Exception while starting interface!");
            }
        }
    }

    public void ShowMainUI() => SetAll(true);

    public void HideMainUI() => SetAll(false);

    public void OnShowWindow(string setupKey)
    {
        if (_config is null || InterfaceNeighbours.Course.IsSceneLoading || UILoader.Instance.ErrorLoadingInterfaceBundles)
            return;
        HideMainUI();
        foreach (string entry in _config.Windows.Find(rule => rule.SetupName == setupKey)?.Panels ?? [])
        {
            string[] parts = entry.Split('|', 2);
            if (_panels.TryGetValue(parts[0], out var panel))
                panel.SetActiveInInterface(true, ReadState(parts.ElementAtOrDefault(1) ?? ""));
        }
    }

    /// <summary>Between two windows every panel shows for a moment: owners show and hide their buttons then, and load none.</summary>
    public void OnHideWindow(string setupKey)
    {
        if (_config is not null)
            SetAll(!InterfaceNeighbours.Course.IsSceneLoading);
    }

    private static UIPanelState ReadState(string parameters) =>
        (parameters.Contains("passive", StringComparison.Ordinal) ? UIPanelState.Passive : UIPanelState.None)
        | (parameters.Contains("nocoin", StringComparison.Ordinal) ? UIPanelState.NoCoin : UIPanelState.None);

    private void SetAll(bool isShown)
    {
        IsActive = isShown;
        foreach (var panel in _panels.Values)
            panel.SetActiveInInterface(isShown, UIPanelState.None);
        OnActivityChange?.Invoke(isShown);
    }
}
