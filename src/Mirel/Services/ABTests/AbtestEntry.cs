using Kernova.ABTests;
using Kernova.Saves;

namespace Mirel.Services;

/// <summary>The A/B tests that the player takes part in, by id.</summary>
public sealed class AbtestEntry(ISaver saver) : AbstractDictMirelEntry<int, TokenABTest>(saver)
{
    public override string GetKey() => "abTests";

    /// <summary>False also before the save is loaded.</summary>
    public bool HasActiveTests() => IsLoaded && Count > 0;

    /// <summary>Null when there is none.</summary>
    public string? GetFirstTestUrl() => Data.Values.FirstOrDefault()?.Url;

    public string GetAllTestsNames() => string.Concat(Data.Values.Select(static test => $"{test.Name}_{test.Group} "));

    /// <summary>Those that the server no longer knows, or for which it has another pack now.</summary>
    public List<TokenABTest> GetExpiredAbTests(List<TokenABTest> received) =>
        [.. Data.Where(test => !received.Exists(other => other.TestId == test.Key && other.Url == test.Value.Url)).Select(static test => test.Value)];

    public IEnumerable<TokenABTest> GetTestsByIdDescending() => Data.Values.Where(static test => test.IsSound).OrderByDescending(static test => test.TestId);
}
