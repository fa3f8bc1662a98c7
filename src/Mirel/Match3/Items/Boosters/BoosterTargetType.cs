namespace Match3.ECS.Components.Items;

/// <summary>The use of one booster, or of two at once.</summary>
public enum BoosterTargetType
{
    Rainbow = 0,
    Rocket = 1,
    Bomb = 2,
    Frog = 3,
    RainbowAndRainbow = 4,
    RainbowAndRocket = 5,
    RainbowAndBomb = 6,
    RainbowAndFrog = 7,
    RocketAndRocket = 8,
    RocketAndBomb = 9,
    RocketAndFrog = 10,
    BombAndBomb = 11,
    BombAndFrog = 12,
    FrogAndFrog = 13,
}
