using Kernova.Logger;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Tutorial;

namespace Common;

/// <summary>The whole game from its first picture on, without a window. Each one goes on with the save of the last.</summary>
internal sealed partial class GameUnderTest : IDisposable
{
    private readonly Game _game = new();
    private readonly ServiceProvider _services;

    public GameUnderTest()
    {
        Screen.Resize(1280, 720);
        EngineLog.Written += Hear;
        _services = Boot.Start();
    }

    public List<string> Faults { get; } = [];

    /// <summary>In percent, as the loading screen has told them.</summary>
    public List<int> Progress { get; } = [];

    public void Dispose()
    {
        // Whoever leaves while a place loads leaves the events waiting.
        SignalsContext.Pause = false;
        _game.Dispose();
        EngineLog.Written -= Hear;
        _services.Dispose();
        (Log.Instance, Kernova.BugTracking.BugTrack.Instance) = (null!, null!);
        InterfaceNeighbours.Reset();
        EventNeighbours.Reset();
        Mirel.Economy.EconomyNeighbours.Reset();
        Mirel.Shop.ShopNeighbours.Reset();
        Match3.Infrastructure.LevelNeighbours.Reset();
        // What unlocks boosters there, once met, stays so.
        Match3.Infrastructure.ConfigMatch3.Reset();
        Mirel.Location.LocationNeighbours.Reset();
    }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            _game.Step();
            if (LoadingScreen.HasInstance())
                Progress.Add(LoadingScreen.Instance.ProgressPercents);
        }
    }

    public void Until(Func<bool> condition, string what)
    {
        for (int frame = 0; frame < 6000 && !condition(); frame++)
        {
            Step();
            // Some steps work on other threads, which a busy machine may leave waiting for long.
            if (frame > 3000)
                Thread.Sleep(10);
            else if (frame % 10 == 0)
                Thread.Sleep(1);
        }
        Assert.True(condition(), $"{what} never came. {string.Join("\n", Faults)}");
    }

    /// <summary>Touches a button as a finger does.</summary>
    public void Tap(string name)
    {
        var button = Find(name)!;
        var point = button.ScreenPlace;
        Assert.True(button.IsInReach, $"{name} is covered by {_game.Touches.Find(point).Target?.Path}");
        Input.Press(point);
        Step();
        Input.Release(point);
        Step();
    }

    /// <summary>Each once its window has opened.</summary>
    public void TapInTurn(params ReadOnlySpan<string> names)
    {
        foreach (string name in names)
        {
            Until(() => Find(name) is not null, name);
            Step(60);
            Tap(name);
        }
    }

    public static Button? Find(string name) =>
        Game.Current.Scenes.FindAll<Button>().Find(button => button.IsNamed(name));

    /// <summary>Past the intro, or through the gates, into the place.</summary>
    /// <param name="isGreeted">Also watches the first scene that the place plays to a new player.</param>
    public void EnterPlace(bool isGreeted = false)
    {
        if (!isGreeted)
            SceneEvent.StartLoad.AddListener(KnowPlace);
        Until(
            static () =>
            {
                Find("Skip")?.Press();
                return Find("Start") is not null || IsInPlace;
            },
            "The start button");
        if (!IsInPlace)
            Tap("Start");
        Until(static () => IsInPlace, "The place");
        SceneEvent.StartLoad.RemoveListener(KnowPlace);
        if (!isGreeted)
            KnowGame();
    }

    private static bool IsInPlace => GameState.IsReady && !ObjectScene.IsSceneLoading;

    /// <summary>Nobody greets this player.</summary>
    private static void KnowPlace(string location) => SaveFacade.Locations.GetOrCreateLocation(location).VarsMap["intro"] = 1;

    /// <summary>Nobody leads this player.</summary>
    private static void KnowGame()
    {
        foreach (string tutorial in TutorialsManager.Instance.TutorialsConfig!.Tutorials)
            SaveFacade.Tutorials.SetTutorialPassed("tutorials/" + tutorial);
        TutorialsManager.Instance.BreakCurrent();
    }

    private void Hear(LogEntry entry)
    {
        if (entry.Kind is not (LogKind.Info or LogKind.Warning))
            Faults.Add(entry.Text);
    }
}
