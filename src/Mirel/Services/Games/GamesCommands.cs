using Kernova.PlatformSocial;

namespace Mirel.Services;

/// <summary>Signs the player in to the games service.</summary>
/// <param name="asksPlayer">Else only somebody who was here before is signed in.</param>
public sealed class AuthenticatePlatformSocialCommand(bool asksPlayer = false) : AbstractProgressCommand
{
    protected override void ExecInternal()
    {
        PlatformSocialFacade.Configure();
        PlatformSocialFacade.SignIn(asksPlayer, isSignedIn =>
        {
            Success = isSignedIn;
            NotifyComplete();
        });
    }

    protected override void CompleteWithTime(float time) =>
        Kernova.Analytics.TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.AUTHENTICATE_PLATFORM), time);
}

/// <summary>Achievements that the games service has not heard of yet.</summary>
public sealed class UnlockUnaccountedAchievementsCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        if (SaveFacade.UserInfo.UnaccountedAchievements is { } waiting && PlatformSocialFacade.IsAuthenticated)
        {
            var strategy = new UnlockGooglePlayAchivementStrategy();
            foreach (string achievement in waiting.ToArray())
                strategy.HandleEvent(achievement);
        }
        NotifySuccess();
    }
}

/// <summary>The player wants to see the games service: their achievements, once they are signed in.</summary>
public sealed class OpenGamesCommand : AbstractCommand
{
    protected override void ExecInternal()
    {
        if (PlatformSocialFacade.IsAuthenticated)
            Open();
        else
            RunThen(new AuthenticatePlatformSocialCommand(asksPlayer: true), signIn =>
            {
                if (signIn.Success)
                    Open();
                else
                    NotifyComplete();
            });
    }

    private void Open()
    {
        new UnlockUnaccountedAchievementsCommand().Execute();
        PlatformSocialFacade.ShowAchievementsUI();
        NotifySuccess();
    }
}
