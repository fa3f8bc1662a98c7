using System.Text;
using Match3;
using Match3.Elements;
using Match3.Infrastructure;

namespace Common;

/// <summary>Writes a level as text: its board with walls and elements, its targets and its colours.</summary>
public static class LevelPrinter
{
    public static string Print(string name, LevelConfig level)
    {
        var text = new StringBuilder();
        var legend = new SortedSet<string>();
        text.AppendLine($"{name}: {level.Column} x {level.Row}, {level.Moves} moves");
        text.AppendLine($"collect {string.Join(" and ", level.Targets.Select(Describe))}");
        text.AppendLine($"colours {string.Join(", ", level.UsingColors.Zip(level.ColorWeight, (color, weight) => $"{(ElementColor)color} {weight}"))}");

        var walls = level.WallsLayerData.Select(wall => (wall.Orientation, wall.Position)).ToHashSet();
        for (var y = -1; y < level.Row; y++)
        {
            if (y >= 0)
                AppendRow(x => x < 0 ? "" : Cell(level, x + y * level.Column, legend), Orientation.WALL_VERTICAL, "│", y);
            if (walls.Any(wall => wall.Orientation == Orientation.WALL_HORIZONTAL && wall.Position.y == y))
                AppendRow(x => x < 0 ? "" : walls.Contains((Orientation.WALL_HORIZONTAL, new(x, y))) ? "───" : "   ", Orientation.NONE, "", y);
        }
        text.AppendLine(string.Join(", ", legend));
        return text.ToString();

        void AppendRow(Func<int, string> cell, Orientation edge, string wall, int y)
        {
            var row = new StringBuilder();
            for (var x = -1; x < level.Column; x++)
                row.Append(cell(x)).Append(walls.Contains((edge, new(x, y))) ? wall : " ");
            text.AppendLine(row.ToString().TrimEnd());
        }
    }

    private static string Describe(LevelTarget target) =>
        target.colorId == 0
            ? $"{target.amount} {TargetKinds.NameOf(target.type)}"
            : $"{target.amount} {TargetKinds.NameOf(target.type)} {(ElementColor)target.colorId}";

    /// <summary>Three signs: what the cell is, what stands in it, and which portal or hat it is.</summary>
    private static string Cell(LevelConfig level, int i, SortedSet<string> legend)
    {
        var tile = level.TileLayerData[i];
        if (tile.Type == BoardCellType.NONE)
            return "   ";
        var kind = tile.Type switch
        {
            BoardCellType.SPAWN or BoardCellType.BOOK_SPAWN => Sign('v', "spawner"),
            BoardCellType.PORTAL_IN => Sign('>', "portal entry"),
            BoardCellType.PORTAL_OUT => Sign('<', "portal exit"),
            BoardCellType.BOARD or BoardCellType.PASS_THROUGH => ' ',
            _ => Sign('^', "hat, book target or coin spawner"),
        };
        return $"{kind}{Item()}{(tile.Index > 0 ? tile.Index % 10 : " ")}";

        char Item()
        {
            if (tile.Type == BoardCellType.PASS_THROUGH)
                return Sign(':', "items fall through");
            if (level.ForegroundLayerData.ElementAtOrDefault(i) is { } cover)
                return Sign(cover.Kind?.Sign ?? char.ToLowerInvariant(cover.Type.ToString()[0]), $"covered: {cover.Kind?.Tile["front_".Length..] ?? $"{cover.Type}".ToLowerInvariant()}");
            var item = level.ItemLayerData.ElementAtOrDefault(i) ?? new MiddleItemData();
            return item.Type switch
            {
                MidItemType.NONE => ' ',
                MidItemType.GEM when item.Index < 1 => '·',
                MidItemType.GEM => Sign(((ElementColor)item.Index).ToString()[0], $"{(ElementColor)item.Index}"),
                MidItemType.SPECIAL_BOMB => Sign('@', "bomb"),
                MidItemType.SPECIAL_RAINBOW => Sign('*', "rainbow"),
                MidItemType.SPECIAL_ROCKET_COLUMN => Sign('|', "rocket, column"),
                MidItemType.SPECIAL_ROCKET_ROW => Sign('-', "rocket, row"),
                MidItemType.SPECIAL_FROG => Sign('%', "frog"),
                MidItemType.NAMED => Sign(item.Kind!.Sign, item.Kind.Tile),
                _ => Sign('?', item.Type.ToString()),
            };
        }

        char Sign(char sign, string meaning)
        {
            legend.Add($"{sign} {meaning}");
            return sign;
        }
    }
}
