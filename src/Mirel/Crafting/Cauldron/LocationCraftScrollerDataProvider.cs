namespace Mirel.Crafting;

/// <summary>How cards move and shrink with their distance from the middle, in cards. Each pair counts for the distance and for its square.</summary>
public sealed class LocationCraftScrollerCoverflowParams
{
    public float XShiftK;
    public float XShiftQuadK;
    public float YShiftK;
    public float YShiftQuadK;
    public float ScaleK;
    public float ScaleQuadK;
}

/// <summary>Gives the list of the cauldron its cards.</summary>
public sealed class LocationCraftScrollerDataProvider : IListSource
{
    public int CellSize = 110;
    public LocationCraftItem? ItemViewPrefab;
    public LocationCraftScrollerCoverflowParams CoverflowParams = new();

    private SectionLocationCraft _craftSection = null!;
    private List<JConfigRecipe> _recipes = [];

    public void SetData(SectionLocationCraft section, List<JConfigRecipe> recipes) => (_craftSection, _recipes) = (section, recipes);

    public int GetNumberOfCells(ListView list) => _recipes.Count;

    public float GetCellViewSize(ListView list, int dataIndex) => CellSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var card = list.TakeCell(ItemViewPrefab!);
        card.Owner.Name = $"Item {dataIndex}";
        card.Setup(_craftSection, list, _recipes[dataIndex], dataIndex, CoverflowParams);
        return card;
    }
}
