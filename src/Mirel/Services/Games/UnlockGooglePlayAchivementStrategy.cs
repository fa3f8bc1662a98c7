/*
 * Puts each achievement into the save first and then, if the service can be reached, reports it as
 * complete. Forget takes it out again once the service confirms; after a failure it stays in the
 * list.
 */
namespace Events;

/// <summary>Achievements wait in the save until a games service has taken them.</summary>
public sealed class UnlockGooglePlayAchivementStrategy : ISpecialEventStrategy
{
    private const double Done = 100;

    private static List<string> SavedAchiev => SaveFacade.UserInfo.UnaccountedAchievements ??= [];

    public void HandleEvent(string? item)
    {
        if (!item.IsFilled())
            return;
        // The same event twice leaves one entry, though it is reported again.
        if (!SavedAchiev.Contains(item))
            SavedAchiev.Add(item);
        SaveFacade.UserInfo.SetChanged();
        if (EventNeighbours.Achievements.IsAvailable)
            EventNeighbours.Achievements.ReportProgress(item, Done, isTaken => Forget(item, isTaken));
    }

    private static void Forget(string achievement, bool isTaken)
    {
        if (!isTaken)
            return;
        SavedAchiev.Remove(achievement);
        // The getter makes a list whenever it finds null, so an emptied one is set back here.
        if (SavedAchiev.Count == 0)
            SaveFacade.UserInfo.UnaccountedAchievements = null;
        SaveFacade.UserInfo.SetChanged();
    }
}
