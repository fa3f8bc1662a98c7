namespace Mirel.Travel;

/// <summary>
/// The features around the delivery of content. Each puts its own answer in here; until then nobody answers, and nothing
/// happens.
/// </summary>
public static class TravelNeighbours
{
    public static IPlayerCourse Course { get; set; } = new Nobody();

    private sealed class Nobody : IPlayerCourse;
}

/// <summary>How far the player has come: that decides which content is kept and fetched.</summary>
public interface IPlayerCourse
{
    /// <summary>Where the quest of the main questline takes place; null while none is active.</summary>
    string? ActiveLocation => null;

    /// <summary>Paths of all questlines that are active.</summary>
    IReadOnlyList<string> ActiveQuestlines => [];

    /// <summary>There are questlines to ask for.</summary>
    bool HasQuestlines => false;

    /// <summary>Null where there is no such questline.</summary>
    QuestlineCourse? FindQuestline(string questline) => null;
}

/// <summary>Where a questline stands.</summary>
public sealed record QuestlineCourse(QuestLineTypeEnum Type, QuestLineStateEnum State, TokenQuestLine Settings, bool IsVisible);
