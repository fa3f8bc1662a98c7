using UI.Setup.Craft;

namespace Mirel.Crafting;

/// <summary>What is missing answers a tap: the player is led to where some of it lies, or reads where it comes from.</summary>
public static class MissingThing
{
    /// <param name="leaveWindow">Closes the window that lies over the place, when there is something to show there.</param>
    public static void ShowWay(string item, Action leaveWindow)
    {
        if (FindSource(item) is not { } source)
        {
            InterfaceController.Instance.ShowWindow(ThingInfo.Create(item));
            return;
        }
        leaveWindow();
        Loom.QueueOnMainThread(LeadTo(source));
    }

    /// <summary>What the avatar gets it from; the nearest one with a way to it, if possible.</summary>
    private static LocationObject? FindSource(string item)
    {
        if (LocationController.Current is not { } place || place.Avatar.GetAvatarObject() is not { } avatar)
            return null;
        LocationObject[] sources = [.. place.Objects
            .Where(obj => obj is { IsActive: true, State.HasTask: true } && obj.State.Gives(item))
            .OrderBy(obj => RevealEnergyByAvatar.GetDistanceToObject(obj, avatar.Position))];
        return Array.Find(sources, obj => place.Interactor.GetAvatarPathTo(obj) is not null) ?? sources.FirstOrDefault();
    }

    /// <summary>The cauldron takes its time to leave.</summary>
    private static IEnumerator<Wait> LeadTo(LocationObject source)
    {
        while (InterfaceController.Instance.HasActiveWindows || InterfaceNeighbours.World.HasWorldInteractionOccupants)
            yield return Wait.NextFrame;
        if (!source.IsDestroyed && source.Location == LocationController.Current && !ObjectScene.IsSceneLoading)
            PointingHand.LeadTo(LocationController.Current.Interactor.FindRubbishBefore(source) ?? source);
    }
}
