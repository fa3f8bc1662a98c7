using UI;
using UI.Setup.Craft;

namespace Mirel.Crafting;

/// <summary>What the window of an object shows for one recipe.</summary>
public sealed record RecipePanelSetup(JConfigRecipe Recipe, ICraftController CraftController, IViralSectionController SectionController);

/// <summary>The recipes that an object can make, one panel for each.</summary>
public sealed class SectionCraftNew : ViralSection<Craft>
{
    private readonly CraftRecipesDataProvider _dataProvider = new();

    [Authored] private ListView _scroller;
    [Authored] private CraftRecipePanel? _cellViewPrefab;

    private float? _scrollPosition;
    private Action? _onLeave;

    public override void InitWith(Craft? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _onLeave = setup.OnLeave;
        SetHeaderText(setup.WindowTitle);
        var book = BalanceManager.Instance.GetQuestLineRecipes(setup.CraftController.GetQuestlineName());
        var recipes = setup.RecipeList.Select(name => book?.GetRecipe(name)).OfType<JConfigRecipe>().Where(static recipe => recipe.IsAvailable);
        _dataProvider.SetData(_cellViewPrefab!, [.. recipes.Select(recipe => new RecipePanelSetup(recipe, setup.CraftController, this))]);
        _scroller.Source = _dataProvider;
        (_scrollPosition, _scroller.ScrollPosition) = (null, 0);
    }

    /// <summary>By the player's own hand: nothing was begun.</summary>
    public override void OnCloseButtonPressed()
    {
        if (IsAnimating || IsClosing)
            return;
        base.OnCloseButtonPressed();
        Once.Tell(ref _onLeave);
    }

    public override void UpdateSection() => _scroller.Reload(_scrollPosition ?? 0);

    protected override void OnShowSection() => UpdateSection();

    protected override void OnHideSection() => _scrollPosition = _scroller.ScrollPosition;
}

public sealed class CraftRecipesDataProvider : IListSource
{
    private const float CellSize = 350;

    private CraftRecipePanel _cellViewPrefab = null!;
    private List<RecipePanelSetup> _list = [];

    public void SetData(CraftRecipePanel cellViewPrefab, List<RecipePanelSetup> list) => (_cellViewPrefab, _list) = (cellViewPrefab, list);

    public int GetNumberOfCells(ListView list) => _list.Count;

    public float GetCellViewSize(ListView list, int dataIndex) => CellSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var panel = list.TakeCell(_cellViewPrefab);
        panel.SetData(_list[dataIndex]);
        return panel;
    }
}
