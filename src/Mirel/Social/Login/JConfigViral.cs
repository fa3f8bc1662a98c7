using Kernova.Social;

namespace Viral;

/// <summary>What friends are good for, and what the player gets for finding them.</summary>
public sealed class JConfigViral() : JConfigPure(null, logging: false)
{
    public const string CONFIG_PATH = "rules/viral";

    /// <summary>Page of the game itself.</summary>
    [JsonProperty("fbAppLinkUrl")]
    public string? FbAppLinkUrl { get; private set; }

    /// <summary>Picture beside an invitation.</summary>
    [JsonProperty("fbInvitePreviewImageUrl")]
    public string? FbInvitePreviewImageUrl { get; private set; }

    /// <summary>Page of the players' group.</summary>
    [JsonProperty("fbAppPageUrl")]
    public string? FbAppPageUrl { get; private set; }

    /// <summary>For the first login.</summary>
    [JsonProperty("fb_login_reward")]
    public TokenReward? FbLoginReward { get; private set; }

    [JsonProperty("vk_login_reward")]
    public TokenReward? VkLoginReward { get; private set; }

    /// <summary>For joining the players' group.</summary>
    [JsonProperty("fb_join_group_reward")]
    public TokenReward? FbJoinGroupreward { get; private set; }

    [JsonProperty("vk_join_group_reward")]
    public TokenReward? VkJoinGroupReward { get; private set; }

    /// <summary>Where players would rather have the other network.</summary>
    [JsonProperty("vk_country_codes")]
    public List<string>? VkCountryCodes { get; private set; }

    [JsonProperty("vkRepeatInviteTime")]
    public int VkRepeatInviteTime { get; private set; }

    [JsonProperty("show")]
    public bool ShowMainUIButtons { get; private set; }

    /// <summary>Friends can ask each other for lives.</summary>
    [JsonProperty("friends_lives_exchange")]
    public bool UseLivesExchangeWithFriends { get; private set; }

    /// <summary>The game offers the login by itself once in so many sessions; never below 1.</summary>
    [JsonProperty("vk_each_game_session")]
    public int VKInviteRepeatEachXSession { get; private set; }

    [JsonProperty("fb_each_game_session")]
    public int FBInviteRepeatEachXSession { get; private set; }

    /// <summary>The game may offer the login by itself.</summary>
    [JsonProperty("auto_start")]
    public bool AutoShowLoginOnStart { get; private set; }

    /// <summary>What must have happened before the login is offered.</summary>
    [JsonProperty("activation_events")]
    public List<TokenEvent>? ActivationEvents { get; private set; }

    public TokenReward? GetLoginReward(SocialType network) => network switch
    {
        SocialType.FB => FbLoginReward,
        SocialType.VK => VkLoginReward,
        _ => null,
    };

    public TokenReward? GetGroupReward(SocialType network) => network switch
    {
        SocialType.FB => FbJoinGroupreward,
        SocialType.VK => VkJoinGroupReward,
        _ => null,
    };
}
