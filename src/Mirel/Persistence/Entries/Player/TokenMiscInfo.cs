using Kernova.ABTests;
using Kernova.Social;
using ServerMessages;

namespace Mirel.Persistence;

/// <summary>Small facts about the player that have no home of their own.</summary>
public sealed class TokenMiscInfo : TokenBase
{
    [JsonProperty("settings", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public TokenSettings? Settings { get; set; } = new();

    [JsonProperty("notification")]
    public List<TokenCachedNotification> Notifications { get; } = [];

    [JsonProperty("social_login_rewarded")]
    public List<SocialType> SocialLoginRewarded { get; } = [];

    [JsonProperty("social_join_group_rewarded")]
    public List<SocialType> SocialJoinGroupRewarded { get; } = [];

    [JsonProperty("social_pending_reward_login")]
    public List<SocialType> SocialPendingRewardForLogin { get; } = [];

    [JsonProperty("social_pending_reward_group")]
    public List<SocialType> SocialPendingRewardForJoinGroup { get; } = [];

    /// <summary>Gifts that the player has not opened yet.</summary>
    [JsonProperty("gifts")]
    public List<RewardServerMessageToken> Gifts { get; } = [];

    [JsonProperty("items_change")]
    public TokenItemsChange? ItemsChange { get; set; }

    [JsonProperty("reskin_showed_warnings")]
    public int ReskinShowedWarnings { get; set; }

    [JsonProperty("last_offer")]
    public int LastOfferTime { get; set; }

    [JsonProperty("lastrequest")]
    public string? LastVideoRequestId { get; set; }

    /// <summary>The news that the player has looked up last, maybe before it came by itself.</summary>
    [JsonProperty("read_news")]
    public string? ReadNewsId { get; set; }

    /// <summary>The row of films whose button the player has tapped last.</summary>
    [JsonProperty("seen_film_row")]
    public int? SeenFilmRow { get; set; }

    /// <summary>What the player has written to the help desk and not sent yet.</summary>
    [JsonProperty("help_letter")]
    public string? HelpLetter { get; set; }

    [JsonProperty("develop")]
    public TokenDevelop Develop { get; } = new();

    /// <summary>Until when each friend is not asked for lives again, in Unix seconds.</summary>
    [JsonProperty("social_ask_lives_timers")]
    public Dictionary<string, int> SocialAskLivesTimers { get; } = [];

    /// <summary>Until when no friend is sent lives again, in Unix seconds.</summary>
    [JsonProperty("social_send_lives_timers")]
    public Dictionary<string, int> SocialSendLivesTimers { get; } = [];

    /// <summary>Letters from friends that are done with, until the network has forgotten them, too. Null for none.</summary>
    [JsonProperty("social_settled_requests")]
    public List<string>? SocialSettledRequests { get; set; }

    /// <summary>Checksum of the copy in the cloud that this save has gone on from.</summary>
    [JsonProperty("known_copy")]
    public int? KnownCopy { get; set; }

    /// <summary>When a day was last counted as one on which the game was played, in Unix seconds.</summary>
    [JsonProperty("counted_day")]
    public int CountedDay { get; set; }

    /// <summary>Windows at the end of the story that the player has yet to see.</summary>
    [JsonProperty("ending_windows_left")]
    public int EndingWindowsLeft { get; set; }

    [JsonProperty("need_show_intro_comix")]
    public bool? NeedShowIntroComix { get; set; }

    public override bool Equals(object? obj) => obj is TokenMiscInfo other
        && Equals(Settings, other.Settings)
        && GenericCollectionsComparer.ListEquals(Notifications, other.Notifications)
        && GenericCollectionsComparer.ListEquals(SocialLoginRewarded, other.SocialLoginRewarded)
        && GenericCollectionsComparer.ListEquals(SocialJoinGroupRewarded, other.SocialJoinGroupRewarded)
        && GenericCollectionsComparer.ListEquals(SocialPendingRewardForLogin, other.SocialPendingRewardForLogin)
        && GenericCollectionsComparer.ListEquals(SocialPendingRewardForJoinGroup, other.SocialPendingRewardForJoinGroup)
        && Develop.Equals(other.Develop);

    public override int GetHashCode() => HashCode.Combine(Settings, Notifications.Count, SocialLoginRewarded.Count, SocialJoinGroupRewarded.Count, Develop);
}
