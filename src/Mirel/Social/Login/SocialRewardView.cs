using System.Globalization;
using NewUISystem.Items;
using UI.Drop;

namespace UI;

internal static class SocialRewardView
{
    public static string CountOf(TokenReward? reward) => (reward?.Value ?? 0).ToString(CultureInfo.InvariantCulture);

    /// <summary>Without a reward its place stays empty.</summary>
    public static void Show(UIRewardItemHolder? holder, TokenReward? reward)
    {
        if (holder.Alive() is not { } place)
            return;
        place.Owner.Active = reward is not null;
        if (reward is not null)
            place.GetOrInstantiate()?.SetImageAndCount(reward, isNeedShowCount: true);
    }

    /// <summary>What the player gets for it flies from its picture.</summary>
    public static void LetFlyFrom(UIRewardItemHolder? holder)
    {
        if (holder.Alive() is { } place)
            FlyingItem.RewardCoinsStartUIPos = place.Owner.Position.AsVector2();
    }
}
