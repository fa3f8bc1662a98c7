namespace Match3.ECS;

/// <summary>The colours of new gems.</summary>
public sealed class RandomGemSpawner;
