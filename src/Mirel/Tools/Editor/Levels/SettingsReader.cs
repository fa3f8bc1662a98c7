/*
 * Fills LevelSettings from the text properties of a level file, the reverse of ConvertSettings in
 * EditorToTiledLevelConverter. OpenedLevel calls Read on fresh settings, so whatever is skipped
 * here keeps its initial value. Read changes the given object and its arrays in place and returns
 * nothing. A change to a text format has to be made in both classes.
 */
using System.Globalization;
using Match3;
using HatDrop = Match3.HatParams.Drop;

namespace LevelEditor;

/// <summary>Reads the settings of a level of the game. What they can't hold keeps its first value; the file keeps it as it stands.</summary>
public static class SettingsReader
{
    /// <summary>The game's name for <see cref="Target.VESSEL"/>.</summary>
    internal const string LanternTarget = "lantern";

    /// <summary>As levels name them.</summary>
    internal static readonly (string Name, StartBoosterType Booster)[] Boosters =
        [("rainbow", StartBoosterType.Rainbow), ("bomb_n_rocket", StartBoosterType.BombAndRow), ("2frogs", StartBoosterType.Frogs)];

    public static void Read(LevelPropertiesToken properties, LevelSettings settings)
    {
        (settings.MovesCount, settings.MaxBooksOnBoard) = (properties.MovesCount, properties.MaxCollectibles);
        (settings.CoinsWeight, settings.CoinsMoreThenTarget, settings.CoinsSpawnLives) = (properties.CoinsWeight, properties.CoinsMoreThanTarget, properties.CoinsSpawnLives);
        ReadTarget(properties.Target1, settings.Target1);
        ReadTarget(properties.Target2, settings.Target2);
        var (active, weights, hits) = (Numbers(properties.Gems), Numbers(properties.GemsWeight), Numbers(properties.LanternsHits));
        foreach (var (color, gem) in settings.GemsSpawnSettings)
        {
            // Colours count from 1 and lists from 0, so colour 2 takes the second entry: "1,0,1"
            // turns it off. A list that is too short gives 0, which means inactive and without
            // weight.
            int i = (int)color - 1;
            (gem.IsActive, gem.Weight) = (active.ElementAtOrDefault(i) > 0, weights.ElementAtOrDefault(i));
            settings.LanternLives[i] = hits.ElementAtOrDefault(i);
        }
        ReadGates(properties, settings);
        // A booster that isn't named is switched off, so missing text clears them all.
        string[] wanted = (properties.BoostersPriority ?? "").Split(',', StringSplitOptions.TrimEntries);
        foreach (var (name, booster) in Boosters)
            settings.BoostersPriority[(int)booster] = wanted.Contains(name, StringComparer.OrdinalIgnoreCase);
        string?[] hats = [properties.Hat1, properties.Hat2, properties.Hat3, properties.Hat4];
        for (int hat = 0; hat < hats.Length; hat++)
            ReadHat(hats[hat], settings.HatSpawnSettings[hat]);
    }

    private static void ReadTarget(string? text, LevelTarget target)
    {
        // Splitting empty text still gives one empty part, so parts[0] exists.
        string[] parts = (text ?? "").Split(',', StringSplitOptions.TrimEntries);
        string kind = parts[0].Equals(LanternTarget, StringComparison.OrdinalIgnoreCase) ? $"{Target.VESSEL}" : parts[0];
        // An unknown kind leaves count and colour untouched as well, not just the kind.
        if (!Enum.TryParse(kind, ignoreCase: true, out Target type))
            return;
        (target.Target, target.Count, target.ColorId) = (type, LevelPropertiesToken.Parse(parts.ElementAtOrDefault(1)), LevelPropertiesToken.Parse(parts.ElementAtOrDefault(2)));
    }

    /// <summary>Gates and colours that the level hasn't keep what is usual.</summary>
    private static void ReadGates(LevelPropertiesToken properties, LevelSettings settings)
    {
        foreach (string gate in (properties.GatesLocks ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            // Gates count from 1: "2:5" sets index 1 to 5. Entries without exactly two parts, or
            // with a number outside the array, are skipped.
            if (gate.Split(':', StringSplitOptions.TrimEntries) is [var number, var locks] && LevelPropertiesToken.Parse(number) - 1 is >= 0 and var i && i < settings.GatesLocks.Length)
                settings.GatesLocks[i] = LevelPropertiesToken.Parse(locks);
        }
        int[] weights = Numbers(properties.GateKeysWeight);
        for (int i = 0; i < settings.GateKeysWeight.Length; i++)
        {
            // The converter writes 0 for a colour that has no gate on the board, so 0 must not
            // replace the usual weight: "0,5,0" changes index 1 alone.
            if (weights.ElementAtOrDefault(i) is > 0 and var weight)
                settings.GateKeysWeight[i] = weight;
        }
    }

    private static void ReadHat(string? text, int[] weights)
    {
        foreach (string drop in (text ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            // The number of a drop is its position plus one, as in DescribeHat. Unknown names are
            // skipped, and the last of repeated ones counts.
            if (drop.Split(':', StringSplitOptions.TrimEntries) is [var name, var weight] && Enum.TryParse(name, ignoreCase: true, out HatDrop kind) && kind != HatDrop.Unknown)
                weights[(int)kind - 1] = LevelPropertiesToken.Parse(weight);
        }
    }

    /// <summary>
    /// An unreadable part becomes 0 instead of being dropped, so those after it keep their
    /// positions: "3,x,5" gives 3, 0, 5.
    /// </summary>
    private static int[] Numbers(string? text) =>
        [.. (text ?? "").Split(',').Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : 0)];
}
