using System.Diagnostics.CodeAnalysis;
using Kernova.Utils.Math;

namespace Kernova.UI;

public sealed class JConfigNews() : JConfigInstance<JConfigNews>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/news";

    public static JConfigNews Instance => GetInstanceOrDefault(CONFIG_PATH);

    /// <summary>Once they are met, the player is told that the game looks different. Without any nobody is.</summary>
    [JsonProperty("reskin_activation_events")]
    public List<TokenEvent>? ReskinActivationEventsList { get; private set; }

    /// <summary>The first one that the player has not seen counts, else the last one that is still news.</summary>
    [JsonProperty("news"), JsonConverter(typeof(SingleOrListConverter<NewsToken>))]
    public List<NewsToken>? NewsList { get; private set; }

    /// <summary>Something new makes all that the player has seen old.</summary>
    /// <returns>Null when there is no news.</returns>
    public NewsToken? GetActualNewsAndMarkOldAsShowed()
    {
        NewsToken? seen = null;
        foreach (var news in NewsList ?? [])
        {
            int count = SaveFacade.UserInfo.GetNewsShowCount(news.Id);
            if (count > 0)
            {
                if (news.IsActual(count))
                    seen = news;
                continue;
            }
            // What has ended before the player could see it stands in nobody's way.
            if (news.HasEnded || !news.IsActivationSuccessful())
                continue;
            if (!news.IsActual(showCount: 0))
                return seen;
            NewsList!.ForEach(static old => old.MarkAsShowed());
            return news;
        }
        return seen;
    }
}

/// <summary>Something that the player should hear of, sometimes with a gift.</summary>
public sealed class NewsToken : TokenBase
{
    [JsonProperty("id")]
    public string Id { get; private set => field = value ?? ""; } = "";

    [JsonProperty("header")]
    public string HeaderLocalization { get; private set => field = value ?? ""; } = "";

    [JsonProperty("description")]
    public string DescriptionLocalization { get; private set => field = value ?? ""; } = "";

    /// <summary>Empty for none.</summary>
    [JsonProperty("image")]
    public string ImageName { get; private set => field = value ?? ""; } = "";

    /// <summary>0 leaves the picture as the window has it.</summary>
    [JsonProperty("scale")]
    public float Scale { get; private set; }

    [JsonProperty("offset")]
    public Vector2IntSys? Offset { get; private set; }

    /// <summary>In Unix seconds; 0 for always.</summary>
    [JsonProperty("show_start_time")]
    public int ShowStartTime { get; private set; }

    /// <inheritdoc cref="ShowStartTime"/>
    [JsonProperty("show_end_time")]
    public int ShowEndTime { get; private set; }

    /// <summary>In so many sessions it comes up by itself.</summary>
    public int PopupLimit => int.Max(1, Popups);

    /// <summary>In so many further ones the player can look it up.</summary>
    [JsonProperty("session_limit")]
    public int SessionLimit { get; private set; }

    [JsonProperty("activation_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? ActivationEventsList { get; private set; }

    /// <summary>Given with the first time.</summary>
    [JsonProperty("reward"), JsonConverter(typeof(SingleOrListConverter<TokenReward>))]
    public List<TokenReward>? Rewards { get; private set; }

    public bool HasEnded => ShowEndTime > 0 && Now > ShowEndTime;

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    [JsonProperty("popup_limit")]
    private int Popups { get; set; }

    /// <param name="showCount">In how many sessions the player has seen it.</param>
    public bool IsActual(int showCount) => (ShowStartTime <= 0 || Now >= ShowStartTime) && !HasEnded && (showCount < PopupLimit || SessionLimit >= showCount);

    public bool IsActivationSuccessful() => NewsConditions.Instance.AreMet(this);

    /// <summary>One that the player has never seen stays new.</summary>
    public void MarkAsShowed()
    {
        if (SaveFacade.UserInfo.GetNewsShowCount(Id) is > 0 and var count && SessionLimit >= count)
            SaveFacade.UserInfo.SetNewsShowCount(Id, SessionLimit + 1);
    }

    public bool IsNeedShowPopup(int showCount) => showCount < PopupLimit;

    [MemberNotNullWhen(true, nameof(Rewards))]
    public bool IsNeedGiveReward(int showCount) => showCount == 0 && Rewards is { Count: > 0 };

    public string GetHeader() => Localization.String(HeaderLocalization);

    public string GetDescription() => Localization.String(DescriptionLocalization);
}
