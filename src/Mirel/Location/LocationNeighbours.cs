namespace Mirel.Location;

/// <summary>The features around a location. Each puts its own answer in here; until then nobody answers, and nothing happens.</summary>
public static class LocationNeighbours
{
    public static ITimeOffers Offers { get; set; } = new Nobody();

    private sealed class Nobody : ITimeOffers;
}

/// <summary>Offers that shorten crafting and repair.</summary>
public interface ITimeOffers
{
    int ReduceTime(int seconds) => seconds;
}
