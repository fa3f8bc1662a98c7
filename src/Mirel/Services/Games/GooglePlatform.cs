/*
 * Signs the player in by a typed name, then reads and reports achievements and stats over
 * PartnerRequest under addresses that contain that name. Configure has to run before SignIn: until
 * it has seen an address, nobody counts as signed in and no name is asked for. Answers come back
 * as JSON, and Read turns a missing or malformed one into null, so each caller decides what to
 * show instead.
 */
using Kernova.Connection;
using Kernova.PlatformSocial;
using UI;
using UI.Setup.Games;

namespace Kernova.Google;

/// <summary>The games service: it knows players by a name that they give, and keeps what they have achieved.</summary>
/// <param name="address">With a slash at its end; empty without a service.</param>
public sealed class GooglePlatform(string address, GamesAccount account) : IPlatformSocial, IPlayerStats, IAchievements
{
    private const string New = "new";
    private const string Known = "known";

    public const string Key = "google_play";

    private readonly AnswerWindow _achievements = new();
    private bool _isConfigured;

    /// <summary>
    /// A signed-in account alone isn't enough: this stays false until Configure has found an
    /// address.
    /// </summary>
    public bool IsAuthenticated => _isConfigured && account.IsSignedIn;

    public bool IsAvailable => IsAuthenticated && ConnectionFacade.IsConnected;

    private string Achievements => AddressOf("achievements");

    public void Configure() => _isConfigured = address.Length > 0;

    public void SignIn(bool asksPlayer, Action<bool> onAnswer)
    {
        // Answers at once, without a window: true for somebody already signed in, false without a
        // service or when the player mustn't be asked.
        if (IsAuthenticated || !_isConfigured || !asksPlayer)
        {
            onAnswer(IsAuthenticated);
            return;
        }
        InterfaceController.Instance.ShowWindow(new SignIn(name =>
        {
            // Null means that the window was closed without a name; the account then stays as it
            // was.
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
            // Hands itself over as the callback, so that calling it repeats both checks.
            ConnectionFacade.SendNoInternetSignal(GetType(), ShowAchievementsUI);
            return;
        }
        _achievements.Open(Achievements, answer =>
        {
            if (Read<HashSet<string>>(answer) is not { } achieved)
                return null;
            // Some may still be on their way.
            achieved.UnionWith(SaveFacade.UserInfo.UnaccountedAchievements ?? []);
            return new Achievements(account.Player, achieved, account.SignOut);
        });
    }

    public void GetStats(Action<PlayerStats>? callback)
    {
        if (IsAvailable)
            PartnerRequest.Send(AddressOf("stats"), null, answer => callback?.Invoke(Read<PlayerStats>(answer) ?? PlayerStats.NULL));
        else
            callback?.Invoke(PlayerStats.NULL);
    }

    public void ReportProgress(string achievement, double progress, Action<bool> whenDone) =>
        PartnerRequest.Send(Achievements, new() { ["id"] = achievement, ["progress"] = FormattableString.Invariant($"{progress}") }, answer =>
        {
            // "known" counts as taken, too, so a repeated report still succeeds, but without a
            // second banner. Everything else, null included, is a failure.
            whenDone(answer is New or Known);
            if (answer == New)
                AchievementBanner.Show(achievement);
        });

    /// <summary>
    /// The name is typed freely and has to be escaped: "Ann Lee" and "stats" give "Ann%20Lee/stats"
    /// after the address.
    /// </summary>
    private string AddressOf(string what) => $"{address}{Uri.EscapeDataString(account.Player)}/{what}";

    private static T? Read<T>(string? answer) where T : class
    {
        try
        {
            return answer is null ? null : JsonConvert.DeserializeObject<T>(answer);
        }
        catch (JsonException e)
        {
            Log.Warning("The games service answers nonsense:", e.Message);
            return null;
        }
    }
}
