using Microsoft.Extensions.DependencyInjection;

namespace LevelEditor;

/// <summary>The editor in place of the game: <c>--editor</c>, or <c>--editor LEVEL</c>. Nothing of the player is loaded or saved.</summary>
public static class EditorStart
{
    private const string Option = "--editor";
    private const string EditorScene = "level_editor";

    public static bool IsWanted => CommandLine.Has(Option);

    /// <summary>To be opened at the start.</summary>
    public static string? WantedLevel => CommandLine.Value(Option) is { } level && !level.StartsWith('-') ? level : null;

    public static ServiceProvider Open()
    {
        var services = GameServices.Bind();
        ConfigManager.SetReady();
        Game.Current.Scenes.Load(EditorScene);
        return services;
    }
}
