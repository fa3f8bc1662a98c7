using System.Text;
using Entities;
using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;

namespace Common;

/// <summary>Writes a board as it stands.</summary>
public static class BoardPrinter
{
    /// <summary>Two signs for each cell: its item and what covers it.</summary>
    public static string Print(Contexts contexts)
    {
        var text = new StringBuilder();
        for (int y = 0; y < contexts.board.board.Height; y++)
        {
            var row = new StringBuilder();
            for (int x = 0; x < contexts.board.board.Width; x++)
            {
                var cell = new IntVector2(x, y);
                row.Append(Item(contexts, cell)).Append(Cover(contexts.frontItems.GetItemIn(cell))).Append(' ');
            }
            text.AppendLine(row.ToString().TrimEnd());
        }
        return text.ToString();
    }

    /// <summary>
    /// The items, beside them what covers them, and what lies below, each with its lives, the hits that it has taken or a ' for
    /// stone. Layers without anything are left out.
    /// </summary>
    public static string PrintLayers(Contexts contexts)
    {
        var (width, height) = (contexts.board.board.Width, contexts.board.board.Height);
        List<Func<IntVector2, string>> layers = [cell => $"{Item(contexts, cell)}{Lives(contexts.items.GetItemIn(cell))}"];
        if (contexts.frontItems.Count + contexts.itemStates.Count > 0)
            layers.Add(cell => Cover(contexts, cell));
        if (contexts.backItems.Count > 0)
            layers.Add(cell => Ground(contexts.backItems.GetItemsIn(cell).FirstOrDefault()));
        return string.Join(Environment.NewLine, Enumerable.Range(0, height).Select(y =>
            string.Join("   ", layers.Select(layer => string.Join(' ', Enumerable.Range(0, width).Select(x => layer(new(x, y)).PadRight(2))))).TrimEnd()));
    }

    private static string Lives(IEntity? entity) => entity switch
    {
        ILives { hasLives: true } living => $"{living.lives.Value}",
        IHits { hasHits: true } hit => $"{hit.hits.Value}",
        IStoned { hasStoned: true } => "'",
        IStunned { hasStunned: true } stunned => $"{stunned.stunned.Value}",
        _ => "",
    };

    private static string Cover(Contexts contexts, IntVector2 cell)
    {
        if (string.Concat(contexts.frontItems.GetItemsIn(cell).Select(static cover => $"{Cover(cover)}{Lives(cover)}")) is { Length: > 0 } covers)
            return covers;
        return contexts.items.GetItemIn(cell) is { hasIced: true } item && contexts.itemStates.GetEntitiesWithIced(item.iced.Id).First is { } ice
            ? $"i{Lives(ice)}"
            : ".";
    }

    private static string Ground(BackItemsEntity? item) => item is null ? "." : $"{item.Kind?.Sign ?? '?'}{Lives(item)}";

    /// <summary>Gems by the first letter of their colour.</summary>
    private static char Item(Contexts contexts, IntVector2 cell) => contexts.items.GetItemIn(cell) switch
    {
        null => contexts.board.CanHoldElement(cell) ? '.' : contexts.board.IsPassThroughCell(cell) ? ':' : ' ',
        { isGem: true } gem => gem.color.Value.ToString()[0],
        { isGateKey: true } key => char.ToLowerInvariant(key.color.Value.ToString()[0]),
        { hasBooster: true } booster => booster.booster.Type switch
        {
            BoosterType.Bomb => '@',
            BoosterType.Frog => '%',
            BoosterType.RocketRow => '-',
            BoosterType.RocketColumn => '|',
            _ => '*',
        },
        { Kind: { } kind } => kind.Sign,
        _ => '?',
    };

    private static char Cover(FrontItemsEntity? cover) => cover is null ? ' ' : cover.Kind?.Sign ?? '?';
}
