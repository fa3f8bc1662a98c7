namespace Match3.ECS.Components
{
    /// <summary>Where in a cell an item lies, and so which context holds it.</summary>
    public enum ItemLayer
    {
        Front = 0,
        ItemState = 1,
        Middle = 2,
        Back = 3,
    }
}

namespace Match3.ECS.Components.Items
{
    /// <summary>What destroyed an item.</summary>
    public enum DestructionSource
    {
        Undefined = 0,
        Match = 1,
        RocketRow = 2,
        RocketColumn = 3,
        Bomb = 4,
        Rainbow = 5,
        Frog = 6,
        Tool = 7,
    }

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
}

namespace Match3.ECS.Components.Reactions
{
    /// <summary>How a booster, or a pair of them, goes off.</summary>
    public enum BurstType
    {
        Unknown = 0,
        Bomb = 1,
        DoubleBomb = 2,
        DoubleRainbow = 3,
        RocketRow = 4,
        RocketColumn = 5,
        DoubleRocket = 6,
        DoubleRocketEnforced = 7,
    }

    /// <summary>What developers can do to a cell.</summary>
    public enum DevBoardAction
    {
        None = 0,
        Destroy = 1,
        SpawnGemHeart = 2,
        SpawnGemLeaf = 3,
        SpawnGemWater = 4,
        SpawnGemFire = 5,
        SpawnGemAir = 6,
        SpawnGemEarth = 7,
        SpawnBomb = 8,
        SpawnRocketH = 9,
        SpawnRocketV = 10,
        SpawnRainbow = 11,
        SpawnFrog = 12,
        SpawnBox = 13,
        Explode = 14,
    }

    /// <summary>What a rainbow spreads to.</summary>
    public enum SpreadTarget
    {
        Gem = 0,
        RandomGem = 1,
        TargetedGem = 2,
        Coin = 3,
    }
}

namespace Match3.ECS.Components.State
{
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
}

namespace Match3.ECS
{
    /// <summary>The boosters that can stand on the board.</summary>
    public enum BoosterType
    {
        Undefined = 0,
        Bomb = 1,
        Frog = 2,
        RocketRow = 3,
        RocketColumn = 4,
        Rainbow = 5,
    }

    /// <summary>How far the search for a possible move has come.</summary>
    public enum MoveCheckState
    {
        WaitForBoardCalm = 0,
        Checking = 1,
        Found = 2,
        NeedShuffle = 3,
        Disabled = 4,
        DeadEnd = 5,
    }
}

namespace Match3
{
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
}
