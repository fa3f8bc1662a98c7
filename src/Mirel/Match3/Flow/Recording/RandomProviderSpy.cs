namespace Match3.ECS;

/// <summary>Notes what the board draws, so that two runs can be compared.</summary>
public sealed class RandomProviderSpy
{
    /// <summary>Books the draws from here on to a system.</summary>
    public static void BeginConcreteModule(string name)
    {
    }

    public static void EndConcreteModule()
    {
    }

    public void AddMarker(string text)
    {
    }
}
