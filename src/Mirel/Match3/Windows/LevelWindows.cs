using ServerMessages;
using UI.Setup.Match3;
using UI.Setup.ServerMessage;

namespace Match3.Windows;

/// <summary>Asks the player by the game's windows.</summary>
public sealed class LevelWindows : ILevelWindows
{
    public bool IsStartOpen => Windows.IsWindowSetuped<Match3Start>();

    private static InterfaceController Windows => InterfaceController.Instance;

    public void ShowStart(M3Level level, BOOSTER_TYPE[] chosen, bool isAfterLoss, Action<BOOSTER_TYPE[]?> onAnswer) =>
        Windows.ShowWindow(Match3Start.Create(level, (isStarted, boosters) => onAnswer(isStarted ? boosters ?? [] : null), chosen, isAfterLoss));

    public void ShowWin(M3Level level, Action onClosed) =>
        Windows.ShowWindow(Match3Win.Create(level.CoinsReward, level.EnergyReward, onClosed, showStageUpAnimation: true));

    public void ShowAddMoves(int count, int price, List<TokenReward>? rewards, Action<bool, bool> onAnswer) =>
        Windows.ShowWindow(Match3AddMoves.Create(count, price, onAnswer, rewards));

    public void SuggestBooster(M3Level level, Action<BOOSTER_TYPE?> onAnswer) =>
        Windows.ShowWindow(BoostersSuggestion.Create(level.Config, booster => onAnswer(booster == BOOSTER_TYPE.NONE ? null : booster)));

    public void ShowLives(string? lostLevel, Action onClosed) =>
        Windows.ShowWindow(lostLevel is null ? UI.Setup.Match3.Lives.Create(onClosed) : UI.Setup.Match3.Lives.CreateOnLoseOutOfLives(lostLevel));

    public void ShowEnd(TokenEndLevelsMessage message) => Windows.ShowWindow(
        new RewardServerMessage(new RewardServerMessageToken(message.Header, message.Description, message.Image, rewards: null)));
}
