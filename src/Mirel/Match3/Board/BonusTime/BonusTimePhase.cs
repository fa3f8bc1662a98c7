namespace Match3.ECS.Components.State;

/// <summary>The steps of the bonus time after a win, in order.</summary>
public enum BonusTimePhase
{
    Start = 0,
    CoinsFall = 1,
    SpendMoves = 2,
    ExplodeFrogs = 3,
    ExplodeBoosters = 4,
    WaitExplosions = 5,
    Complete = 6,
}
