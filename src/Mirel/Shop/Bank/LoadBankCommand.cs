using Kernova.Analytics;
using Kernova.IAP;

namespace Mirel.Shop;

/// <summary>Asks the store for everything that is sold.</summary>
/// <param name="silentMode">The player isn't told when the store can't be reached.</param>
public sealed class LoadBankCommand(bool silentMode) : AbstractProgressCommand
{
    protected override void ExecInternal() => IAPFacade.Initialize(
        JConfigInAppPurchases.Instance.GetAllProductIds(),
        isReady =>
        {
            Success = isReady;
            NotifyComplete();
        },
        silentMode);

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.LOAD_BANK), time);
}
