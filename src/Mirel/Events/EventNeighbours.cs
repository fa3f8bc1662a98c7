using Offers;

namespace Events;

/// <summary>
/// What conditions and special events ask of features. Each puts its own answer in here; until then nobody answers, and no such condition holds.
/// </summary>
public static class EventNeighbours
{
    static EventNeighbours() => Reset();

    public static IQuestlineStates Questlines { get; set; }

    public static IOfferStates Offers { get; set; }

    public static IStatistics Statistics { get; set; }

    public static IPlaceState Place { get; set; }

    public static ILevelState Level { get; set; }

    public static IScriptConditions Scripts { get; set; }

    public static IAchievements Achievements { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Questlines, Offers, Statistics, Place, Level, Scripts, Achievements) = (nobody, nobody, nobody, nobody, nobody, nobody, nobody);
    }

    private sealed class Nobody : IQuestlineStates, IOfferStates, IStatistics, IPlaceState, ILevelState, IScriptConditions, IAchievements;
}

/// <summary>The questlines that the game has, whether the player has begun them or not. Their names are config paths.</summary>
public interface IQuestlineStates
{
    /// <summary>The first one with this quest.</summary>
    string? FindQuestlineOf(string quest) => null;

    /// <summary>Null when there is no such questline.</summary>
    bool? CanBeProlonged(string questline) => null;
}

public interface IOfferStates
{
    IOfferProgress? GetOffer(string? id) => null;
}

/// <summary>The player's statistics, by name.</summary>
public interface IStatistics
{
    bool IsExistDataForParam(string? name) => false;

    int GetIntParam(string? name) => 0;
}

/// <summary>The location on screen.</summary>
public interface IPlaceState
{
    /// <summary>Null when there is none.</summary>
    string? Name => null;

    /// <summary>Null when the location has no such object.</summary>
    string? GetObjectState(string objectName) => null;
}

/// <summary>The level that is being played.</summary>
public interface ILevelState
{
    /// <summary>Null when there is none.</summary>
    string? Name => null;
}

public interface IScriptConditions
{
    /// <summary>Judges the conditions of a script's cases, in order and without running anything. Cases without a condition are left out.</summary>
    /// <returns>Null when the text is no script.</returns>
    IReadOnlyList<ScriptCaseState>? Check(string? script) => null;
}

/// <param name="NeededItems">Items of the inventory for which the case asks.</param>
public readonly record struct ScriptCaseState(bool Holds, List<string> NeededItems)
{
    /// <summary>Where the case waits for a number that scripts count up: how high, and how much of that is missing.</summary>
    public (int All, int Left)? Count { get; init; }
}

/// <summary>The games service of the platform.</summary>
public interface IAchievements
{
    bool IsAvailable => false;

    /// <param name="progress">In percent.</param>
    /// <param name="whenDone">Gets whether the service has taken it.</param>
    void ReportProgress(string achievement, double progress, Action<bool> whenDone) { }
}
