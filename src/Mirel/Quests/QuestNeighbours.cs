namespace Mirel.Quests;

/// <summary>What shows quests and questlines. Until something does, each window counts as closed by the player at once.</summary>
public static class QuestNeighbours
{
    static QuestNeighbours() => Reset();

    public static IQuestWindows Windows { get; set; }

    public static IQuestPanels Panels { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Windows, Panels) = (nobody, nobody);
    }

    private sealed class Nobody : IQuestWindows, IQuestPanels;
}

public interface IQuestWindows
{
    /// <summary>A questline asks to be started at once.</summary>
    void ShowAutostart(GlobalQuestLine questLine) { }

    /// <summary>A questline introduces itself.</summary>
    void ShowStart(GlobalQuestLine questLine) { }

    /// <summary>A side or special questline is complete.</summary>
    void ShowFinish(GlobalQuestLine questLine) { }

    void ShowAllSideQuestlinesCompleted() { }

    /// <summary>A main questline is complete and pays in this window.</summary>
    void ShowQuestlineEnd(JConfigGlobalQuestLine questLine, Action? onClosed) => onClosed?.Invoke();

    /// <param name="onAnswer">Whether the player has prolonged it.</param>
    void ShowExpiredCanProlong(GlobalQuestLine questLine, Action<bool> onAnswer) => onAnswer(false);

    void ShowExpiredForever(GlobalQuestLine questLine, Action onClosed) => onClosed();

    void ShowDailyQuestExpired() { }

    /// <summary>A daily quest is complete, and its reward has been credited: its cutscene comes first, if it has one.</summary>
    /// <param name="onTold">After the cutscene. A game that ends before tells it again.</param>
    void ShowDailyReward(JConfigQuest quest, Action onTold) => onTold();
}

/// <summary>The buttons of questlines on the main screen.</summary>
public interface IQuestPanels
{
    /// <summary>A task is complete, and perhaps nobody has seen it yet.</summary>
    void RegisterTask(string quest, TokenCachedTask task) { }
}
