namespace UI.Setup.Message;

/// <summary>The player has reached a level.</summary>
/// <param name="firstLevel">Of those that were reached since the last window.</param>
public sealed class Levelup(int level, string levelName, int firstLevel) : AbstractWindow
{
    public int FirstLevel { get; } = firstLevel;

    /// <summary>From 1.</summary>
    public int Level { get; } = level;

    public string LevelName { get; } = levelName;

    public override bool AllowMultipleWindows => true;

    public override bool CloseOnLoading => false;

    public static Levelup Create(int level, string levelName, int? firstLevel = null) => new(level, levelName, firstLevel ?? level);
}
