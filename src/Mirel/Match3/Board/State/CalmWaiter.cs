namespace Match3;

/// <summary>Who waits for the board to come to rest.</summary>
public enum CalmWaiter
{
    StoningEye = 0,
    PaintPink = 1,
    Ingredient = 2,
    Conveyor = 3,
    SludgerAndDarkness = 4,
    GameCompletion = 5,
    BonusTimeCoinsFall = 6,
}
