using Offers;

namespace Mirel.App;

/// <summary>Asks the features what will happen while the game is away.</summary>
public sealed class NotificationSources : INotificationSources
{
    public int? DailyBonusReadyTime => DailyBonusForRetentionManager.HasInstance() && DailyBonusForRetentionManager.Instance.IsNeedNotification
        ? SaveFacade.DailyBonus.ReadyTime
        : null;

    public IEnumerable<int> GetTimesToCompleteOffers(string type) =>
        OffersModel.Instance.GetOffersByType(Enum.Parse<OfferTypes>(type))?.Select(static offer => offer.GetTimeToComplete()).OfType<int>() ?? [];

    public bool IsFirstSideQuestLineWaiting
    {
        get
        {
            if (!GlobalQuestManager.HasInstance())
                return false;
            var sideLines = GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.SideQuestLine);
            return sideLines.Exists(static line => line.IsAvailable)
                && sideLines.TrueForAll(static line => line.CurrentState is QuestLineStateEnum.Locked or QuestLineStateEnum.Available);
        }
    }
}
