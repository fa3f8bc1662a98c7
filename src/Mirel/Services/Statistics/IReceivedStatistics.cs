namespace Mirel.Services;

/// <summary>Statistics that a server has kept for a player whose save has none.</summary>
public interface IReceivedStatistics
{
    /// <returns>By name; null when nothing has come.</returns>
    IReadOnlyDictionary<string, object>? Take();
}

/// <summary>Nothing ever comes.</summary>
public sealed class NoReceivedStatistics : IReceivedStatistics
{
    public IReadOnlyDictionary<string, object>? Take() => null;
}
