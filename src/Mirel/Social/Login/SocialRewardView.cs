using System.Globalization;
using NewUISystem.Items;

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
}
