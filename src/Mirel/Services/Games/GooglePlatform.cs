using Kernova.Connection;
using Kernova.PlatformSocial;
using Mirel.Persistence;
using Mirel.Services;
using UI;
using UI.Setup.Error;
using UI.Setup.Games;

namespace Kernova.Google;

/// <summary>The games service: it knows players by a name that they give, and keeps what they have achieved.</summary>
/// <param name="address">With a slash at its end; empty without a service.</param>
public sealed class GooglePlatform(string address, GamesAccount account) : IPlatformSocial, IAchievements
{
    private const string New = "new";
    private const string Known = "known";

    private bool _isConfigured;

    public bool IsAuthenticated => _isConfigured && account.IsSignedIn;

    public bool IsAvailable => IsAuthenticated && ConnectionFacade.IsConnected;

    private string Achievements => $"{address}{Uri.EscapeDataString(account.Player)}/achievements";

    public void Configure() => _isConfigured = address.Length > 0;

    public void SignIn(bool asksPlayer, Action<bool> onAnswer)
    {
        if (IsAuthenticated || !_isConfigured || !asksPlayer)
        {
            onAnswer(IsAuthenticated);
            return;
        }
        InterfaceController.Instance.ShowWindow(new SignIn(name =>
        {
            if (name is not null)
                account.SignIn(name);
            onAnswer(IsAuthenticated);
        }));
    }

    public void ShowAchievementsUI()
    {
        if (!IsAuthenticated)
            return;
        if (!ConnectionFacade.IsConnected)
        {
            ConnectionFacade.SendNoInternetSignal(GetType(), ShowAchievementsUI);
            return;
        }
        PartnerRequest.Send(Achievements, null, answer =>
        {
            if (Read(answer) is not { } achieved)
            {
                InterfaceController.Instance.ShowWindow(ConnectionTimeout.Create(null));
                return;
            }
            // Some may still be on their way.
            achieved.UnionWith(SaveFacade.UserInfo.UnaccountedAchievements ?? []);
            InterfaceController.Instance.ShowWindow(new Achievements(account.Player, achieved, account.SignOut));
        });
    }

    public void ReportProgress(string achievement, double progress, Action<bool> whenDone) =>
        PartnerRequest.Send(Achievements, new() { ["id"] = achievement, ["progress"] = FormattableString.Invariant($"{progress}") }, answer =>
        {
            whenDone(answer is New or Known);
            if (answer == New)
                AchievementBanner.Show(achievement);
        });

    private static HashSet<string>? Read(string? answer)
    {
        try
        {
            return answer is null ? null : JsonConvert.DeserializeObject<HashSet<string>>(answer);
        }
        catch (JsonException e)
        {
            Log.Warning("The games service answers nonsense:", e.Message);
            return null;
        }
    }
}
