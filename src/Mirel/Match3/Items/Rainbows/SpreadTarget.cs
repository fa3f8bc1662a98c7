namespace Match3.ECS.Components.Reactions;

/// <summary>What a rainbow spreads to.</summary>
public enum SpreadTarget
{
    Gem = 0,
    RandomGem = 1,
    TargetedGem = 2,
    Coin = 3,
}
