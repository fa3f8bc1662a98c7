using KontagentCustomEvents;
using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>More time for an expired questline, for crystals.</summary>
public static class Prolongation
{
    /// <summary>The player is asked first, and led to the bank when the crystals don't do.</summary>
    /// <param name="onProlonged">Closes the window that offered it; the places of the questline come next.</param>
    public static void Offer(GlobalQuestLine questLine, Action onProlonged)
    {
        var windows = InterfaceController.Instance;
        if (!GlobalQuestManager.Instance.HaveFreeSideQuestLineSlot())
            windows.ShowWindow(new ProlongLimitReached());
        else if (questLine.QuestLineSettings.Prolong is not { } prolong)
            return;
        else if (PortfolioManager.Instance.CrystalsCount < prolong.Price)
            windows.ShowNotEnoughCrystalsWindow(SourceOf(questLine), prolong.Price);
        else
            windows.ShowWindow(ProlongExpiredChoice.Create(prolong, isSure =>
            {
                if (isSure && prolong.Duration > 0 && questLine.IsExpired && Pay(questLine, prolong.Price))
                {
                    onProlonged();
                    windows.ShowWindow(Progress.Create(questLine));
                }
            }));
    }

    private static PaymentSource SourceOf(GlobalQuestLine questLine) => new(questLine.Name, "regular", "quest_line", "prolong");

    /// <summary>No save has the one without the other.</summary>
    private static bool Pay(GlobalQuestLine questLine, int price)
    {
        bool isPaid = price < 1;
        SaveFacade.Instance.KeepTogether(() =>
        {
            if (!isPaid && PortfolioManager.Instance.Spend(ECurrency.Crystals, price) is { } spent)
            {
                isPaid = true;
                new TrackSpendCurrencyCommand(spent, SourceOf(questLine)).Execute();
            }
            if (isPaid)
                GlobalQuestManager.Instance.ProlongQuestline(questLine);
        });
        return isPaid;
    }
}
