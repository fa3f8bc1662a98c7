namespace Engine;

/// <summary>The places on disk that belong to the game.</summary>
public static class Storage
{
    /// <summary>What the game came with; never written.</summary>
    public static string ContentFolder { get; } = Path.Combine(AppContext.BaseDirectory, "content");
}
