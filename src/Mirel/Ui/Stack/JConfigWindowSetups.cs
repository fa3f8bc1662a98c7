using MessagePack;

namespace Kernova.UI;

/// <summary>Rules for windows by the key of their setup.</summary>
[MessagePackObject]
public sealed class JConfigWindowSetups : JConfigInstance<JConfigWindowSetups>
{
    public const string CONFIG_PATH = "rules/window_setups";

    /// <summary>Without the rules, the player must still see why the game can't go on.</summary>
    public JConfigWindowSetups()
        : this(["Support.SupportOnLoad", "Error.NoInternet", "Error.NotEnoughDiskSpace", "Error.SaveDamaged", "Error.SaveNotOpened"], null, 10) { }

    [SerializationConstructor]
    public JConfigWindowSetups(List<string>? onTop, List<string>? preload, int maxCachedWindows) : base(null) =>
        (OnTop, Preload, MaxCachedWindows) = (onTop ?? [], preload ?? [], maxCachedWindows);

    [IgnoreMember]
    public static JConfigWindowSetups Instance => GetInstanceWithoutCheckReady(CONFIG_PATH);

    /// <summary>They lie over all others, the loading screen too.</summary>
    [Key(0), JsonProperty("on_top", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<string> OnTop { get; private set; }

    /// <summary>Loaded at the start and kept for the whole run.</summary>
    [Key(1), JsonProperty("preload", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<string> Preload { get; private set; }

    /// <summary>So many closed windows are kept for their next show.</summary>
    [Key(2), JsonProperty("max_cached_windows")]
    public int MaxCachedWindows { get; private set; }
}
