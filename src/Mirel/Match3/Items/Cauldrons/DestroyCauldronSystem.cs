/*
 * Counts down the ingredients that each cauldron waits for and starts destroying all its parts at
 * zero. Initialize groups the parts into cauldrons, then follows the guides from each ingredient
 * to find the cauldron it belongs to. This has to happen before anything walks, because guides
 * disappear behind a walking ingredient. Afterwards each destroyed ingredient that lies in a
 * cauldron's cell lowers the count by one.
 */
namespace Match3.ECS.Systems;

/// <summary>A cauldron has done its work when all ingredients on the paths that lead to it have arrived.</summary>
public sealed class DestroyCauldronSystem(Contexts contexts, M3Settings settings, LevelConfig levelConfig)
    : SafeReactiveSystem<ItemsEntity>(contexts.items), IInitializeSystem, ITearDownSystem
{
    private const int LongestPath = 100;

    /// <summary>From a cauldron's upper left part to the others.</summary>
    private static readonly IntVector2[] _partsOffset = [IntVector2.Right, IntVector2.DownRight, IntVector2.Down];

    private readonly ItemsContext _items = contexts.items;
    private readonly BackItemsContext _backItems = contexts.backItems;
    /// <summary>
    /// A cauldron's place in this list is its key in the targets, so entries must not be moved or
    /// removed during a level.
    /// </summary>
    private readonly List<List<ItemsEntity>> _cauldrons = [];

    /// <summary>How many ingredients each cauldron still waits for.</summary>
    private readonly Dictionary<int, int> _targets = [];

    public void Initialize()
    {
        // Has to come first: the targets are keyed by the index of a cauldron in the list filled
        // here.
        FillEntireCauldrons();
        FillIngredientsTargets();
    }

    public void TearDown()
    {
        _targets.Clear();
        _cauldrons.Clear();
    }

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Destroyed).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasCauldronIngredient: true, isDestroyed: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var ingredient in entities)
        {
            // An ingredient destroyed outside a cauldron doesn't count, nor does one in a cauldron
            // that is already leaving.
            if (_items.GetCauldronIn(ingredient.position.Value) is { hasDestroying: false } part)
                TryRemoveCauldron(part);
        }
    }

    private void FillEntireCauldrons()
    {
        var claimed = new HashSet<IntVector2>();
        for (int x = 0; x < levelConfig.Column; x++)
        {
            for (int y = 0; y < levelConfig.Row; y++)
            {
                var cell = new IntVector2(x, y);
                if (claimed.Contains(cell) || _items.GetCauldronIn(cell) is not { } first)
                    continue;
                // Claiming the other three cells keeps the same cauldron from being listed again
                // when the scan reaches them. The offsets fit only if the first part met is the
                // upper left one, so they and the order of the scan belong together.
                claimed.UnionWith(_partsOffset.Select(offset => cell + offset));
                // Cells without a cauldron part are left out, so a list can hold fewer than four.
                _cauldrons.Add([first, .. _partsOffset.Select(offset => _items.GetCauldronIn(cell + offset)).OfType<ItemsEntity>()]);
            }
        }
    }

    private void FillIngredientsTargets()
    {
        foreach (var ingredient in _items.GetGroup(ItemsMatcher.CauldronIngredient))
        {
            // Two ingredients that lead to the first cauldron give the entry 0 a value of 2. A
            // cauldron that no path reaches gets no entry.
            if (GetTargetForIngredient(ingredient.position.Value) is { } part)
                _targets[GetCauldronIndexOf(part)] = _targets.GetValueOrDefault(GetCauldronIndexOf(part)) + 1;
            else
                Log.Error("Failed to get target for cauldron ingredient!");
        }
    }

    private ItemsEntity? GetTargetForIngredient(IntVector2 cell)
    {
        // Follows guides until a cell has none; that cell must hold the cauldron. The limit stops
        // the walk at the guide reached after 100 steps, so a circle can't hang the start of a
        // level.
        for (int steps = 0; _backItems.GetCauldronGuideIn(cell) is { } guide; steps++)
        {
            if (steps == LongestPath)
            {
                Log.Error("Ingredient route is too long! Is it cycled?");
                break;
            }
            cell += guide.cauldronGuide.Direction;
        }
        return _items.GetCauldronIn(cell);
    }

    private int GetCauldronIndexOf(ItemsEntity part) => _cauldrons.FindIndex(parts => parts.Contains(part));

    private void TryRemoveCauldron(ItemsEntity part)
    {
        int index = GetCauldronIndexOf(part);
        // With two ingredients the first arrival leaves 1 and returns, the second reaches 0 and
        // goes on. The entry must exist, which holds for cauldrons that were counted at the start.
        if (--_targets[index] > 0)
            return;
        _targets.Remove(index);
        foreach (var each in _cauldrons[index])
            each.StartDestroy(settings.CauldronDestroyTicks);
    }
}
