namespace Match3.ECS;

/// <summary>
/// The tunings of the board, in seconds. Rules count in ticks, through the getters, so that a game depends on nothing
/// but its ticks and its random numbers.
/// </summary>
public sealed class M3Settings : DataAsset
{
    /// <summary>Idle time before the move hint is shown.</summary>
    [Authored] public float HintTime = 3;

    /// <summary>Duration of one swap.</summary>
    [Authored] private float _swapTime = 0.17f;

    /// <summary>Duration of an item's destruction.</summary>
    [Authored] public float DestroyTime = 0.34f;

    /// <summary>Length of the move check after the board calms.</summary>
    [Authored] public float CheckMovesDuration = 3.1f;

    /// <summary>First phase of the shuffle animation.</summary>
    [Authored] public float ShuffleGemsStart = 1.3f;

    /// <summary>Board-out phase of the shuffle animation.</summary>
    [Authored] public float ShuffleGemsBoardOut = 0.45f;

    /// <summary>Fall of the coins at the start of bonus time.</summary>
    [Authored] public float BonusTimeCoinsFallDuration = 2;

    /// <summary>Pause after the coins have fallen.</summary>
    [Authored] public float BonusTimeAfterCoinsFallDelay = 1.2f;

    /// <summary>Base pause between two remaining moves turned into boosters.</summary>
    [Authored] public float BonusTimeConvertMovesDelay = 0.2f;

    /// <summary>How fast that pause shrinks over bonus time.</summary>
    [Authored] public float BonusTimeConvertMovesAcceleration = 0.5f;

    /// <summary>Fall distance, in cells, that a newly spawned item starts with.</summary>
    [Authored] public float StartFallDistance = 0.5f;

    /// <summary>Gravity, in cells per second squared.</summary>
    [Authored] public float FallAcceleration = 27.5f;

    /// <summary>Delay before a bomb's blast destroys.</summary>
    [Authored] public float BombDestroyDelay = 0.3f;

    /// <summary>Time a bomb keeps its cells locked.</summary>
    [Authored] public float BombCellLockDelay = 1;

    /// <summary>Delay before a bomb-and-bomb combination goes off.</summary>
    [Authored] public float DoubleBombActivationDelay = 1;

    /// <summary>Delay before a frog-and-frog combination goes off.</summary>
    [Authored] public float DoubleFrogActivationDelay = 0.2f;

    /// <summary>Time an empty booster takes, once its lives have run out, before it turns into its booster.</summary>
    [Authored] public float EmptyBoosterFullfillDelay = 1.5f;

    /// <summary>Flight of an in-game booster to its cell.</summary>
    [Authored] public float InGameBoosterFlyDuration = 2;

    /// <summary>Gap between two injected start boosters.</summary>
    [Authored] public float InjectBoostersLaggingTime = 0.3f;

    /// <summary>Delay before a rocket's line starts to be destroyed.</summary>
    [Authored] public float LineDestroyDelay = 0.25f;

    /// <summary>Extra delay per cell of distance along a rocket's line.</summary>
    [Authored] public float LineDestroySpread = 0.06f;

    /// <summary>Time a rocket keeps its line's cells locked.</summary>
    [Authored] public float LineDestroyCellLockedDelay = 1.1f;

    /// <summary>Highlight delay per cell of distance from a rainbow.</summary>
    [Authored] public float RainbowHightlightDelayPerDisntance;

    /// <summary>Delay per item of a rainbow that spreads boosters.</summary>
    [Authored] public float RainbowBoosterDelayPerItem;

    /// <summary>Flight of a rainbow's projectile to an item.</summary>
    [Authored] public float RainbowProjectileFlyDuration;

    /// <summary>Total time over which a rainbow's items explode.</summary>
    [Authored] public float RainbowItemsTotalExplosionTime = 2.25f;

    /// <summary>Spread step of a rainbow-and-rainbow combination.</summary>
    [Authored] public float DoubleRainbowSpread = 0.18f;

    /// <summary>Delay before a rainbow-and-rainbow combination explodes.</summary>
    [Authored] public float DoubleRainbowExplosionDelay = 1.05f;

    /// <summary>Start of a frog's jump in a combination.</summary>
    [Authored] public float FrogJumpStartDuration = 0.37f;

    /// <summary>Frog turning to its target.</summary>
    [Authored] public float FrogTurnDuration = 0.23f;

    /// <summary>Frog getting ready to jump.</summary>
    [Authored] public float FrogReadyPhaseDuration = 0.3f;

    /// <summary>Flight part of the first jump.</summary>
    [Authored] public float FrogJump1stFlightDuration = 0.51f;

    /// <summary>Flight part of the second jump.</summary>
    [Authored] public float FrogJump2ndFlightDuration = 0.84f;

    /// <summary>Whole first jump.</summary>
    [Authored] public float FrogJump1stDuration = 1;

    /// <summary>Whole second jump.</summary>
    [Authored] public float FrogJump2ndDuration = 1.37f;

    /// <summary>Height of the jump arc, in cells.</summary>
    [Authored] public float FrogJumpHeight = 1.3f;

    /// <summary>Frog's explosion.</summary>
    [Authored] public float FrogDestroyDuration = 0.83f;

    /// <summary>Destruction of a collectible.</summary>
    [Authored] public float CollectibleDestroyDuration = 0.11f;

    /// <summary>Time a collectible keeps its cell locked.</summary>
    [Authored] public float CollectibleCellLockDelay = 0.3f;

    /// <summary>One conveyor step.</summary>
    [Authored] public float ConveyorMoveDelay = 0.62f;

    /// <summary>Delay of a weak hit on amber.</summary>
    [Authored] public float AmberWeakHitDelay = 0.1f;

    /// <summary>Delay of a weak hit on amber by a frog.</summary>
    [Authored] public float AmberWeakHitByFrogDelay = 0.4f;

    /// <summary>Time amber resists further hits after a weak hit.</summary>
    [Authored] public float AmberWeakHitResistanceDelay = 0.23f;

    /// <summary>Flight of an amethyst crack to its cell.</summary>
    [Authored] public float AmethystCrackFlyDuration = 1.8f;

    /// <summary>Destruction of an amethyst.</summary>
    [Authored] public float AmethystDestroyTime = 0.065f;

    /// <summary>Delay of the wand's hit.</summary>
    [Authored] public float WandHitDelay = 1.2f;

    /// <summary>Escape of the spirit from a broken frame.</summary>
    [Authored] public float SpiritEscapeDuration = 0.57f;

    /// <summary>One step of the sludger.</summary>
    [Authored] public float SludgerMoveDuration = 0.1666f;

    /// <summary>Sludger appearing after a teleport.</summary>
    [Authored] public float SludgerTeleportInDuration = 0.567f;

    /// <summary>Sludger vanishing for a teleport.</summary>
    [Authored] public float SludgerTeleportOutDuration = 0.433f;

    /// <summary>Sludger's death.</summary>
    [Authored] public float SludgerDeathDuration = 1.5f;

    /// <summary>Flight of an item dropped by a coffer.</summary>
    [Authored] public float ChestDropFlyTime = 1;

    /// <summary>Delay before a coffer drops.</summary>
    [Authored] public float ChestDropDelay = 1;

    /// <summary>A coffer being hit.</summary>
    [Authored] public float ChestHitTime = 1.33f;

    /// <summary>A coffer opening.</summary>
    [Authored] public float ChestOpenTime = 2.2f;

    /// <summary>An ingredient moving to the cauldron.</summary>
    [Authored] public float IngredientMoveTime = 0.45f;

    /// <summary>The cauldron collecting an ingredient.</summary>
    [Authored] public float IngredientCollectTime = 1;

    /// <summary>Destruction of a cauldron.</summary>
    [Authored] public float CauldronDestroyTime = 1;

    /// <summary>Multiplier of `IngredientMoveTicks` for the slowed steps of an ingredient's path.</summary>
    [Authored] public int IngredientNonLinearMovementFactor = 2;

    /// <summary>Duration of the lantern's first hit update.</summary>
    [Authored] public float LanternHitUpdateStartDuration = 0.4f;

    /// <summary>Shortest hit update.</summary>
    [Authored] public float LanternHitUpdateMinDuration = 0.2f;

    /// <summary>Shortening of each further hit update.</summary>
    [Authored] public float LanternHitUpdateSpeedAcceleration = 0.05f;

    /// <summary>Flight of an absorbed item into the lantern.</summary>
    [Authored] public float LanternItemFlyDuration = 0.7f;

    /// <summary>Lantern's hit animation.</summary>
    [Authored] public float LanternHitAnimationDuration = 0.65f;

    /// <summary>Lantern's death animation.</summary>
    [Authored] public float LanternDeathAnimationDuration = 0.7f;

    /// <summary>Showing the lantern's counter text.</summary>
    [Authored] public float LanternShowTextDuration = 0.12f;

    /// <summary>Pause after the text is shown.</summary>
    [Authored] public float LanternAfterShowTextDelay = 0.1f;

    /// <summary>Hiding the text.</summary>
    [Authored] public float LanternHideTextDuration = 0.33f;

    /// <summary>Destruction of a gate.</summary>
    [Authored] public float GateDestroyDuration = 1.4f;

    public int TickRate { get; set; } = 60;

    /// <summary>Views then pick cheaper effects.</summary>
    public bool IsWeakDevice { get; set; }

    public float SwapTime => _swapTime;

    public int SwapTicks => Ticks(_swapTime);

    public int DestroyTicks => Ticks(DestroyTime);

    public int GameFinalDelay => DestroyTicks * 2;

    public int CheckMovesTicks => Ticks(CheckMovesDuration);

    public int ShuffleGemsDelayTicks => Ticks(ShuffleGemsStart + ShuffleGemsBoardOut);

    public int BonusTimeCoinsFallTicks => Ticks(BonusTimeCoinsFallDuration);

    public int BonusTimeAfterCoinsFallDelayTicks => Ticks(BonusTimeAfterCoinsFallDelay);

    public int BonusTimeConvertMovesDelayTicks => Ticks(BonusTimeConvertMovesDelay);

    public int BombDestroyTicks => Ticks(BombDestroyDelay);

    public int BombCellLockTicks => Ticks(BombCellLockDelay);

    public int DoubleBombActivationDelayTicks => Ticks(DoubleBombActivationDelay);

    public int DoubleFrogActivationDelayTicks => Ticks(DoubleFrogActivationDelay);

    public int EmptyBoosterFullfillTicks => Ticks(EmptyBoosterFullfillDelay);

    public int InjectBoostersLaggingTicks => Ticks(InjectBoostersLaggingTime);

    public int RainbowHightlightDelayPerDistanceTicks => Ticks(RainbowHightlightDelayPerDisntance);

    public int RainbowBoosterDelayPerItemTicks => Ticks(RainbowBoosterDelayPerItem);

    public int RainbowProjectileFlyDurationTicks => Ticks(RainbowProjectileFlyDuration);

    public int RainbowItemsTotalExplosionTicks => Ticks(RainbowItemsTotalExplosionTime);

    public int DoubleRainbowSpreadTicks => Ticks(DoubleRainbowSpread);

    public int DoubleRainbowExplosionDelayTicks => Ticks(DoubleRainbowExplosionDelay);

    public int FrogExplosionTicks => Ticks(FrogDestroyDuration);

    public float FrogDelayBeforeJump => FrogTurnDuration + FrogReadyPhaseDuration;

    public int FrogDelayBeforeJumpTicks => Ticks(FrogTurnDuration + FrogReadyPhaseDuration);

    public int FrogJump1stTotalTicks => Ticks(FrogTurnDuration + FrogReadyPhaseDuration + FrogJump1stDuration);

    public int FrogJump2ndTotalTicks => Ticks(FrogTurnDuration + FrogReadyPhaseDuration + FrogJump2ndDuration);

    public int FrogJump1stFlightTicks => Ticks(FrogJump1stFlightDuration);

    public int FrogJump2ndFlightTicks => Ticks(FrogJump2ndFlightDuration);

    public int CollectibleDestroyTicks => Ticks(CollectibleDestroyDuration);

    public int CollectibleCellLockTicks => Ticks(CollectibleCellLockDelay);

    public int ConveyorMoveTicks => Ticks(ConveyorMoveDelay);

    public int AmberWeakHitDelayTicks => Ticks(AmberWeakHitDelay);

    public int AmberWeakHitByFrogDelayTicks => Ticks(AmberWeakHitByFrogDelay);

    public int AmberWeakHitResistanceTicks => Ticks(AmberWeakHitResistanceDelay);

    public int AmethystCrackFlyTicks => Ticks(AmethystCrackFlyDuration);

    public int AmethystDestroyTicks => Ticks(AmethystDestroyTime);

    public int SpiritEscapeTicks => Ticks(SpiritEscapeDuration);

    public int SludgerMoveTicks => Ticks(SludgerMoveDuration);

    public int SludgerTeleportTicks => Ticks(SludgerTeleportInDuration + SludgerTeleportOutDuration);

    public int SludgerDeathTicks => Ticks(SludgerDeathDuration);

    public int ChestDropFlyTicks => Ticks(ChestDropFlyTime);

    public int ChestDropDelayTicks => Ticks(ChestDropDelay);

    public int ChestHitTicks => Ticks(ChestHitTime);

    public int ChestOpenTicks => Ticks(ChestOpenTime);

    public int IngredientMoveTicks => Ticks(IngredientMoveTime);

    public int IngredientCollectTicks => Ticks(IngredientCollectTime);

    public int CauldronDestroyTicks => Ticks(CauldronDestroyTime);

    public int LanternDestroyDelayTicks => Ticks(LanternHitAnimationDuration + LanternDeathAnimationDuration);

    public int LanternForceDestroyDelayTicks =>
        Ticks(LanternShowTextDuration + LanternAfterShowTextDelay + LanternHideTextDuration + LanternDeathAnimationDuration);

    public int LanternItemFlyDurationTicks => Ticks(LanternItemFlyDuration);

    public int GateDestroyDurationTicks => Ticks(GateDestroyDuration);

    /// <summary>Each further gem that a lantern takes in makes its counter quicker.</summary>
    public float GetLanternHitUpdateDuration(int gemsAbsorbed) =>
        MathF.Max(LanternHitUpdateMinDuration, LanternHitUpdateStartDuration - LanternHitUpdateSpeedAcceleration * gemsAbsorbed);

    public int GetLanternHitsUpdateDurationTicks(int gemsAbsorbed)
    {
        int ticks = 0;
        for (int i = 0; i < gemsAbsorbed; i++)
            ticks += Ticks(GetLanternHitUpdateDuration(i));
        return ticks;
    }

    /// <summary>A copy for one run, which may change it.</summary>
    public M3Settings Copy() => (M3Settings)MemberwiseClone();

    private int Ticks(float seconds) => (int)(seconds * TickRate);
}
