/*
 * Mends and inspects the list of window templates. Validate reads the present entries into a map
 * by key, lets TryRename move templates whose key is gone, fills the keys still open through
 * ChooseBestPrefabForSetup, and then rebuilds _prefabs from that map in the order of allKeys.
 * ValidateWindowPrefabs adds and removes no entries; it looks into the templates and can switch
 * them off. Both work on _prefabs directly, so FindFaults puts copies there before it calls
 * Validate.
 */
using Kernova.UI.Editor;

namespace Kernova.UI;

public sealed partial class UIPrefabsCollection
{
    /// <summary>
    /// Means that the template's setup is no ancestor of the wanted one. It must stay above real
    /// depths, because the search starts from it and takes only what is smaller.
    /// </summary>
    private const int NoRelation = 10000;

    /// <summary>
    /// Brings the list in step with the setups there are, one entry for each in their order. The template of a renamed setup keeps
    /// its place under the new name, and a setup without a template gets that of its nearest ancestor.
    /// </summary>
    /// <param name="baseSetups">For the key of each setup that of the one it derives from.</param>
    /// <returns>Whether there was anything to mend.</returns>
    public bool Validate(IReadOnlyList<string> allKeys, IReadOnlyDictionary<string, string> baseSetups)
    {
        var mapped = new Dictionary<string, SceneObject?>();
        // Loose templates have no valid key and would be lost; keyed ones came under some key and
        // may be shared.
        var (loose, keyed) = (new List<SceneObject>(), new List<SceneObject>());
        bool isChanged = false;
        foreach (var info in _prefabs)
        {
            var (key, prefab) = (info.WindowSetup, info.Prefab.Alive());
            if (prefab is not null && !(key.Length == 0 ? loose : keyed).Contains(prefab))
                (key.Length == 0 ? loose : keyed).Add(prefab);
            // Of entries with the same key, the first that has a live template wins; a later one
            // only fills a gap.
            if (key.Length > 0 && mapped.TryGetValue(key, out var first))
            {
                Log.Error(this, $"Element {key} on {Owner.Name} already exists as {first?.Name} and new element is {prefab?.Name}");
                mapped[key] = first ?? prefab;
            }
            else if (allKeys.Contains(key))
                mapped[key] = prefab;
            else
            {
                // Here the key is empty or unknown. A template with an empty key is in loose
                // already, so only one that can't be renamed is added.
                isChanged = true;
                if (key.Length > 0 && !TryRename(info, allKeys, mapped) && prefab is not null)
                    loose.Add(prefab);
            }
        }
        // Candidates at equal depth are decided by their order, so sorting by name keeps the
        // choice independent of the order in the list.
        loose.Sort(static (one, other) => string.CompareOrdinal(one.Name, other.Name));
        foreach (string key in allKeys.Where(key => !mapped.ContainsKey(key)))
        {
            // A loose template goes first, even when a keyed one stands nearer. It stays in loose
            // and can serve several keys; null leaves the entry without a template.
            var best = ChooseBestPrefabForSetup(key, loose, baseSetups) ?? ChooseBestPrefabForSetup(key, keyed, baseSetups);
            Log.Warning(this, $"Key value {key} not present, adding {best?.Name ?? "null"}");
            mapped[key] = best;
            isChanged = true;
        }
        // The list may be emptied only now, when the map holds an entry for each of allKeys.
        Clear();
        foreach (string key in allKeys)
            Add(new UIPrefabInfo(key, mapped[key]));
        return isChanged;
    }

    /// <summary>Looks for templates that could not show their windows, and switches those off that would show by themselves.</summary>
    /// <returns>The keys with faults, which the log tells about.</returns>
    public List<string> ValidateWindowPrefabs()
    {
        // Collected first, so that the log gets one message for each kind of trouble and not one
        // for each window.
        var (faulty, missing, switchedOff, silent) = (new List<string>(), new List<string>(), new List<string>(), new List<string>());
        foreach (var info in _prefabs)
        {
            if (info.Prefab.Alive() is not { } prefab)
            {
                missing.Add($"   - {info.WindowSetup}");
                faulty.Add(info.WindowSetup);
                continue;
            }
            if (prefab.Active)
            {
                switchedOff.Add($"   - {prefab.Name}");
                // Being switched on is put right here, so it doesn't make the key faulty.
                prefab.Active = false;
            }
            if (prefab.Get<UIBaseElement>() is null)
            {
                silent.Add($"   - window '{prefab.Name}', key '{info.WindowSetup}'");
                faulty.Add(info.WindowSetup);
            }
            // CheckImageLinks logs the pictures itself. A key that failed the check before too is
            // in the result twice.
            if (UIPrefabsCheck.CheckImageLinks(prefab))
                faulty.Add(info.WindowSetup);
        }
        if (silent.Count > 0)
            Log.Error(this, $"Scripts is missing in windows ({silent.Count}) !\n{string.Join('\n', silent)}");
        if (missing.Count > 0)
            Log.Warning(this, $"Prefabs is NULL for setup keys:\n{string.Join('\n', missing)}");
        if (switchedOff.Count > 0)
            Log.Warning(this, $"Prefabs was ON - turned OFF:\n{string.Join('\n', switchedOff)}");
        return faulty;
    }

    /// <summary>
    /// Asks the template itself which setup it is for. The new key is written into the entry passed
    /// in, and the map is filled only when allKeys has that key; false means that the caller has to
    /// deal with the template.
    /// </summary>
    private bool TryRename(UIPrefabInfo info, IReadOnlyList<string> allKeys, Dictionary<string, SceneObject?> mapped)
    {
        string old = info.WindowSetup;
        if (info.Prefab.Alive() is not { } prefab)
        {
            Log.Warning(this, $"Invalid key value {old} with null prefab, removing it");
            return false;
        }
        if (UIPrefabsCheck.GetSetupKey(prefab) is { } key)
            info.WindowSetup = key;
        if (!allKeys.Contains(info.WindowSetup))
        {
            Log.Warning(this, $"Invalid key value {info.WindowSetup} was {old} with prefab {prefab.Name}, removing it");
            return false;
        }
        Log.Warning(this, $"Fixing old entry, key was {old} became {info.WindowSetup} for prefab {prefab.Name}");
        mapped[info.WindowSetup] = prefab;
        return true;
    }

    /// <summary>
    /// Takes the candidate whose setup is the fewest steps above the wanted one, the first of
    /// equals, or null when none is related.
    /// </summary>
    private SceneObject? ChooseBestPrefabForSetup(string wantedKey, List<SceneObject> candidates, IReadOnlyDictionary<string, string> baseSetups)
    {
        var (best, depth) = ((SceneObject?)null, NoRelation);
        foreach (var candidate in candidates)
        {
            if (UIPrefabsCheck.GetSetupKey(candidate) is not { } key)
                Log.Warning(this, $"Multiple inheritance? can't get setup type on {candidate.Name}");
            else if (GetDepth(key, wantedKey, baseSetups) is var steps && steps < depth)
                (best, depth) = (candidate, steps);
        }
        return best;
    }

    /// <summary>How many steps up from the wanted setup the template's own one stands.</summary>
    private static int GetDepth(string templateKey, string wantedKey, IReadOnlyDictionary<string, string> baseSetups)
    {
        // With C deriving from B and B from A, a template of B wanted for C gives 1, and one of A
        // gives 2. A template of C wanted for B climbs past A and ends as NoRelation.
        for (int depth = 0; ; depth++)
        {
            if (wantedKey == templateKey)
                return depth;
            if (!baseSetups.TryGetValue(wantedKey, out string? parent) || parent == wantedKey)
                return NoRelation;
            wantedKey = parent;
        }
    }
}
