namespace UI.Setup.Message;

/// <summary>The player has reached a level.</summary>
public sealed class Levelup(int level, string levelName) : AbstractWindow
{
    /// <summary>From 1.</summary>
    public int Level { get; } = level;

    public string LevelName { get; } = levelName;

    public override bool AllowMultipleWindows => true;

    public override bool CloseOnLoading => false;

    public static Levelup Create(int level, string levelName) => new(level, levelName);
}
