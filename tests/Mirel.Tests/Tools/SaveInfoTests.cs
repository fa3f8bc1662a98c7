using Kernova.ABTests;
using Mirel.Debuggers;
using Mirel.Tests.Ui;
using UI.Setup.Dev;

namespace Mirel.Tests.Tools;

public sealed class SaveInfoTests : IDisposable
{
    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void The_summary_follows_the_file()
    {
        using var game = new InterfaceUnderTest();
        using var loader = new SaveInfoAsyncLoader(Storage.DataFolder);
        string save = Path.Combine(Storage.DataFolder, "save.db");
        File.WriteAllText(save, "no save");
        Assert.NotEqual("", Read(static _ => true).LoadingError);

        // The game writes beside the file and renames it.
        (SaveFacade.UserInfo.UserName, SaveFacade.UserInfo.TestUser) = ("Robin", true);
        SaveFacade.UserInfo.SetChanged();
        SaveFacade.AbTests.SetObject(7, new TokenABTest { TestId = 7, Name = "purse" });
        Assert.True(SaveFacade.Instance.Save());
        var info = Read(static info => info.LoadingError.Length == 0);
        Assert.Equal(("Robin <b>*test</b>", "purse"), (info.UserName, info.AbTest));

        DebugSaveInfo Read(Func<DebugSaveInfo, bool> isExpected)
        {
            DebugSaveInfo? info = null;
            Patience.Until(() => (info = loader.GetInfo(save)) is not null && isExpected(info), static () => { });
            return info!;
        }
    }

    [Fact]
    public void Whoever_waits_for_a_choice_hears_once()
    {
        using var game = new InterfaceUnderTest();
        var answers = new List<string?>();
        InterfaceController.Instance.ShowWindow(new SelectABTest(answers.Add));
        game.Wait();
        Game.Current.Touches.Select(null);
        InterfaceController.Instance.BackButtonPressed();
        game.Wait();
        Assert.Equal([null], answers);

        InterfaceController.Instance.ShowWindow(new SelectABTest(answers.Add));
        game.Wait();
        var window = Game.Current.Scenes.Find<SectionSelectABTest>()!;
        window.OnSwitchTest(Game.Current.Scenes.FindAll<ABTestElement>().Find(static row => row.AbName == "[NO AB TESTS]")!);
        window.SaveSelectedABTest();
        game.Wait();
        Assert.Equal([null, "[NO AB TESTS]"], answers);
        Assert.Equal(ABTestsBehaviour.ForceDisabled, SaveFacade.MiscInfo.Develop.ABBehaviour);
        Assert.Empty(game.Faults);
    }
}
