using Kernova.Saves;

namespace Mirel.Social;

public sealed class FriendsData : EmptyChangableData
{
    [JsonProperty("friend_groups")]
    public Dictionary<string, TokenInviteFriendGroup> FriendGroups { get; } = [];

    [JsonProperty("pending_friends")]
    public List<TokenPendingFriend> PendingFriends { get; } = [];
}

/// <summary>Friends who were invited.</summary>
public sealed class FriendsEntry(ISaver saver) : AbstractMirelEntry<FriendsData>(saver)
{
    public override string GetKey() => "friends";

    public Dictionary<string, TokenInviteFriendGroup> GetCachedFriendGroups() => Data.FriendGroups;

    public List<TokenPendingFriend> GetPendingFriends() => Data.PendingFriends;

    public void AddPendingFriend(TokenPendingFriend friend)
    {
        if (Data.PendingFriends.Contains(friend))
            return;
        Data.PendingFriends.Add(friend);
        SetChanged();
    }

    public void RemovePendingFriend(TokenPendingFriend friend)
    {
        Data.PendingFriends.Remove(friend);
        SetChanged();
    }
}
