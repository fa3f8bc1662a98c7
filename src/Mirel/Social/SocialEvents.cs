using Kernova.Social;
using Viral;

namespace Events;

/// <summary>Offers the player to log in to a network.</summary>
public sealed class SocialLoginSpecialEventStrategy : ISpecialEventStrategy
{
    internal const string Vk = "vk";

    public void HandleEvent(string? item)
    {
        if (!item.IsFilled())
            Log.Error(this, "Empty item in Social login event!");
        else if (ViralModel.Instance.IsInitComplete)
            new TryLoginAndGetUserInfoCommand(item == Vk ? SocialType.VK : SocialType.FB).Execute();
    }
}

/// <summary>Invites the player to the group.</summary>
public sealed class SocialGroupSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item)
    {
        if (!item.IsFilled())
            Log.Error(this, "Empty item in Social join group event!");
        else if (item != SocialLoginSpecialEventStrategy.Vk && ViralModel.Instance.IsInitComplete)
            new TryJoinGroupCommand(SocialType.FB, ViralModel.Instance.FbAppPageUrl).Execute();
    }
}

public sealed class OpenRateWindowSpecialEventStrategy : ISpecialEventStrategy
{
    public void HandleEvent(string? item) => RateAppManager.Instance.AskAgainIfReady();
}
