using GameCommands.KontagentCustomEvents;
using Kernova.MobileAttribution;
using Kernova.Social;
using Mirel.Location.Config;
using Mirel.Quests.Ui;
using UI.Setup.Match3;

namespace Events;

/// <summary>Events by which content makes the game do something: quests, scripts and states of objects dispatch them as any other.</summary>
public static class SpecialEvents
{
    /// <summary>Once, before the first event.</summary>
    public static void Install()
    {
        Add(EventEnum.EnterLocation, new EnterLocationSpecialEventStrategy());
        Add(EventEnum.SetLineComplete, new SetLineCompleteSpecialEventStrategy());
        Add(EventEnum.MainLineComplete, new MainLineCompleteSpecialEventStrategy());
        Add(EventEnum.DestroyGameResource, new DestroyGameResourceSpecialEventStrategy());
        Add(EventEnum.TrackToFB, new FBTrackSpecialEventStategy());
        Add(EventEnum.TrackToAppsFlyer, new TrackToAppsFlyerSpecialEventStrategy());
        Add(EventEnum.UnlockAchivement, new UnlockGooglePlayAchivementStrategy());
        Add(EventEnum.Match3RequestName, new RequestM3NameSpecialEventStrategy());
        Add(EventEnum.OpenMatch3Info, new OpenMatch3InfoWindowSpecialEventStrategy());
        Add(EventEnum.StartMatch3Tutorial, new StartMatch3TutorialSpecialEventStrategy());
        Add(EventEnum.SocialLogin, new SocialLoginSpecialEventStrategy());
        Add(EventEnum.SocialGroup, new SocialGroupSpecialEventStrategy());
        Add(EventEnum.OpenRateWindow, new OpenRateWindowSpecialEventStrategy());
        Add(EventEnum.ExitSide, new UnansweredSpecialEventStrategy("Exit side quest not implemented!"));
        Add(EventEnum.function, new UnansweredSpecialEventStrategy("Places have no such function:"));
    }

    private static void Add(EventEnum evt, ISpecialEventStrategy strategy) => SignalsContext.SpecialEventStategyMap[evt.GetName()] = strategy;
}

/// <summary>Takes the player to a place, named by the path of its config.</summary>
public sealed class EnterLocationSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item)
    {
        if (item is not null && ConfigManager.FindConfig<JConfigLocation>(item) is not null)
            Loom.QueueOnMainThread(Leave(item));
        else
            BugTrack.NotifyError(BugData.Get(this).Add($"Location not found :{item}"));
    }

    /// <summary>A scene that runs in the place is told to its end. What it still had to show would come up on the way.</summary>
    private static IEnumerator<Wait> Leave(string place)
    {
        while (ObjectScene.IsTellingStory)
            yield return Wait.NextFrame;
        LoadLocationCommand.CreateAndExecute(place);
    }
}

/// <summary>Finishes a questline.</summary>
public sealed class SetLineCompleteSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => GlobalQuestManager.Instance.FindQuestLine(item)?.Finish();
}

/// <summary>The main story is over.</summary>
public sealed class MainLineCompleteSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => StoryEnding.Begin();
}

/// <summary>Takes a thing from the player, and every one of its kind from the place.</summary>
public sealed class DestroyGameResourceSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item)
    {
        if (!item.IsFilled())
            return;
        SaveFacade.Inventory.RemoveObject(item);
        ObjectScene.CurrentLocation?.DestroyObjects(item);
    }
}

/// <summary>Tells the attribution service of something that the makers of the game want to know.</summary>
public sealed class TrackToAppsFlyerSpecialEventStrategy : ISpecialEventStrategy
{
    private const string AFEventParamSuccess = "af_success";

    public void HandleEvent(string? item)
    {
        if (item.IsFilled())
            AttributionFacade.TrackEvent(item, new() { [AFEventParamSuccess] = "True" });
    }
}

/// <summary>The same for the network of the player's friends.</summary>
public sealed class FBTrackSpecialEventStategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item)
    {
        if (item.IsFilled() && !SysConsts.IsEditor)
            SocialFacade.TrackAppEvent(SocialType.FB, item);
    }
}

public sealed class RequestM3NameSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => InterfaceController.Instance.ShowWindow(new Match3EnterName());
}

public sealed class OpenMatch3InfoWindowSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => InterfaceController.Instance.ShowWindow(Info.Create(null, isNotEnoughStars: false));
}

/// <summary>Invites the player into the next level.</summary>
public sealed class StartMatch3TutorialSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => InterfaceController.Instance.ShowWindow(ButtonTutorial.Create(StartLevel));

    /// <summary>Also while a scene still waits for the answer.</summary>
    private static void StartLevel()
    {
        if (M3LevelController.CurrentLevel is { } next)
            StartMatch3Command.Execute(next.LevelName, $"{M3LevelController.CurrentLevelId}", new TrackParams(Match3LevelSource.Scripting));
    }
}

/// <summary>For names that nothing in the game answers: whoever writes one into a config gets to know.</summary>
public sealed class UnansweredSpecialEventStrategy(string message) : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => Log.Error(this, message, item);
}
