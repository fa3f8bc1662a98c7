/*
 * Checks level files and prints those that pass. Without names it takes every level in the folder.
 * A missing file or a faulty level is reported and the loop goes on, so one bad name doesn't hide
 * the rest.
 */
using System.Globalization;
using Match3;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>Prints levels by name, or all of them, with what the checker says about them.</summary>
internal static class LevelPage
{
    public static void Show(string[] names)
    {
        var folder = SourceTree.Path("content/configs/match3/levels");
        if (names.Length == 0)
        {
            // Compares digits as numbers, so that level 2 comes before level 10, which plain text
            // order would turn round.
            var byNumber = StringComparer.Create(CultureInfo.InvariantCulture, CompareOptions.NumericOrdering);
            names = [.. Directory.GetFiles(folder, "*.json").Select(Path.GetFileNameWithoutExtension).OfType<string>().Order(byNumber)];
        }
        foreach (var name in names)
        {
            var file = Path.Combine(folder, name + ".json");
            if (!File.Exists(file))
            {
                Console.WriteLine($"There is no level '{name}' in {folder}.");
                continue;
            }
            var faults = LevelCheck.CheckFile(file);
            foreach (var fault in faults)
                Console.WriteLine(fault);
            // A level is only built and drawn when the checker found nothing, so the reading here
            // relies on a file that has passed.
            if (faults.Count == 0)
                Console.WriteLine(LevelPrinter.Print(name, new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!)));
        }
    }
}
