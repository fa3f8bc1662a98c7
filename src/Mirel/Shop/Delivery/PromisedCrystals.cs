using Mirel.Persistence;

namespace Mirel.Shop;

/// <summary>
/// How many crystals the button showed when the player pressed it. The offer that made them more can be over when the store has
/// the money, even in another run of the game.
/// </summary>
internal static class PromisedCrystals
{
    private static Dictionary<string, int> Promises => SaveFacade.UserInfo.PromisedCrystals;

    public static void Note(TokenBankItem lot)
    {
        var shown = lot.GetVO();
        if (shown.OfferPercent == 0)
            Promises.Remove(lot.GetProductId());
        else
            Promises[lot.GetProductId()] = shown.Value;
    }

    /// <returns>Null when there is no promise: then the lot gives what it gives now.</returns>
    public static int? Find(string productId) => Promises.TryGetValue(productId, out int crystals) ? crystals : null;

    public static void SetKept(string productId) => Promises.Remove(productId);
}
