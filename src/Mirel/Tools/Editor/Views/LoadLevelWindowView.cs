/*
 * Lists the levels and passes clicks on as events. Enabling the window raises UpdateRequest, and
 * UpdateLevelsInfo then rebuilds the entries and proposes the first level. A choice only goes out
 * as OnLevelSelectChanged; nothing is marked until SetSelectedLevel is called with the level to
 * show. Deleting takes two clicks with no selection in between.
 */
namespace LevelEditor;

/// <summary>The list of levels, with a picture and the tags of the chosen one.</summary>
public sealed class LoadLevelWindowView : Component
{
    [Authored] private Button _close;
    [Authored] private Button _delete;
    [Authored] private Text _deleteLabel;
    [Authored] private Button _open;
    [Authored] private Image _preview;
    [Authored] private Text _tags;
    [Authored] private SceneObject _list;
    [Authored] private LevelInfoView _entry;

    private readonly List<LevelInfoView> _entries = [];
    /// <summary>
    /// Set by the first click on delete. SetSelectedLevel clears it, so a first click meant for one
    /// level can't delete the next one chosen.
    /// </summary>
    private bool _isDeletionMeant;

    public event Action? UpdateRequest;

    public event Action<LevelInfo>? OnLevelSelectChanged;

    public event Action? OnLoadButtonClick;

    public event Action? OnDeleteButtonClick;

    public event Action? OnCloseButtonClick;

    public void UpdateLevelsInfo(IReadOnlyList<LevelInfo> levels)
    {
        ClearLevelList();
        foreach (var level in levels)
        {
            var entry = _entry.Copy(_list);
            (entry.Owner.Active, entry.Name) = (true, level.Name);
            // Each turn of foreach has its own level, so the handler keeps the right one.
            entry.OnClick += () => ChangeSelectedLevel(level);
            _entries.Add(entry);
        }
        (_open.Interactable, _delete.Interactable) = (levels.Count > 0, levels.Count > 0);
        // The first level is proposed to listeners; an empty list has nothing to propose, so the
        // view is cleared directly.
        if (levels.Count > 0)
            ChangeSelectedLevel(levels[0]);
        else
            SetSelectedLevel(default);
    }

    public void ChangeSelectedLevel(LevelInfo level) => OnLevelSelectChanged?.Invoke(level);

    /// <summary>
    /// A default LevelInfo means that nothing is chosen: the picture is switched off, missing tags
    /// read as none, and without a name there is nothing to delete.
    /// </summary>
    public void SetSelectedLevel(LevelInfo info)
    {
        (_preview.Sprite, _preview.Enabled) = (info.Preview, info.Preview is not null);
        _tags.Value = string.Join(", ", info.Tags ?? []);
        // Entries are matched by name, so two with the same name would both be framed.
        foreach (var entry in _entries)
            entry.IsChosen = entry.Name == info.Name;
        // Overrides what UpdateLevelsInfo set: levels that LevelFolders counts as the game's own
        // can't be deleted.
        _delete.Interactable = info.Name is not null && !LevelFolders.IsOfTheGame(info.Name);
        AskBeforeDeletion(false);
    }

    public void SetActive(bool value) => Owner.Active = value;

    public void ClearLevelList()
    {
        foreach (var entry in _entries)
            entry.Owner.Destroy();
        _entries.Clear();
    }

    protected override void OnCreated()
    {
        _close.Click.Add(() => OnCloseButtonClick?.Invoke());
        _delete.Click.Add(Delete);
        _open.Click.Add(() => OnLoadButtonClick?.Invoke());
    }

    /// <summary>
    /// Asks for the list each time the window is enabled, so levels saved meanwhile can appear.
    /// </summary>
    protected override void OnEnabled() => UpdateRequest?.Invoke();

    /// <summary>Only the second click deletes.</summary>
    private void Delete()
    {
        if (_isDeletionMeant)
            OnDeleteButtonClick?.Invoke();
        else
            AskBeforeDeletion(true);
    }

    /// <summary>
    /// The flag and the label change together, so the button always says what its next click does.
    /// </summary>
    private void AskBeforeDeletion(bool isAsking) => (_isDeletionMeant, _deleteLabel.Value) = (isAsking, isAsking ? "Delete for good?" : "Delete");
}

public sealed class LevelInfoView : Component
{
    [Authored] private Text _label;
    [Authored] private Button _button;
    [Authored] private SceneObject _frame;

    public event Action? OnClick;

    public string Name
    {
        get => _label.Value;
        set => _label.Value = value;
    }

    /// <summary>
    /// Only switches the frame; that a single entry is framed is up to SetSelectedLevel.
    /// </summary>
    public bool IsChosen { set => _frame.Active = value; }

    protected override void OnCreated() => _button.Click.Add(() => OnClick?.Invoke());
}
