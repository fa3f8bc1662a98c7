namespace Scripts.Scripting;

/// <summary>Features that scripts open. Each puts its own answer in here; until then it counts as closed by the player at once.</summary>
public static class ScriptingNeighbours
{
    static ScriptingNeighbours() => Reset();

    public static IScriptWindows Windows { get; set; }

    public static IScriptHighlight Highlight { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Windows, Highlight) = (nobody, nobody);
    }

    private sealed class Nobody : IScriptWindows, IScriptHighlight;
}

public interface IScriptWindows
{
    /// <summary>The quest that the player has in this place; without one, the last that was finished there.</summary>
    /// <param name="rewarded">The completed quest whose reward is shown; null for the one before.</param>
    void ShowQuest(string? rewarded, bool showReward, bool showNextQuest, Action onClosed) => onClosed();

    void ShowThanksForTest() { }
}

/// <summary>Darkens everything but a part of the main bar.</summary>
public interface IScriptHighlight
{
    void ShowCauldronButton() { }

    void Hide() { }
}
