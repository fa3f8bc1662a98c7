/*
 * Covers windows whose templates come from package files on disk, and the checks that keep lists
 * of templates in order. The constructor unpacks the packages, so each test starts with a full
 * folder, and Dispose deletes that folder again. In between, tests remove, damage or add files and
 * watch what showing a window or another extraction makes of them. The tests on lists build a
 * UIPrefabsCollection by hand and compare its entries and the faults reported.
 */
using Kernova.UI.Editor;
using Kernova.UI.Setup;
using UI.Setup.Choice;
using UI.Setup.Error;

namespace Mirel.Tests.Ui;

/// <summary>Windows from packages, as where a server delivers content.</summary>
public sealed class WindowPackageTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    /// <summary>
    /// Field initialisers run before this body, so the interface that Extract steps already exists.
    /// </summary>
    public WindowPackageTests() => Extract();

    private static string Package => Path.Combine(UILoader.UiBundlesPath, "GUI", "Choice.ConfirmPurchase");

    public void Dispose()
    {
        // The folder lies at a static path, so files left here would reach the next test.
        Directory.Delete(UILoader.UiBundlesPath, recursive: true);
        _interface.Dispose();
    }

    [Fact]
    public void A_window_opens_again_and_again_and_its_package_closes_with_it()
    {
        // The second round fails if the first left the package open or half closed.
        for (int i = 0; i < 2; i++)
        {
            InterfaceUnderTest.Windows.ShowWindow(NotEnoughCoins.Create(null));
            _interface.Wait();
            Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Error.NotEnoughCoins"));
            _interface.Press("Ok");
            _interface.Wait();
        }
        Assert.Empty(_interface.Faults);
        // A closed package leaves its file to whoever replaces it; the next window reads the new one.
        File.Delete(Path.Combine(UILoader.UiBundlesPath, "GUI", "Error.NotEnoughCoins"));
        InterfaceUnderTest.Windows.ShowWindow(NotEnoughCoins.Create(null));
        // Checked without a step: the package has to be back on disk when ShowWindow returns.
        Assert.True(File.Exists(Path.Combine(UILoader.UiBundlesPath, "GUI", "Error.NotEnoughCoins")));
    }

    [Theory]
    [InlineData(null), InlineData("no package")]
    public void A_missing_or_damaged_package_is_unpacked_again(string? content)
    {
        // Null stands for a missing file. Other content is written over the package, so that it
        // exists but cannot be read as one.
        if (content is null)
            File.Delete(Package);
        else
            File.WriteAllText(Package, content);
        InterfaceUnderTest.Windows.ShowWindow(ConfirmPurchase.Create(null));
        _interface.Wait();
        Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Choice.ConfirmPurchase"));
    }

    [Fact]
    public void Every_template_can_show_the_setup_it_is_named_after()
    {
        string folder = Path.Combine(Storage.ContentFolder, "UI");
        // The pattern takes only names with a dot inside. Choice.ConfirmPurchase.xml gives the key
        // Choice.ConfirmPurchase, as just the last extension is cut off.
        string[] keys = [.. Directory.GetFiles(folder, "*.*.xml").Select(static file => Path.GetFileNameWithoutExtension(file))];
        // With no files the next check would pass without having looked at anything.
        Assert.NotEmpty(keys);
        Assert.Empty(keys.SelectMany(static key => UIPrefabsCheck.FindFaults(key, Assets.Get<SceneObject>(UILoader.UI_PATH + key))));
    }

    [Fact]
    public void A_list_of_templates_follows_the_setups_there_are()
    {
        var list = InterfaceUnderTest.Windows.Owner.Add<UIPrefabsCollection>();
        var (purchase, coins) = (Template("Choice.ConfirmPurchase"), Template("Error.NotEnoughCoins"));
        list.Add(new UIPrefabInfo("Choice.OldName", purchase));
        list.Add(new UIPrefabInfo("Error.NotEnoughCoins", coins));
        list.Add(new UIPrefabInfo("Error.Gone", null));
        // Error.Newer has no entry and reaches the coins template in two steps, by way of
        // Error.New.
        var bases = new Dictionary<string, string> { ["Error.Newer"] = "Error.New", ["Error.New"] = UIPrefabsCheck.GetSetupKey(coins)! };
        string[] keys = ["Choice.ConfirmPurchase", "Error.Newer", "Error.NotEnoughCoins", "Other"];

        Assert.True(list.Validate(keys, bases));
        // The entry under the old name keeps its template and gets the present key, Error.Gone is
        // dropped, and Other, for which there is no template, stays listed with null.
        Assert.Equal([("Choice.ConfirmPurchase", purchase), ("Error.Newer", coins), ("Error.NotEnoughCoins", coins), ("Other", null)],
            list.Select(static info => (info.WindowSetup, info.Prefab)));
        // Validate tells whether it changed something, so a second run on the same keys must
        // return false.
        Assert.False(list.Validate(keys, bases));

        static SceneObject Template(string key) => Assets.Get<SceneObject>(UILoader.UI_PATH + key)!;
    }

    [Fact]
    public void Templates_that_could_not_show_their_window_are_found()
    {
        var list = InterfaceUnderTest.Windows.Owner.Add<UIPrefabsCollection>();
        var (good, bare) = (SceneObject.CreateOriginal("Good"), SceneObject.CreateOriginal("Bare"));
        good.Add<DummySection>();
        bare.Active = false;
        new SceneObject("Icon", bare).Add<Image>();
        list.Add(new UIPrefabInfo("Good", good));
        list.Add(new UIPrefabInfo("Bare", bare));
        list.Add(new UIPrefabInfo("Gone", null));
        // Bare is named twice, once for having no window script and once for its image without a
        // picture. Good is not named, although it was on and had to be turned off.
        Assert.Equal(["Bare", "Bare", "Gone"], list.ValidateWindowPrefabs());
        Assert.False(good.Active);
        string[] told = ["Scripts is missing in windows (1) !", "Prefabs is NULL for setup keys:", "Prefabs was ON - turned OFF:", "image is null on Bare/Icon"];
        Assert.All(told, line => Assert.Contains(_interface.Faults, fault => fault.Contains(line)));
    }

    [Fact]
    public void Each_start_fills_gaps_and_removes_what_no_window_needs()
    {
        string stray = Path.Combine(UILoader.UiBundlesPath, "GUI", "Old.Window");
        File.WriteAllText(stray, "");
        File.Delete(Package);
        // Plays the next start: the deleted package returns and the stray file goes.
        Extract();
        Assert.Equal((false, true), (File.Exists(stray), File.Exists(Package)));
    }

    /// <summary>
    /// The command works over several frames, so the interface is stepped until it is complete.
    /// Complete only says that it has ended, hence the separate look at Success.
    /// </summary>
    private void Extract()
    {
        var command = new ExtractUIBundlesCommand(isUsed: true);
        command.Execute();
        Patience.Until(() => command.Complete, () => _interface.Step());
        Assert.True(command.Success);
    }
}
