namespace Kernova.Extensions;

public static class PathExtension
{
    /// <summary>Joined as the platform joins paths; an absolute part starts anew.</summary>
    public static string? Combine(params string[]? parts) => parts is { Length: > 0 } ? parts.Aggregate(Path.Combine) : null;

    /// <summary>Joined with single forward slashes, as asset paths are.</summary>
    public static string? CombineForEngine(params string[]? parts) => parts is { Length: > 0 } ? parts.Aggregate(JoinForEngine) : null;

    private static string JoinForEngine(string path, string next)
    {
        next = next.TrimStart('\\').TrimStart('/');
        if (path.EndsWith('\\'))
            return path.Replace('\\', '/') + next;
        return path.EndsWith('/') ? path + next : path + "/" + next;
    }
}
