using Kernova.ABTests;
using Kernova.Saves;
using Kernova.Social;
using ServerMessages;

namespace Mirel.Persistence;

public sealed class MiscData : AllwaysChangableData
{
    [JsonProperty("info")]
    public TokenMiscInfo Info { get; } = new();
}

/// <summary>Settings and other small facts about the player.</summary>
public sealed class MiscInfoEntry(ISaver saver) : AbstractMirelEntry<MiscData>(saver)
{
    public TokenSettings? Settings => MiscInfo.Settings;

    public List<TokenCachedNotification> Notifications => MiscInfo.Notifications;

    public List<SocialType> GetPendingrewardsForLogin => MiscInfo.SocialPendingRewardForLogin;

    public List<SocialType> GetPendingrewardsForJoinGroup => MiscInfo.SocialPendingRewardForJoinGroup;

    public List<RewardServerMessageToken> Gifts => MiscInfo.Gifts;

    public TokenItemsChange ItemsChange => MiscInfo.ItemsChange ??= new TokenItemsChange();

    public int ReskinShowedWarnings { get => MiscInfo.ReskinShowedWarnings; set => MiscInfo.ReskinShowedWarnings = value; }

    /// <summary>When an offer, the shop or news came up by itself, in Unix seconds.</summary>
    public int LastOfferTime { get => MiscInfo.LastOfferTime; set => MiscInfo.LastOfferTime = value; }

    public TokenDevelop Develop => MiscInfo.Develop;

    public string? LastVideoRequestId { get => MiscInfo.LastVideoRequestId; set => MiscInfo.LastVideoRequestId = value; }

    public string? ReadNewsId { get => MiscInfo.ReadNewsId; set => MiscInfo.ReadNewsId = value; }

    public string? HelpLetter { get => MiscInfo.HelpLetter; set => MiscInfo.HelpLetter = value; }

    public int? SeenFilmRow { get => MiscInfo.SeenFilmRow; set => MiscInfo.SeenFilmRow = value; }

    public Dictionary<string, int> SocialAskLivesTimers => MiscInfo.SocialAskLivesTimers;

    public Dictionary<string, int> SocialSendLivesTimers => MiscInfo.SocialSendLivesTimers;

    public List<string>? SocialSettledRequests { get => MiscInfo.SocialSettledRequests; set => MiscInfo.SocialSettledRequests = value; }

    public int CountedDay { get => MiscInfo.CountedDay; set => MiscInfo.CountedDay = value; }

    public int EndingWindowsLeft { get => MiscInfo.EndingWindowsLeft; set => MiscInfo.EndingWindowsLeft = value; }

    public bool NeedShowIntroComix { get => MiscInfo.NeedShowIntroComix ?? false; set => MiscInfo.NeedShowIntroComix = value ? true : null; }

    internal TokenMiscInfo MiscInfo => Data.Info;

    public override string GetKey() => "miscInfo";

    public void SaveSound(bool isOn) => SaveSettings(Settings?.Music, isOn, Settings?.Localization);

    public void SaveMusic(bool isOn) => SaveSettings(isOn, Settings?.Sound, Settings?.Localization);

    public void SaveLocalization(string language) => SaveSettings(Settings?.Music, Settings?.Sound, language);

    /// <summary>There is no reward for inviting friends: it counts as received.</summary>
    public bool IsSocialRewardReceived(SocialRewardType reward, SocialType network) => reward switch
    {
        SocialRewardType.JoinGroup => MiscInfo.SocialJoinGroupRewarded.Contains(network),
        SocialRewardType.Login => MiscInfo.SocialLoginRewarded.Contains(network),
        _ => true,
    };

    public void SaveSocialReward(SocialRewardType reward, SocialType network)
    {
        if (IsSocialRewardReceived(reward, network))
            return;
        if (reward == SocialRewardType.JoinGroup)
        {
            RemoveSocialPendingRewardForJoinGroup(network);
            MiscInfo.SocialJoinGroupRewarded.Add(network);
        }
        else
        {
            RemoveSocialPendingRewardForLogin(network);
            MiscInfo.SocialLoginRewarded.Add(network);
        }
    }

    public void AddSocialPendingRewardForJoinGroup(SocialType network)
    {
        if (!GetPendingrewardsForJoinGroup.Contains(network))
            GetPendingrewardsForJoinGroup.Add(network);
    }

    internal void SaveSettings(bool? music, bool? sound, string? language)
    {
        MiscInfo.Settings = new TokenSettings(music, sound, language);
        // The loop rests while a level is played.
        SaveLoop.SaveTo(SaveFlags.Disk);
    }

    internal void RemoveSocialPendingRewardForLogin(SocialType network) => GetPendingrewardsForLogin.Remove(network);

    internal void RemoveSocialPendingRewardForJoinGroup(SocialType network) => GetPendingrewardsForJoinGroup.Remove(network);
}
