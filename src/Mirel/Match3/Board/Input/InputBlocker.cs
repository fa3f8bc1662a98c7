/*
 * Reasons for blocking input; InitInputSystem sets GameStarting when the board is initialized.
 */
namespace Match3;

/// <summary>Why the board ignores touches.</summary>
public enum InputBlocker
{
    GameStarting = 0,
    ShuffleGems = 1,
    NoMovesLeft = 2,
    TargetsReached = 3,
    Rainbow = 4,
    StoningEye = 5,
    Ingredient = 6,
    PaintPink = 7,
    Conveyor = 8,
    Sludger = 9,
    Darkness = 10,
}
