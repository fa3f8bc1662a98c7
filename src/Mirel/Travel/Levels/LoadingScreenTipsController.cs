using MessagePack;

namespace Match3;

/// <summary>Pictures that tell something about levels.</summary>
[MessagePackObject]
public sealed class JConfigLoadingScreenTips() : JConfigInstance<JConfigLoadingScreenTips>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "match3/loading_screen_tips";

    [IgnoreMember]
    public static JConfigLoadingScreenTips Instance => GetInstance(CONFIG_PATH);

    [Key(0), JsonProperty("tips")]
    public TokenLoadingScreenTip[] Tips { get; set; } = [];
}

[MessagePackObject]
public sealed class TokenLoadingScreenTip : TokenBase
{
    [Key(0), JsonProperty("image_name")]
    public string ImageName { get; set; } = "";

    /// <summary>The first level for which it counts. Before that one it comes for sure.</summary>
    [Key(1), JsonProperty("opening_level")]
    public int OpeningLevel { get; set; }
}

/// <summary>Picks the picture for the next level among those that the player can understand.</summary>
public sealed class LoadingScreenTipsController : Singleton<LoadingScreenTipsController>
{
    private const string TIPS_PATH = "m3/loading_screen_tips";

    private TokenLoadingScreenTip[] _activeTips = [];

    public TokenLibObject? GetRandomActiveTip()
    {
        int level = M3LevelController.CurrentLevelId;
        if (_activeTips.Length == 0)
            UpdateActiveTips(level);
        if (_activeTips.Length == 0)
        {
            Log.Warning("No active loading screen tips found.");
            return null;
        }
        var tip = Array.Find(_activeTips, tip => tip.OpeningLevel == level) ?? _activeTips[Random.Shared.Next(_activeTips.Length)];
        return GetPicture(tip);
    }

    private static TokenLibObject GetPicture(TokenLoadingScreenTip tip) => new(tip.ImageName, TIPS_PATH);

    /// <summary>Once for each run, on its first request.</summary>
    private void UpdateActiveTips(int level)
    {
        _activeTips = [.. JConfigLoadingScreenTips.Instance.Tips.Where(tip => tip.OpeningLevel <= level)];
        foreach (var tip in _activeTips)
            ImageLoader.Instance.QueueImageToLoad(GetPicture(tip));
    }
}
