using Engine;
using Match3;

namespace LevelEditor;

/// <summary>Writes the level as the game reads it.</summary>
public interface ILevelEditorSaver
{
    /// <exception cref="LevelFaultException">The game would not read it.</exception>
    void Save(Board board, LevelSettings settings);
}

/// <summary>The game would not read the level, or could not play it.</summary>
/// <param name="cell">Of the editor's board; null when the fault lies nowhere on it.</param>
public sealed class LevelFaultException(string message, IntVector2? cell) : Exception(message)
{
    public IntVector2? Cell => cell;
}

public sealed class EditorLevelSaver : Component, ILevelEditorSaver
{
    /// <summary>The level file that is being edited; null for a new level.</summary>
    public static OpenedLevel? Opened { get; set; }

    public void Save(Board board, LevelSettings settings)
    {
        var level = Convert(board, settings);
        string path = LevelFolders.ExportOf(settings.LevelName.Trim());
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string whole = path + ".new";
        File.WriteAllText(whole, Opened?.Merge(level) ?? LevelFileText.Write(level));
        File.Move(whole, path, overwrite: true);
    }

    /// <exception cref="LevelFaultException">The game would not read it.</exception>
    public static JConfigTiledLevel Convert(Board board, LevelSettings settings)
    {
        var converter = new EditorToTiledLevelConverter(board, settings, Opened);
        JConfigTiledLevel level;
        try
        {
            level = converter.GetConfig();
        }
        catch (InvalidDataException e)
        {
            throw new LevelFaultException(e.Message, null);
        }
        if (LevelCheck.Check(settings.LevelName, level) is [var fault, ..])
            throw new LevelFaultException(fault.Problem, fault.Cell is { } cell ? converter.Frame.CellAt(cell.x + cell.y * level.Width) : null);
        return level;
    }

    protected override void OnCreated()
    {
        M3LevelEditor.LevelEditorSaver = this;
        Opened = null;
    }
}
