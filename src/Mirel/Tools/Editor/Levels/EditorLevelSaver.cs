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
        string text = Export(board, settings);
        string path = LevelFolders.ExportOf(settings.LevelName.Trim());
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string whole = path + ".new";
        File.WriteAllText(whole, text);
        File.Move(whole, path, overwrite: true);
    }

    /// <exception cref="LevelFaultException">The game would not read it.</exception>
    public static JConfigTiledLevel Convert(Board board, LevelSettings settings) => Read(Export(board, settings));

    /// <summary>The level, sound or not, when it holds what the board can't; else null.</summary>
    /// <param name="isCopy">There will be no other file that has the rest of the opened one.</param>
    /// <exception cref="InvalidDataException">There is nothing to write.</exception>
    public static string? WriteForeign(Board board, LevelSettings settings, bool isCopy = false) =>
        Opened is { ForeignTiles.Count: > 0 } || (isCopy && Opened is not null) ? Write(new EditorToTiledLevelConverter(board, settings, Opened)) : null;

    private static string Write(EditorToTiledLevelConverter converter)
    {
        var drawn = converter.GetConfig();
        return Opened?.Merge(drawn) ?? LevelFileText.Write(drawn);
    }

    private static JConfigTiledLevel Read(string text) => JsonConvert.DeserializeObject<JConfigTiledLevel>(text)!;

    private static string Export(Board board, LevelSettings settings)
    {
        var converter = new EditorToTiledLevelConverter(board, settings, Opened);
        string text;
        try
        {
            text = Write(converter);
        }
        catch (InvalidDataException e)
        {
            throw new LevelFaultException(e.Message, null);
        }
        // With all that can't be drawn: gates are a target, too.
        var level = Read(text);
        if (LevelCheck.Check(settings.LevelName, level) is [var fault, ..])
            throw new LevelFaultException(fault.Problem, fault.Cell is { } cell ? converter.Frame.CellAt(cell.x + cell.y * level.Width) : null);
        return text;
    }

    protected override void OnCreated()
    {
        M3LevelEditor.LevelEditorSaver = this;
        Opened = null;
    }
}
