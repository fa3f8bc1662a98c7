namespace Match3.ECS;

/// <summary>The colours of new gate keys.</summary>
public sealed class RandomGateKeySpawner;
