namespace Mirel.Persistence;

/// <summary>What the save asks of the game that runs.</summary>
public interface ILiveGame
{
    /// <summary>The start is over: from here on progress is made, and the save loop runs.</summary>
    bool IsReady { get; }

    /// <summary>The player's statistics may be saved.</summary>
    bool HasStatistics { get; }

    /// <summary>The player has bought something.</summary>
    bool HasPayments => false;

    /// <summary>The location on screen; null when there is none.</summary>
    string? CurrentLocation { get; }

    /// <summary>The player leaves now: the statistics keep the time.</summary>
    void NoteActivity() { }
}

/// <summary>For tools that only look at saves.</summary>
public sealed class NoLiveGame : ILiveGame
{
    public bool IsReady => false;

    public bool HasStatistics => false;

    public string? CurrentLocation => null;
}
