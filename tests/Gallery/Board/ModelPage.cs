using Match3;
using Match3.ECS.Components;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>Prints a level, puts its items into the board's model, swaps two of them and prints what the model tells meanwhile.</summary>
internal static class ModelPage
{
    public static void Show(string[] names)
    {
        if (names.Length == 0)
        {
            Console.WriteLine("Which level?");
            return;
        }

        LevelPage.Show(names[..1]);
        var file = SourceTree.Path($"content/configs/match3/levels/{names[0]}.json");
        if (!File.Exists(file))
            return;
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!);
        var items = new Contexts().items;
        for (var cell = 0; cell < level.ItemLayerData.Count; cell++)
            if (level.ItemLayerData[cell].Type != MidItemType.NONE)
                Fill(items.CreateEntity(), level.ItemLayerData[cell], new IntVector2(cell % level.Column, cell / level.Column));

        Console.WriteLine($"{items.Count} items, among them:");
        foreach (var item in items.Entities.Take(5))
            Console.WriteLine($"  {item}");
        if (items.GetGroup(ItemsMatcher.Position).FirstOrDefault(item => Right(items, item) is not null) is not { } left)
            return;
        var right = Right(items, left)!;
        var (from, to) = (left.position.Value, right.position.Value);

        Console.WriteLine($"Swapping {from} and {to}:");
        var placed = items.GetGroup(ItemsMatcher.Position);
        placed.EntityRemoved += (_, item, _, component) => Console.WriteLine($"  {item} leaves {component}");
        placed.EntityAdded += (_, item, _, component) => Console.WriteLine($"  {item} enters {component}");
        left.ReplacePosition(to);
        right.ReplacePosition(from);
        foreach (var cell in new[] { from, to })
            Console.WriteLine($"  {cell} holds {string.Join(", ", items.GetEntitiesWithPosition(cell))}");
    }

    private static ItemsEntity? Right(ItemsContext items, ItemsEntity item) =>
        items.GetEntitiesWithPosition(item.position.Value + IntVector2.Right).First;

    private static void Fill(ItemsEntity item, MiddleItemData data, IntVector2 cell)
    {
        item.AddPosition(cell);
        item.AddLayer(ItemLayer.Middle);
        item.isGem = data.Type == MidItemType.GEM;
        if (item.isGem && data.Index > 0)
            item.AddColor((ElementColor)data.Index);
    }
}
