using Kernova.Saves;
using Offers;

namespace Mirel.Persistence;

public sealed class UserData : AllwaysChangableData
{
    [JsonProperty("info")]
    public TokenSaveUser Info { get; } = new();
}

/// <summary>The player's profile and purses.</summary>
public sealed class UserInfoEntry(ISaver saver, SignalBus signalBus) : AbstractMirelEntry<UserData>(saver), ILastingEntry
{
    /// <summary>Texts have the player's name in its place.</summary>
    public const string USERNAME_LOCALE_KEY = "%username%";

    private const string DefaultNameKey = "match3.playername.default";

    private const int MostEarlierBonuses = 5;
    private const int Year = 366 * 24 * 60 * 60;

    /// <summary>In the language of the last texts.</summary>
    private string _defaultName = "";

    public Dictionary<string, int>? CraftableItems { get => Info.CraftableItems; set => Info.CraftableItems = value; }

    public string? PreferCraftableItem { get => Info.PreferCraftableItem; set => Info.PreferCraftableItem = value; }

    public List<string>? UnaccountedAchievements { get => Info.UnaccountedAchievements; set => Info.UnaccountedAchievements = value; }

    public bool AdvCampaignRewarded { get => Info.AdvCampaignReward; set => Info.AdvCampaignReward = value; }

    public string? InstallSource { get => Info.InstallSource; set => Info.InstallSource = value; }

    public string? AppVersion { get => Info.AppVersion; set => Info.AppVersion = value; }

    public int Revision { get => Info.Revision; set => Info.Revision = value; }

    /// <summary>Calendars, the last one at the end.</summary>
    public IEnumerable<TokenCachedDailyBonusFromOffer> DailyBonuses => Info.DailyBonusOffer is { } last ? [.. Info.EarlierDailyBonuses, last] : Info.EarlierDailyBonuses;

    public int CurrencyPurchaseHistory => Info.RealPurchased;

    public float TotalPurchasesCost => Info.PurchasesCost;

    public bool HasPurchases { get => Info.HasPurchases; set => Info.HasPurchases = value; }

    public Dictionary<string, int> PromisedCrystals => Info.PromisedCrystals;

    public Dictionary<string, TokenCachedDailyBonusFromOffer> PromisedCalendars => Info.PromisedCalendars;

    public bool Redenominated { get => Info.Redenominated; set => Info.Redenominated = value; }

    public string? ParseInstallationId { get => Info.ParseInstallationId; set => Info.ParseInstallationId = value; }

    public int? LastUnrewardedAdStartTime { get => Info.LastUnrewardedAdStartTime; set => Info.LastUnrewardedAdStartTime = value; }

    public TokenReward? OwedAdBonus { get => Info.OwedAdBonus; set => Info.OwedAdBonus = value; }

    public int AdComplexShowCount { get => Info.AdComplexShowCount; set => Info.AdComplexShowCount = value; }

    public int AdShowCount { get => Info.AdShowCount; set => Info.AdShowCount = value; }

    public int AdTimeForStartNextComplex { get => Info.AdTimeForStartNextComplex; set => Info.AdTimeForStartNextComplex = value; }

    public List<TokenMonetizationPointData> MonetizationPointList => Info.MonetizationPointList;

    public int? Lives { get => Info.Lives; set => Info.Lives = value; }

    public int? LifeRestoreTime { get => Info.LivesRestoreTime; set => Info.LivesRestoreTime = value; }

    public int? Exp { get => Info.Exp; set => Info.Exp = value; }

    public int? Level { get => Info.Level; set => Info.Level = value; }

    /// <summary>When the save was written last.</summary>
    public int? Timestamp => Info.Timestamp;

    /// <summary>By how many seconds the device's clock is behind what it once was.</summary>
    public int ClockBehind => Info.ClockBehind;

    /// <summary>Since the last game: how long the player has been away can't be told.</summary>
    public bool IsClockChanged { get; private set; }

    public string? CurrentHouseName { get => Info.CurrentHouseName; set => Info.CurrentHouseName = value; }

    public string? CurrentHouseForProgressbar { get => Info.CurrentHouseNameForProgressbar; set => Info.CurrentHouseNameForProgressbar = value; }

    public int Match3Level { get => Info.Match3Level; set => Info.Match3Level = value; }

    /// <summary>Crystals.</summary>
    public TokenCachedCurrency Real { get => Info.Crystals; set => Info.Crystals = value; }

    public TokenCachedCurrency Coins { get => Info.Coins; set => Info.Coins = value; }

    public bool IsConsentReceived { get => Info.IsConsentReceived; set => Info.IsConsentReceived = value; }

    public bool IsM3StartButtonShowed { get => Info.IsM3StartButtonShowed; set => Info.IsM3StartButtonShowed = value; }

    public bool IsNeedSkipMainline { get => Info.IsNeedSkipMainline; set => Info.IsNeedSkipMainline = value; }

    public bool HideCoreLoopHint { get => Info.HideCoreLoopHint; set => Info.HideCoreLoopHint = value; }

    public int LifeAdRestoreTime { get => Info.LifeAdRestoreTime; set => Info.LifeAdRestoreTime = value; }

    public bool IsOfflineGameBirth { get => Info.IsOfflineGameBirth; set => Info.IsOfflineGameBirth = value; }

    public bool TestUser { get => Info.TestUser ?? false; set => Info.TestUser = value ? true : null; }

    public bool DisableSepia { get => Info.DisableSepia is not (null or 0); set => Info.DisableSepia = value ? 1 : 0; }

    public bool IsSepiaHasValue => Info.DisableSepia is not null;

    public int VKInviteSessionsCount { get => Info.VKInviteSessionsCount ?? 0; set => Info.VKInviteSessionsCount = value == 0 ? null : value; }

    public int FBInviteSessionsCount { get => Info.FBInviteSessionsCount ?? 0; set => Info.FBInviteSessionsCount = value == 0 ? null : value; }

    public string? UserName
    {
        get => Info.UserName;
        set
        {
            Info.UserName = value;
            RegisterLocaleAutoReplace();
            SaveLoop.SaveSoon();
        }
    }

    /// <summary>The one that the game offers is saved as soon as it asks, and the player may have changed the language since.</summary>
    public bool HasChosenName => UserName.IsFilled() && !Localization.InAllLanguages(DefaultNameKey).Contains(UserName);

    public string? PersonId
    {
        get => Info.PersonId;
        set
        {
            Info.PersonId = value;
            signalBus.Fire(new UserIdUpdatedSignal(value ?? ""));
        }
    }

    public string? Email
    {
        get => Info.Email;
        set
        {
            Info.Email = value;
            signalBus.Fire(new UserEmailUpdatedSignal(value ?? ""));
            SaveLoop.SaveSoon();
        }
    }

    private TokenSaveUser Info => Data.Info;

    public override string GetKey() => "userData";

    public override void Load()
    {
        base.Load();
        RegisterLocaleAutoReplace();
        Localization.Instance.OnLocalizationUpdate -= RegisterLocaleAutoReplace;
        Localization.Instance.OnLocalizationUpdate += RegisterLocaleAutoReplace;
    }

    /// <summary>Notes that the save is written now.</summary>
    public void Stamp() => Info.Timestamp = SynchronousDateTime.UtcNowTimeStamp;

    public void PassTime(int saved)
    {
        int former = ClockBehind;
        int behind = OwnClock.FindBehind(former, saved, earliest: (long)saved + former);
        IsClockChanged = behind != former;
        // Times end in 2038. A clock that has come so near to it was wrong, and this one is right.
        Info.ClockBehind = behind < int.MaxValue - Year - SynchronousDateTime.UtcNowTimeStamp ? behind : 0;
        foreach (var calendar in DailyBonuses)
            calendar.Clock.Pass(saved);
    }

    public void AddDailyBonus(TokenCachedDailyBonusFromOffer calendar)
    {
        if (Info.DailyBonusOffer is { } former)
            Info.EarlierDailyBonuses.Add(former);
        if (Info.EarlierDailyBonuses.Count > MostEarlierBonuses)
            Info.EarlierDailyBonuses.RemoveAt(0);
        Info.DailyBonusOffer = calendar;
    }

    public void RemoveDailyBonus(TokenCachedDailyBonusFromOffer calendar)
    {
        if (Info.DailyBonusOffer == calendar)
            Info.DailyBonusOffer = null;
        else
            Info.EarlierDailyBonuses.Remove(calendar);
    }

    public string? GetSegmentForRecipe(string recipe) => Info.SegmentForRecipe.GetValueOrDefault(recipe);

    public void SetSegmentForRecipe(string recipe, string segment) => Info.SegmentForRecipe[recipe] = segment;

    public bool ClearSegmentForRecipe(string recipe) => Info.SegmentForRecipe.Remove(recipe);

    public int GetNewsShowCount(string news) => Info.NewsShowed.GetValueOrDefault(news);

    public void AddNewsShowCount(string news) => SetNewsShowCount(news, GetNewsShowCount(news) + 1);

    public void SetNewsShowCount(string news, int count) => Info.NewsShowed[news] = count;

    public bool IsHouseEnded(string questline) => Info.HouseEnded?.Contains(questline) ?? false;

    public void EndHouse(string questline) => (Info.HouseEnded ??= []).Add(questline);

    public void AddRealPurchaseHistory(int amount) => Info.RealPurchased = int.CreateSaturating((long)Info.RealPurchased + amount);

    public void AddPurchasesCost(float cost) => Info.PurchasesCost += cost;

    public bool HasDeliveredPurchase(string id) => Info.DeliveredPurchases.Contains(id);

    public void AddDeliveredPurchase(string id) => Info.DeliveredPurchases.Add(id);

    public void ForgetDeliveredPurchase(string id) => Info.DeliveredPurchases.Remove(id);

    /// <summary>Crystals become worth less: every amount is multiplied.</summary>
    public void Redenominate(int factor)
    {
        Info.Crystals.Redenominate(factor);
        Info.RealPurchased *= factor;
    }

    public void UpdateRateState(string state, long time)
    {
        (Info.RateState, Info.RateTime) = (state, time);
        Write();
    }

    public (string? State, long Time) GetRateState() => (Info.RateState, Info.RateTime ?? -1);

    public void SetRateScenario(string scenario)
    {
        Info.RateScenario = scenario;
        Write();
    }

    public string? GetRateScenario() => Info.RateScenario;

    /// <summary>Who has no name yet is a friend, in every language, and so is whoever has taken the name that the game offers.</summary>
    internal void RegisterLocaleAutoReplace()
    {
        string offered = _defaultName;
        if (Localization.Instance.HasTexts)
            _defaultName = Localization.String(DefaultNameKey);
        if (offered.Length > 0 && Info.UserName == offered)
            Info.UserName = _defaultName;
        Localization.RegisterAutoReplace(USERNAME_LOCALE_KEY, Info.UserName is { Length: > 0 } name ? TextLayout.Plain(name) : _defaultName);
    }
}
