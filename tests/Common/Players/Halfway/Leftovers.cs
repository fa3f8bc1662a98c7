using Events;
using Kernova.UI;
using Mirel.Location;
using Mirel.Travel;
using Mirel.Tutorial;
using UI.Tutorial;

namespace Common;

/// <summary>What the game sets only for a while. When a place has calmed down, none of it may be left.</summary>
internal static class Leftovers
{
    public static IEnumerable<string> Find()
    {
        var (windows, world) = (InterfaceController.Instance, WorldInteraction.Instance);
        if (ObjectScene.IsSceneLoading || LoadLocationCommand.IsPending())
            yield return "something loads";
        if (ObjectScene.CurrentM3Level is not null || ObjectScene.IsInsideM3Level())
            yield return "the player is in a level";
        if (ObjectScene.IsTellingStory || !windows.UIQueue.IsIdle)
            yield return "the story goes on";
        if (windows.HasActiveWindows)
            yield return "windows are open";
        if (world.HasWorldInteractionOccupants)
            yield return $"the place is held by {string.Join(", ", world.GetWorldInteractionDisablers.Select(static holder => holder.GetType().Name))}";
        else if (!world.IsWorldInteractionEnabled)
            yield return "the place takes no touches";
        if (!windows.IsMainUIActive)
            yield return "the main bar is hidden";
        if (!windows.IsInterfaceRaycastsEnabled || !windows.IsPriorityInterfaceRaycastsEnabled)
            yield return "windows take no touches";
        if (Time.Scale != 1)
            yield return $"time passes {Time.Scale} times as fast";
        if (SignalsContext.Pause)
            yield return "events wait";
        if (ScreenFader.IsVisible)
            yield return "the screen is dark";
        if (IsSomebodyLed && !IsAnythingShown)
            yield return $"somebody is being led, and nothing shows where ({TutorialsManager.Instance.ActiveTutorialName()})";
        foreach (string left in FindInPlace())
            yield return left;
    }

    private static bool IsSomebodyLed => TutorialsManager.Instance.IsAnyTutorialActive() || PointingHand.IsPointing;

    private static bool IsAnythingShown =>
        PointingHand.IsPointing || Game.Current.Scenes.FindAll<TutorialScreen>().Exists(static screen => screen.Get<Canvas>() is { Enabled: true });

    private static IEnumerable<string> FindInPlace()
    {
        if (CameraController.Instance is not { } camera || LocationController.Current is not { } place)
        {
            yield return "there is no place";
            yield break;
        }
        if (camera.HasMovementTarget)
            yield return "the camera is on its way";
        if (!IsSomebodyLed && camera.ReturnToAvatarLock.IsLocked)
            yield return "the camera doesn't go back to the avatar";
        if (camera.ZoomLock.IsLocked)
            yield return "the camera can't be moved";
        if (place.Avatar.GetAvatarObject() is not { SceneObject.ActiveInTree: true } avatar)
            yield return "the avatar is gone";
        else if (avatar.IsInteracting)
            yield return "the avatar is at work";
    }
}
