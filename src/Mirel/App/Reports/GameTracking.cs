using KontagentCustomEvents;
using Scripts.Scripting;

namespace Mirel.App;

/// <summary>Turns what windows, scenes and daily things tell into reports.</summary>
public sealed class GameTracking : ITracking
{
    public void SettingChanged(SettingChange change) => new TrackSettingsCommand(change).Execute();

    public void LikeWindow() => new TrackLikeWindowCommand(TrackLikeWindowCommand.TypeAction.like).Execute();

    public void InputName(string name, bool isFirstTime) => new TrackInputName(name, isFirstTime).Execute();

    public void CoinsExplained() => new TrackCoinsInfoCommand(TrackCoinsInfoCommand.OpenType.Shortage).Execute();

    public void DialogSkipped(string firstItem) => new TrackDialogCommand(firstItem, TrackDialogCommand.DialogEvent.Skip).Execute();

    public void ChoiceMade(string? question, string answer) => new TrackChoiceCommand(question, answer).Execute();

    public void ScriptEvent(string? name, List<string> subtypes) => new TrackCustomInstructionCommand(name, subtypes).Execute();

    public void IntroPageStarted(int page) => new TrackInrtoComixProgressCommand(page, TrackInrtoComixProgressCommand.ActionType.Start).Execute();

    public void IntroFinished(int page) => new TrackInrtoComixProgressCommand(page, TrackInrtoComixProgressCommand.ActionType.Finish).Execute();

    public void ReceivePrizes(List<TokenReward> prizes, PrizeSourceType source, string subSource) =>
        new TrackInventoryReceivePrizeListCommand<TokenReward>(prizes, source, subSource).Execute();

    public void ItemsExchanged() => new TrackExchangeItemsCommand().Execute();

    public void ItemSpent(TokenInventoryItem spent, string source, string subSource) =>
        new TrackInventorySpendCommand(spent, new PaymentSource(source, subSource)).Execute();

    public void ReceiveGrind(List<TokenReward> found) => TrackInventoryReceiveGrindManager.Track(found, thing: null);

    public void CurrencySpent(TokenCachedCurrency spent, string source, string subSource) =>
        new TrackSpendCurrencyCommand(spent, new PaymentSource(source, subSource, "")).Execute();

    public void DailyBonusWindow(string? day) => new TrackDailyBonusWindowCommand(
        day is null ? TrackDailyBonusWindowCommand.WindowEvent.Open : TrackDailyBonusWindowCommand.WindowEvent.Receive, day).Execute();

    public void WheelSpin(int attempt, int sector) => new TrackM3WheelSpinCommand(attempt, sector).Execute();

    public void WheelSpinPaid(TokenCachedCurrency spent) => new TrackWheelSpendCurrencyCommand(spent).Execute();

    public void MiniEventGift(List<TokenReward> gift, string eventName, int milestone) =>
        new TrackInventoryReceiveMinieventGift(gift, eventName, milestone).Execute();
}
