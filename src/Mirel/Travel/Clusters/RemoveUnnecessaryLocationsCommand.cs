/*
 * Works out which places belong only to finished questlines and deletes their packages, checksums
 * and saved state, then the clusters left without a needed place. The two static methods only
 * compute lists, and ClustersLoadingManager uses them as well to avoid fetching what would be
 * deleted. Their answer rests on the content map and the saved quests, not on what is on the disk,
 * so a place already deleted is listed again next time.
 */
using Kernova.Bundles;
using Kernova.Utils.Files;

namespace Bundles;

/// <summary>
/// Deletes the places of questlines that are over, with all that was saved of them. A place stays as long as any questline
/// needs it.
/// </summary>
/// <param name="justLoaded">The place that the player is in. It stays as well.</param>
public sealed class RemoveUnnecessaryLocationsCommand(string? justLoaded) : AbstractProgressCommand
{
    private const float INIT_PROGRESS = 10;
    private const float DEL_PROGRESS = 45;

    /// <summary>Without "location/", as everywhere in here.</summary>
    public static List<string> GetLocationsToDelete(string? justLoaded = null)
    {
        if (!TravelNeighbours.Course.HasQuestlines)
            return [];
        // Splits the packs by whether their questline is finished. A lookup gives an empty
        // sequence for a missing key, so either side may have none.
        var packs = JConfigContentMap.Instance.LocationsPacks.ToLookup(static pack => IsFinished(pack.Key), static pack => pack.Value);
        var (finished, needed) = (packs[true].SelectMany(static names => names), packs[false].SelectMany(static names => names));
        string? current = justLoaded?.Replace(JConfigContentMap.LocationFolder, "");
        // If a finished questline has a and b, and a needed one has b and c, only a goes. The
        // names become paths to delete, so those that IsFileName rejects are left out.
        return [.. finished.Except(needed).Where(name => name != current && DataPath.IsFileName(name))];
    }

    /// <summary>The clusters of which no place remains.</summary>
    public static List<string> GetClustersToDelete(IReadOnlyCollection<string> locations) =>
        [.. ClustersInfo.Packs.Where(pack => pack.Value.All(locations.Contains)).Select(static pack => pack.Key)];

    protected override void ExecInternal()
    {
        OnProgress(new ProgressEvent(0));
        var locations = GetLocationsToDelete(justLoaded);
        OnProgress(new ProgressEvent(INIT_PROGRESS));
        // With nothing to delete the command still ends in success.
        if (locations.Count > 0)
            Delete(locations);
        NotifySuccess();
    }

    private static bool IsFinished(string questline)
    {
        // A questline missing from the save hasn't been begun, so its places are still needed.
        if (SaveFacade.Quests.GetQuestLine(questline) is not { } saved)
            return false;
        var course = TravelNeighbours.Course.FindQuestline(questline);
        // Daily questlines never count as finished. A saved questline that the course no longer
        // knows is judged by its save alone.
        return course?.Type != QuestLineTypeEnum.DailyQuestLine
            && (course is { IsVisible: false } || saved.Completed || saved is { Expired: true, IsHideOnExpire: true });
    }

    private void Delete(List<string> locations)
    {
        foreach (string location in locations)
        {
            string package = Path.Combine(Storage.DataFolder, BundlesSysConst.LOCATION_BUNDLES_FOLDER, location);
            FileFacade.DeleteSafe(package);
            FileFacade.DeleteSafe(package + SysConsts.CRC_EXTENTION);
            SaveFacade.Locations.Delete(JConfigContentMap.LocationFolder + location);
        }
        OnProgress(new ProgressEvent(INIT_PROGRESS + DEL_PROGRESS));
        // A cluster goes only if all its places are in this list; one that is still needed keeps
        // the whole archive.
        var clusters = GetClustersToDelete(locations);
        foreach (string cluster in clusters)
            ClusterArchives.Delete(cluster);
        new RemoveClustersContentCommand(clusters).Execute();
    }
}
