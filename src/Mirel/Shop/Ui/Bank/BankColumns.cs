namespace UI;

/// <summary>How the lots stand side by side: sets alone, plain lots in pairs.</summary>
public static class BankColumns
{
    private const int CutPairs = 2;
    private const int CutSets = 2;

    public static bool IsSet(IReadOnlyList<TokenBankItem> column) => column[0].HasItems;

    /// <summary>A pair stands where its second lot does; a lot that stays alone comes last.</summary>
    public static List<IReadOnlyList<TokenBankItem>> Arrange(IEnumerable<TokenBankItem> lots)
    {
        var columns = new List<IReadOnlyList<TokenBankItem>>();
        TokenBankItem? alone = null;
        foreach (var lot in lots)
        {
            if (lot.HasItems)
            {
                columns.Add([lot]);
            }
            else if (alone is null)
            {
                alone = lot;
            }
            else
            {
                columns.Add([alone, lot]);
                alone = null;
            }
        }
        if (alone is not null)
            columns.Add([alone]);
        return columns;
    }

    /// <summary>The first of them, and which has room for the way to all; −1 when there are too few to hide any.</summary>
    public static (List<IReadOnlyList<TokenBankItem>> Columns, int MoreColumn) Cut(List<IReadOnlyList<TokenBankItem>> all)
    {
        int sets = 0, pairs = 0;
        var first = all.FindAll(column => IsSet(column) ? ++sets <= CutSets : ++pairs <= CutPairs);
        int last = first.FindLastIndex(static column => !IsSet(column));
        // In its place goes the second lot of the last pair.
        bool hidesAny = first.Count < all.Count || pairs >= CutPairs && first[last].Count > 1;
        return pairs >= CutPairs && hidesAny ? (first, last) : (all, -1);
    }
}
