using GameCommands.KontagentCustomEvents;
using KontagentCustomEvents;

namespace Match3.Infrastructure;

/// <summary>Who has run out of moves can buy some, dearer each time, or loses.</summary>
public sealed partial class UIBorder
{
    private const float OfferDelay = 1.25f;

    private int _add5movesAttemptNumber;

    private IEnumerator<Wait> OfferMoves()
    {
        Display.ToggleButtons(false);
        yield return Wait.Seconds(OfferDelay);
        var (rules, attempt) = (ConfigMatch3.Instance, _add5movesAttemptNumber);
        LevelNeighbours.Windows.ShowAddMoves(
            rules.GetAddMovesCountForAttempt(attempt), rules.GetAddMovesPriceForAttempt(attempt),
            rules.GetAdditionalRewardsForAttempt(attempt), OnAskForMovesAnswered);
        new TrackMatch3PlusFiveCommand(Level?.Name ?? "", attempt).Execute();
    }

    private void OnAskForMovesAnswered(bool isOk, bool wasLostBuffAlertCalled)
    {
        var rules = ConfigMatch3.Instance;
        if (!isOk || PortfolioManager.Instance.Spend(ECurrency.Crystals, rules.GetAddMovesPriceForAttempt(_add5movesAttemptNumber)) is not { } spent)
        {
            ShowBoard(true);
            CompleteGame(isWin: false);
            return;
        }
        TrackAddMovesBuying(spent, wasLostBuffAlertCalled);
        int count = rules.GetAddMovesCountForAttempt(_add5movesAttemptNumber++);
        Stats?.tools_plus_five += 1;
        AddMoves(count);
        AudioManager.PlaySound(M3SoundEnum.BuyLives);
        LevelNeighbours.Boosters.AddOnBoard();
    }

    private void TrackAddMovesBuying(TokenCachedCurrency spent, bool wasLostBuffAlertCalled)
    {
        int attempt = _add5movesAttemptNumber;
        new TrackMatch3MovesPurchaseCommand(spent, "moves", attempt == 0 ? "plus_five" : $"plus_five_pack_{attempt}", wasLostBuffAlertCalled).Execute();
        foreach (var reward in ConfigMatch3.Instance.GetAdditionalRewardsForAttempt(attempt) ?? [])
            new TrackInventoryReceiveBuyCommand(reward.Item ?? "", reward.Value, spent, "match3", Level?.Name ?? "").Execute();
    }
}
