/*
 * Hands what is set on it to its listeners through events; of all this, it keeps only the chosen
 * level's name.
 */
namespace LevelEditor;

/// <param name="Preview">Null until somebody wants to see it.</param>
public readonly record struct LevelInfo(string Name, Sprite? Preview, IReadOnlyList<string> Tags);

/// <summary>The list of levels to choose from.</summary>
public sealed class LoadLevelWindow
{
    public event Action<IReadOnlyList<LevelInfo>>? OnUpdate;

    public event Action<bool>? OnActiveStatusChanged;

    public event Action<LevelInfo>? OnCurrentLevelInfoChanged;

    public string? SelectedLevelName { get; set; }

    public IReadOnlyList<LevelInfo> Levels { set => OnUpdate?.Invoke(value); }

    public bool IsActive { set => OnActiveStatusChanged?.Invoke(value); }

    public LevelInfo CurrentLevelInfo
    {
        set
        {
            // Stored before the event, so that handlers already read the new name; setting
            // SelectedLevelName itself tells nobody.
            SelectedLevelName = value.Name;
            OnCurrentLevelInfoChanged?.Invoke(value);
        }
    }
}
