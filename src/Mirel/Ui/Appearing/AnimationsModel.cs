namespace Kernova.UI;

/// <summary>How received things come on screen.</summary>
public sealed class AnimationsModel : Singleton<AnimationsModel>
{
    private const float UsualInterval = 0.1f;
    private const string UsualParam = "ready";

    private JConfigAnimationReceive? _receiveCfg;

    /// <summary>Reads the settings; without them usual values serve.</summary>
    public void Init() => _receiveCfg = ConfigManager.GetConfig<JConfigAnimationReceive>(JConfigAnimationReceive.CONFIG_PATH);

    /// <summary>Seconds from icon to icon.</summary>
    public float GetReceiveInterval() => _receiveCfg?.Interval ?? UsualInterval;

    /// <summary>What an icon's animator is told to play.</summary>
    public string GetAnimParamByToolType(ResourceType type)
    {
        foreach (var (param, types) in _receiveCfg?.Anims ?? [])
        {
            if (types.Contains(type))
                return param;
        }
        return UsualParam;
    }
}

[method: JsonConstructor]
public sealed class JConfigAnimationReceive(float interval, Dictionary<string, List<ResourceType>>? animations) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/animations/receive";

    /// <summary>Seconds from icon to icon.</summary>
    [JsonProperty("interval")]
    public float Interval { get; } = interval;

    /// <summary>What an animator is told, and for which kinds.</summary>
    [JsonProperty("animations")]
    public Dictionary<string, List<ResourceType>> Anims { get; } = animations ?? [];
}
