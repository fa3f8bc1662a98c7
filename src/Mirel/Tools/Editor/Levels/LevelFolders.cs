using System.Globalization;

namespace LevelEditor;

/// <summary>Where edited levels lie. One whose name is a number is a level of the game; all others are drafts, which never ship.</summary>
public static class LevelFolders
{
    private const string LevelsOfTheGame = "content/configs/match3/levels";

    /// <summary>The sources of the game; null where the program lies without them.</summary>
    public static string? Game { get; } = FindGame();

    public static string Drafts => Path.Combine([Storage.Root, .. PathConsts.LEVELS_PATH.Split('\\')]);

    public static bool IsOfTheGame(string name) => Game is not null && int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out _);

    public static string FolderOf(string name) => Path.Combine(Drafts, name);

    /// <summary>The level as the game reads it.</summary>
    public static string ExportOf(string name) => Path.Combine(IsOfTheGame(name) ? Game! : Drafts, $"{name}.json");

    public static bool Exists(string name) => IsOfTheGame(name) ? File.Exists(ExportOf(name)) : Directory.Exists(FolderOf(name));

    private static string? FindGame()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (Path.Combine(folder.FullName, LevelsOfTheGame) is var levels && Directory.Exists(levels))
                return levels;
        }
        return null;
    }
}
