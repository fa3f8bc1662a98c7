namespace LevelEditor;

/// <summary>The files of an edited level, in a folder with its name.</summary>
public static class PathConsts
{
    /// <summary>Its parts stand between backslashes on every system.</summary>
    public const string LEVELS_PATH = @"Configs\configs\match3\levels\LevelEditorData";

    public const string BOARD_FILE = "Board.data";
    public const string HISTORY_FILE = "History.data";
    public const string PROPERTIES_FILE = "Properties.json";
    public const string PREVIEW_FILE = "Preview.png";

    /// <summary>Only beside levels that hold what can't be drawn.</summary>
    public const string FOREIGN_FILE = "Level.json";
}
