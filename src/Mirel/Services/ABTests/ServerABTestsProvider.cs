/*
 * Decides which A/B tests the player gets, while the save entry holds those already joined.
 * GetABTestsFromServer picks the source: an empty list for a game begun offline, the developer's
 * choice in debug, otherwise a request to the server. A developer's choice can lead back to the
 * server or open the selection window first. The callback's null means that nothing is known,
 * while an empty list means that the player has no tests.
 */
using Kernova.ABTests;
using Kernova.Bundles;
using Kernova.Connection;
using KontagentCustomEvents;
using UI.Setup.Dev;

namespace mirel.ABTests;

/// <param name="Address">Up to the service's name, without a slash at its end; empty without one.</param>
/// <param name="ApiKey">What it knows the game by.</param>
public sealed record ABTestsSettings(string Address, string ApiKey);

/// <summary>Asks the server which tests the player belongs to, and keeps them in the save. Developers can choose one themselves.</summary>
public sealed class ServerABTestsProvider(AbtestEntry entry, ABTestsSettings settings) : VirtualABTestsProvider
{
    private static TokenDevelop Develop => SaveFacade.MiscInfo.Develop;

    public override bool HasActiveTests() => entry.HasActiveTests();

    public override bool AddObject(int key, TokenABTest test)
    {
        // Only an addition that the entry reports as a change is tracked as joining; the same
        // result tells the caller whether the configs have to be refreshed.
        if (!entry.AddObject(key, test))
            return false;
        new TrackABTestingCommand(test.Name ?? "", test.Group ?? "", TrackABTestingCommand.TestAction.Included).Execute();
        return true;
    }

    public override void RemoveObject(int key) => entry.RemoveObject(key);

    public override string GetAllTestsNames() => entry.GetAllTestsNames();

    public override IEnumerable<TokenABTest> GetTestsByIdDescending() => entry.GetTestsByIdDescending();

    public override List<TokenABTest> GetExpiredAbTests(List<TokenABTest> recievedTest) => entry.GetExpiredAbTests(recievedTest);

    public override void ForceSave()
    {
        entry.SetChanged();
        entry.Write();
    }

    public override void GetABTestsFromServer(Action<List<TokenABTest>?> onResponce)
    {
        // An empty list is a real answer: InitABTestsCommand then treats every saved test as
        // expired and removes it. With null it would leave them as they are.
        if (SaveFacade.UserInfo.IsOfflineGameBirth)
            onResponce([]);
        else if (SysConsts.IsDebug)
            FollowDeveloper(onResponce);
        else
            AskServer(onResponce);
    }

    private void AskServer(Action<List<TokenABTest>?> onResponce)
    {
        // Without a connection or an address nothing can be asked, so null keeps the player in the
        // saved tests.
        if (!ConnectionFacade.IsConnected || settings.Address.Length == 0)
        {
            onResponce(null);
            return;
        }
        var request = new GetABTestsCommand();
        request.SetURL(GetAddress());
        // Attached before Execute, so that a request that ends at once is still answered. A
        // failure is tracked and passed on as null, not as an empty list, which would end the
        // saved tests.
        request.AddCompleteHandler(_ =>
        {
            if (!request.Success)
                new TrackInGameErrorCommand("ab_test", "download_error").Execute();
            onResponce(request.Success ? request.RecievedAbTests : null);
        });
        request.Execute();
    }

    /// <summary>
    /// The id is escaped because it stands in a query: "a b" is sent as "a%20b". A missing id is
    /// sent empty, and is_new appears only in the first session.
    /// </summary>
    private string GetAddress() =>
        $"{settings.Address}/abtest/v1/{settings.ApiKey}/?id={Uri.EscapeDataString(SaveFacade.UserInfo.PersonId ?? "")}"
        + (SaveFacade.IsFirstGameSession ? "&is_new=1" : "") + $"&v={NativeHelper.GetCurrentVersion()}";

    /// <summary>A test that runs already goes on until the developer has chosen something else.</summary>
    private void FollowDeveloper(Action<List<TokenABTest>?> onResponce)
    {
        // With no choice made yet, the sound saved test with the highest id becomes the forced
        // one, so the switch below takes the ForceSelected case and no window opens.
        if (Develop.ABBehaviour == ABTestsBehaviour.GiveAChoice && entry.GetTestsByIdDescending().FirstOrDefault() is { } running)
            (Develop.ABBehaviour, Develop.ABSelected) = (ABTestsBehaviour.ForceSelected, running.Url);
        switch (Develop.ABBehaviour)
        {
            // When the developer cannot be asked, this case does not match and the default one
            // asks the server.
            case ABTestsBehaviour.GiveAChoice when CanAskDeveloper:
                InterfaceController.Instance.ShowWindow(new SelectABTest(name =>
                {
                    // Null means that the window closed without a choice. Otherwise the window has
                    // already replaced GiveAChoice in the settings, so the second pass follows the
                    // new behaviour and does not open the window again.
                    if (name is null)
                        AskServer(onResponce);
                    else
                        FollowDeveloper(onResponce);
                }));
                break;
            case ABTestsBehaviour.ForceDisabled:
                onResponce([]);
                break;
            case ABTestsBehaviour.ForceSelected:
                // A name that is no plain file name, such as an empty one, gives an empty list, so
                // the player ends up without tests and the server is not asked.
                onResponce(TokenABTest.DevToken(Develop.ABSelected ?? "") is { IsSound: true } chosen ? [chosen] : []);
                break;
            default:
                AskServer(onResponce);
                break;
        }
    }

    /// <summary>There is something to choose from, and a window to do it in.</summary>
    private static bool CanAskDeveloper => BundlesModel.Instance.GetAbTestsNames().Count > 0 && Game.Current.Scenes.FindAll<InterfaceController>().Count > 0;
}
