using Kernova.Saves;
using Offers;

namespace Mirel.Shop;

/// <summary>How far each offer has come, by its id.</summary>
public sealed class OffersEntry(ISaver saver) : AbstractDictMirelEntry<string, OfferSavedData>(saver), ILastingEntry
{
    /// <summary>Developers watch offers through this.</summary>
    public event Action? OfferSaved;

    public override string GetKey() => "offers";

    public void PassTime(int saved)
    {
        foreach (var offer in Data.Values)
        {
            offer.PassTime(saved);
            SetChanged();
        }
    }

    public void SaveOffer(ISavedOffer offer)
    {
        SetObject(offer.Id, offer.GetDataForSave());
        OfferSaved?.Invoke();
    }

    /// <summary>False for an offer that was never saved.</summary>
    public bool UpdateOfferFromSave(ISavedOffer offer)
    {
        if (!TryGetValue(offer.Id, out var saved) || saved is null)
            return false;
        offer.UpdateFromSaveData(saved);
        return true;
    }

    public void RemoveUnknownOffers(Func<string, bool> isKnown) => Data.RemoveItems(id => !isKnown(id));
}
