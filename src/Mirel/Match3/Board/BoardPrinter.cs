using System.Text;
using Match3.ECS;
using Match3.ECS.Extensions;

namespace Match3.Infrastructure;

/// <summary>Writes a board as it stands: two signs for each cell, its item and what covers it.</summary>
public static class BoardPrinter
{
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
        { hasEmptyBooster: true } => 'o',
        { isCoin: true } => '$',
        { isBook: true } => 'B',
        { isLotus: true } => 'Y',
        { hasBarrel: true } => 'U',
        { hasStoningEye: true } => '0',
        { hasCauldron: true } => 'C',
        { hasCauldronIngredient: true } => 'i',
        _ => '?',
    };

    private static char Cover(FrontItemsEntity? cover) => cover switch
    {
        null => ' ',
        { isChain: true } => 'c',
        { isBox: true } => 'b',
        { hasCoffer: true } => 't',
        { isAmber: true } => 'a',
        { hasLantern: true } => 'l',
        { isSpiritFrame: true } => 's',
        { isDarkness: true } => 'd',
        { isAmethyst: true } => 'm',
        { hasGates: true } => 'g',
        { isMrSludger: true } => 'z',
        _ => '?',
    };
}
