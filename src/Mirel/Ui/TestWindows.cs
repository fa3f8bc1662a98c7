using Kernova.UI.Setup;

namespace Mirel.Debuggers;

/// <param name="Show">Opens it with made-up content.</param>
/// <param name="IsInLevel">It shows only while a level runs.</param>
public sealed record TestWindow(string Group, string Name, Action Show, bool IsInLevel);

/// <summary>
/// Every window that testers can open by its name. A feature adds its own with one line where it registers the rest:
/// <c>TestWindows.Add("Shop", "Bank", static () =&gt; Bank.Create(isOffer: false));</c>
/// </summary>
public static class TestWindows
{
    private static readonly List<TestWindow> Known = [];

    public static IReadOnlyList<TestWindow> All => Known;

    /// <summary>Rewards of all kinds.</summary>
    public static List<TokenReward> Rewards =>
        [new("resources/real", 37500), new("craft_items/m3/frogs", 2), new("craft_items/m3/bomb_n_column_row", 3), new("craft_items/m3/rainbow", 3)];

    /// <param name="create">Makes the setup; with null nothing opens.</param>
    public static void Add(string group, string name, Func<AbstractSetup?> create, bool isInLevel = false) =>
        Add(new TestWindow(group, name, () => InterfaceController.Instance.ShowWindow(create()), isInLevel));

    /// <summary>For what is more than one setup. The same name again replaces the first.</summary>
    public static void Add(TestWindow window)
    {
        int known = Known.FindIndex(other => (other.Group, other.Name) == (window.Group, window.Name));
        if (known < 0)
            Known.Add(window);
        else
            Known[known] = window;
    }
}
