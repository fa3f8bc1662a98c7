using Kernova.UI.Setup;
using UI.Drop;

namespace Kernova.UI;

/// <summary>
/// The features around the windows. Each puts its own answer in here; until then nobody answers, and nothing happens.
/// </summary>
public static class InterfaceNeighbours
{
    static InterfaceNeighbours() => Reset();

    public static IGameCourse Course { get; set; }

    public static IWorldInteraction World { get; set; }

    public static IMatch3Interface Match3 { get; set; }

    public static INews News { get; set; }

    public static IBank Bank { get; set; }

    public static IDebugSwitches Debug { get; set; }

    public static ISupport Support { get; set; }

    public static IPlayerNetworks Networks { get; set; }

    public static ITracking Tracking { get; set; }

    /// <summary>Where boosters fly to.</summary>
    public static IPlayButton PlayButton { get; set; }

    /// <summary>Where materials fly to.</summary>
    public static IDropTarget Cauldron { get; set; }

    /// <summary>Where everything flies to that has no counter of its own.</summary>
    public static IDropTarget Questlines { get; set; }

    public static IChangeNotices Changes { get; set; }

    public static void Reset()
    {
        var nowhere = new NoCounter();
        (PlayButton, Cauldron, Questlines) = (nowhere, nowhere, nowhere);
        var nobody = new Nobody();
        (Course, World, Match3, News) = (nobody, nobody, nobody, nobody);
        (Bank, Debug, Support, Networks, Tracking, Changes) = (nobody, nobody, nobody, nobody, nobody, nobody);
    }

    private sealed class Nobody
        : IGameCourse, IWorldInteraction, IMatch3Interface, INews, IBank, IDebugSwitches, ISupport, IPlayerNetworks, ITracking,
            IChangeNotices;

    private sealed class NoCounter : IPlayButton
    {
        public Vector2? GetDropPosition() => null;
    }
}

/// <summary>Starts the next level. It may also be told of what arrives, as an <see cref="IDropAcceptor"/>.</summary>
public interface IPlayButton : IDropTarget
{
    /// <summary>The player has come far enough to have it.</summary>
    bool IsFeatureStarted => false;
}

/// <summary>How far the game is: starting, loading a scene, ready.</summary>
public interface IGameCourse
{
    event Action<string> StartLoad { add { } remove { } }

    /// <summary>The game is ready and the scene is loaded.</summary>
    event Action Ready { add { } remove { } }

    bool IsReady => true;

    bool IsSceneLoading => false;

    /// <summary>A place is on screen, not a level.</summary>
    bool IsLocationActive => true;

    /// <summary>A scene of the story runs in the place.</summary>
    bool IsTellingStory => false;

    /// <summary>A scene that is due begins now.</summary>
    void LetStoryGoFirst() { }

    /// <summary>A quest is done, and its last scene or the first one of the next quest is still to come, wherever that is.</summary>
    bool IsSceneOwed => false;

    /// <summary>Content is skipped: no window opens.</summary>
    bool IsSkippingNow => false;

    /// <summary>Somebody shows the player something new.</summary>
    bool IsTutorialActive => false;

    /// <summary>Ends the game after everything has been kept.</summary>
    void QuitGame() => Game.Current.RequestQuit();
}

/// <summary>The location behind the windows.</summary>
public interface IWorldInteraction
{
    bool IsWorldInteractionEnabled { get => true; set { } }

    /// <summary>The player has asked where something is, and is being shown.</summary>
    bool IsPointing => false;

    /// <summary>And it lies behind the sign of this other thing.</summary>
    bool IsPointingBehind(Rect sign, SceneObject? thing) => false;

    /// <summary>Somebody keeps the player from the world.</summary>
    bool HasWorldInteractionOccupants => false;

    void WorldInteractionEnableBy(object blocker) { }

    void WorldInteractionDisableBy(object blocker) { }

    void AbortMovement() { }

    void ResetBubblesTouchFocus() { }

    /// <summary>A talk has ended: quick taps were meant for it.</summary>
    void RestAfterTalk() { }

    /// <summary>Rewards that still fly arrive now.</summary>
    void FinishAllDrops() { }
}

/// <summary>The interface over a match-3 board.</summary>
public interface IMatch3Interface
{
    bool IsLevelCurrent => false;

    /// <summary>Shows its window for the current level.</summary>
    void Open() { }

    void CloseInterface() { }

    void HideMatch3() { }

    void ShowMatch3() { }

    void OnBackButtonPressed() { }

    /// <summary>The player chooses a name.</summary>
    void AskName() { }

    /// <summary>Opens the window where lives can be had; null while there is none.</summary>
    Action? OpenLives => null;
}

public interface INews
{
    /// <summary>Windows that come up by themselves may do so now.</summary>
    void ProcessAutoShowingWindows() { }

    /// <summary>The player doesn't want to hear of offers right now.</summary>
    void KeepQuiet() { }
}

public interface IBank
{
    /// <summary>How long the bank still gives more than usual; null when it does not.</summary>
    string? MultiplierTimeLeft => null;

    /// <summary>The offer has a button of its own, so the crystals keep theirs.</summary>
    bool ShowsOfferAsButton => false;

    /// <summary>Something can be had for nothing.</summary>
    bool HasGift => false;

    event Action OffersChanged { add { } remove { } }

    /// <summary>There is a bank that can be opened.</summary>
    bool IsOpen => false;

    /// <summary>The player wants to look.</summary>
    void OpenVoluntarily() { }

    /// <summary>The player can't pay for more moves.</summary>
    void OpenForMoves() { }

    /// <summary>The player can't pay for new lives.</summary>
    void OpenForLives() { }

    /// <summary>Opens the window that sells an item in packs.</summary>
    /// <returns>False when there is none.</returns>
    bool OfferPacks(string item) => false;

    /// <param name="source">For what the crystals don't do.</param>
    void ExecuteShortage(PaymentSource? source, int shortage) { }
}

/// <summary>What developers can switch off.</summary>
public interface IDebugSwitches
{
    /// <summary>Those of windows and flights.</summary>
    bool AreAnimationsSkipped => false;

    /// <summary>In places everything happens at once.</summary>
    bool IsWorldHurried => false;

    /// <summary>Levels are won as they start.</summary>
    bool AreLevelsSkipped => false;

    /// <summary>Scripts tell nothing.</summary>
    bool AreDialogsSkipped => false;

    /// <summary>Whoever plays has to be asked for consent.</summary>
    bool IsInEurope => false;

    bool TryBypassWindow(AbstractSetup setup) => false;
}

public interface ISupport
{
    bool HasHelpCenter => false;

    void SetNeedSaveSend() { }

    void ShowHelpCenter() { }

    /// <summary>The player writes to the support.</summary>
    void ShowRequestCreation() { }

    /// <summary>What the player has written, with the answers.</summary>
    void ShowRequestList() { }

    /// <summary>Something went wrong that the player can't mend.</summary>
    /// <param name="onGoOn">The player wants to try again.</param>
    void ShowSupportWindow(Action onGoOn) { }

    void SetUserLocale(string language) { }

    /// <summary>The game's page in the store.</summary>
    void OpenStorePage() => InterfaceController.Instance.OpenStorePage();
}

/// <summary>What the game tells of its use.</summary>
public interface ITracking
{
    void SettingChanged(SettingChange change) { }

    /// <summary>The player wants to rate the game.</summary>
    void LikeWindow() { }

    /// <summary>The player has too few coins, and reads what they are for.</summary>
    void CoinsExplained() { }

    /// <summary>Things of the player have another id now.</summary>
    void ItemsExchanged() { }
}

public enum SettingChange
{
    SoundOn = 0,
    SoundOff = 1,
    MusicOn = 2,
    MusicOff = 3,

    /// <summary>Developers see all of it again.</summary>
    AnimationOn = 4,
    AnimationOff = 5,
    SkipOn = 6,
    SkipOff = 7,
}

/// <summary>The player's accounts elsewhere, and what they agreed to.</summary>
public interface IPlayerNetworks
{
    bool IsFeatureStarted => false;

    /// <summary>Friends can ask each other for lives.</summary>
    bool AreLivesExchanged => false;

    /// <summary>The next login brings something.</summary>
    bool HasLoginReward => false;

    bool IsSessionOpened => false;

    bool IsInsideEU => false;

    ICommand? CreateLogin() => null;

    ICommand? CreateLogout() => null;

    ICommand? CreateJoinGroup() => null;

    /// <summary>The player chooses friends who may have a life to spare.</summary>
    void AskForLives() { }

    /// <summary>The player chooses friends who get one.</summary>
    void SendLives() { }

    void AskToCancelConsent() { }
}

/// <summary>Notices about things that a new version has changed.</summary>
public interface IChangeNotices
{
    /// <summary>Items have other names now.</summary>
    void ShowRemapResources(TokenMigrationMessage message) { }
}
