namespace LevelEditor;

/// <summary>Plays the level that is being edited.</summary>
public interface ILevelEditorPlayer
{
    /// <exception cref="LevelFaultException">It can't be played.</exception>
    void BuildTestLevel(Board board, LevelSettings settings);

    void Play();

    void Stop();
}

public sealed class LevelStarter(ILevelEditorPlayer player, Board board, LevelSettings settings, SaveController saveController)
{
    /// <summary>Why the level can't be played.</summary>
    public event Action<string, Match3.IntVector2?>? OnRefused;

    public void Play()
    {
        if (!saveController.SaveBeforePlay())
            return;
        try
        {
            player.BuildTestLevel(board, settings);
        }
        catch (LevelFaultException e)
        {
            OnRefused?.Invoke(e.Message, e.Cell);
            return;
        }
        player.Play();
    }
}
