namespace Mirel.Social;

public enum InviteFriendType
{
    Fb = 0,
    Vk = 1,
    Npc = 2,
}

public enum SocialRewardType
{
    Login = 0,
    JoinGroup = 1,
    InviteFriends = 2,
}

public abstract class TokenInviteFriendBase : TokenBase
{
    [JsonProperty("id")]
    public string? Id { get; set; }

    [JsonProperty("type")]
    public InviteFriendType Type { get; set; }
}

public sealed class TokenInviteFriendItem : TokenInviteFriendBase
{
    [JsonProperty("rewarded")]
    public bool Rewarded { get; set; }
}

/// <summary>A friend who has not answered yet.</summary>
public sealed class TokenPendingFriend : TokenInviteFriendBase
{
    /// <summary>In Unix seconds.</summary>
    [JsonProperty("endTime")]
    public int EndTime { get; set; }
}

public sealed class TokenInviteFriendGroup : TokenBase
{
    [JsonProperty("friends")]
    public List<TokenInviteFriendItem> Friends { get; } = [];

    [JsonProperty("rewarded")]
    public bool Rewarded { get; set; }
}
