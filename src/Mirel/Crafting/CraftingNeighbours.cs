namespace Mirel.Crafting;

/// <summary>The features around crafting. Each puts its own answer in here; until then nobody answers, and nothing happens.</summary>
public static class CraftingNeighbours
{
    static CraftingNeighbours() => Reset();

    public static IPackShop Packs { get; set; }

    public static void Reset()
    {
        Packs = new Nobody();
    }

    private sealed class Nobody : IPackShop;
}

/// <summary>Sells things that come in packs of several sizes.</summary>
public interface IPackShop
{
    void Open(string item) { }
}
