namespace Match3.ECS;

/// <summary>Notes what the board draws, so that two runs can be compared.</summary>
public sealed class RandomProviderSpy;
