using ServerMessages;

namespace UI.Setup.ServerMessage;

/// <summary>A gift, or a word, from the makers of the game.</summary>
public sealed class RewardServerMessage(RewardServerMessageToken rewardData) : AbstractWindow
{
    public RewardServerMessageToken RewardData { get; } = rewardData;

    /// <returns>Null without a message.</returns>
    public static RewardServerMessage? Create(RewardServerMessageToken? rewardData) => rewardData is null ? null : new RewardServerMessage(rewardData);
}
