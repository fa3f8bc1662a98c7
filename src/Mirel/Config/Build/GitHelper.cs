namespace Mirel.Debuggers;

/// <summary>The state of the working copy that the game runs from. A finished game has none: it knows its build.</summary>
public static class GitHelper
{
    public static string GetBranchName() => CallGit("rev-parse --abbrev-ref HEAD", "");

    public static string GetProjectSHA() => CallGit("rev-parse HEAD", "");

    public static string GetSourcesSHA() => CallGit("rev-parse HEAD", "Sources");

    private static string CallGit(string arguments, string submodule) => "";
}
