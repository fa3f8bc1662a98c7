/*
 * Starts a game and its services before any config is read, then prints both results of the crawl
 * as indented JSON, each from a crawler of its own.
 */
using Mirel.App;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>Prints what `content/configs/questlines_for_clusters.json` and `monetizations_quests.json` should say: `crawl`.</summary>
internal static class CrawlPage
{
    public static void Show(string[] options)
    {
        using var game = new Game();
        GameServices.Start();
        Console.WriteLine(JsonConvert.SerializeObject(new ConfigsCrawler().DetermineLocationsOrder(), Formatting.Indented));
        Console.WriteLine(JsonConvert.SerializeObject(new ConfigsCrawler().DetermineMonetizationQuests(), Formatting.Indented));
    }
}
