namespace Mirel.Services;

/// <summary>A notification that the device shows when the time has come, even if the game does not run.</summary>
public sealed class TokenCachedNotification : TokenBase
{
    [JsonConstructor]
    public TokenCachedNotification()
    {
    }

    /// <param name="key">By which it can be found and removed; empty for one that is not saved.</param>
    /// <param name="date">Of the occasion.</param>
    public TokenCachedNotification(string key, DateTime date, TokenNotificationItem item)
    {
        (Key, Ticks) = (key, date.AddSeconds(item.Time).Ticks);
        (Message, Sound, Picture, Priority, IsUnlimited) = (item.Text, item.Sound, item.Picture, item.Priority, item.IsUnlimited);
    }

    /// <summary>Key of its text.</summary>
    [JsonProperty("message")]
    public string? Message { get; set; }

    [JsonProperty("sound")]
    public string? Sound { get; set; }

    [JsonProperty("picture")]
    public string? Picture { get; set; }

    /// <summary>When it is due, as UTC ticks.</summary>
    [JsonProperty("ticks")]
    public long Ticks { get; set; }

    [JsonProperty("key")]
    public string Key { get; set; } = "";

    [JsonProperty("priority")]
    public int Priority { get; set; }

    /// <summary>It does not count towards the most that one day may have.</summary>
    [JsonProperty("unlimited")]
    public bool IsUnlimited { get; set; }

    private (long, string?, string?, string, int, bool) Content => (Ticks, Message, Sound, Key, Priority, IsUnlimited);

    public override bool Equals(object? obj) => obj is TokenCachedNotification other && other.Content == Content;

    public override int GetHashCode() => Content.GetHashCode();
}
