using Kernova.Saves;

namespace Mirel.Story;

public sealed class TokenTutorialInfo : TokenBase
{
    [JsonProperty("count")]
    public int CompletedCount { get; set; }
}

/// <summary>How often each tutorial was completed.</summary>
public sealed class TutorialsEntry(ISaver saver) : AbstractDictMirelEntry<string, TokenTutorialInfo>(saver)
{
    public override string GetKey() => "tutorials";

    /// <summary>A tutorial that is not known yet is added.</summary>
    public TokenTutorialInfo GetInfo(string tutorial)
    {
        if (!TryGetValue(tutorial, out var info))
            SetObject(tutorial, info = new TokenTutorialInfo());
        return info;
    }

    public bool GetTutorialPassed(string tutorial) => GetTutorialCompletedCount(tutorial) > 0;

    public int GetTutorialCompletedCount(string tutorial) => GetObject(tutorial)?.CompletedCount ?? 0;

    public void SetTutorialPassed(string tutorial)
    {
        GetInfo(tutorial).CompletedCount++;
        SetChanged();
    }
}
