namespace Match3.Infrastructure.View;

/// <summary>How the board moves: curves, delays, strengths. Seconds, and cells for distances.</summary>
public sealed class M3ViewHabits : DataAsset
{
    /// <summary>World units per cell.</summary>
    public float CellSize = 1;

    public Curve GemsDestroingScale = Curve.Empty;

    /// <summary>Over one swap, for the gem that passes in front and for the other one.</summary>
    public Curve GemSwapOver = Curve.Empty, GemSwapUnder = Curve.Empty;

    public Curve ConveyorMovementEase = Curve.Linear;
    public Curve ConveyorTeleportScaling = Curve.Empty;

    public float RainbowTargetShakeFactor = 0.1f;
    public Curve RainbowTargetShakeSpeed = Curve.Linear;

    public AmethystCrackEffect AmethystCrack = new();

    public float MagicWandLifeTime = 2.5f;

    // The springs that items hang on.
    public float springElasticityFactor = 300;
    public float velocityFadeFactor = 16;

    /// <summary>The kick of an item that has landed.</summary>
    public float fallImpulse = 1;

    /// <summary>The kick of an item that the player can't take, or not where they drag it.</summary>
    public float BumpImpulse = 5;

    // How fast explosions of a cell lose their light, by cause.
    public float BombBrightDecreaseCf = 2;
    public float FrogBrightDecreaseCf = 4.2f;
    public float DefaultBrightDecreaseCf = 2;

    // The stretch of falling items.
    public float ItemsScaleVelocityChangeFactor = 300;
    public float ItemsScaleVelocityFadeTime = 0.12f;
    public float ItemsMaxFallingScale = 0.06f;

    public CoveredItemsScaleFactors CoveredItemsScaleFactor = new();
    public ItemFlyParams ChestDropFlyParams = new();
    public Curve IngredientSpeedUpMoveCurve = Curve.Linear, IngredientSlowDownMoveCurve = Curve.Linear, IngredientMoveCurve = Curve.Linear;

    /// <summary>Scale of a booster that comes out from under a cover.</summary>
    public Curve SpecialAppearFromCover = Curve.Empty;

    public Curve SpecialMoveHint = Curve.Empty;

    // The bump of a booster that another one merges into.
    public float DoubleItemBumpDelay = 0.1f;
    public Curve DoubleItemBumpEffectCurve = Curve.Empty;

    public ExplosionEffect BombEffect = new(), DoubleRainbowEffect = new();
    public ECS.RocketFlyEffect RocketEffects = new();
    public ImpulseEffect FrogImpulse = new();
    public MatchEffects MatchEffect = new();

    /// <summary>The waves that can open a level; one is chosen by chance.</summary>
    public WaveParameter[] StartWawes = [];

    public float StartWaveDelay = 0.5f;

    public TargetFlyParams targetDlyParams = new();
    public WindRevealingEffect WindRevealing = new();
    public FadeEffect FadeParams = new();
    public Curve LanternFlyingItemScale = Curve.Empty;

    /// <summary>When a frame of an animation begins; the first one is 1.</summary>
    public static float Frame2Sec(float frame, float FPS) => (frame - 1) / FPS;

    private static Curve Keys(params ReadOnlySpan<(float Time, float Value)> keys)
    {
        var flat = new CurveKey[keys.Length];
        for (int i = 0; i < keys.Length; i++)
            flat[i] = new CurveKey(keys[i].Time, keys[i].Value);
        return new Curve(flat);
    }

    /// <summary>A wave of pushes that runs outwards from a burst.</summary>
    public sealed record ExplosionEffect
    {
        public float MaxDistance = 15;
        public float MaxImpulse = 5;

        /// <summary>Strength over the distance as a part of <see cref="MaxDistance"/>.</summary>
        public Curve ExpansionCurve = Keys((0, 1), (0.5f, 1), (1, 0));

        public float StartTime = 0.36f;
        public float DelayCurveMultiplier = 1;
        public Curve DelayCurve = Curve.Linear;
    }

    public sealed record MatchEffects
    {
        public ImpulseEffect NearItemsImpulse = new() { MaxImpulse = 0.6f, Delay = 0.08f };

        // A gem that is drawn into the place of a new booster: its scale along the way and across, and how far it has come.
        public Curve GemConstrictionScaleDirected = Keys((0, 1), (4 / 60f, 1), (10 / 60f, 1.6f), (14 / 60f, 1.6f), (0.3f, 0.6f));
        public Curve GemConstrictionScaleSide = Keys((0, 1), (4 / 60f, 1), (10 / 60f, 0.77f), (14 / 60f, 0.77f), (0.3f, 0.6f));
        public Curve GemConstrictionMove = Keys((0, 0), (4 / 60f, 0), (10 / 60f, 0.32f), (14 / 60f, 0.67f), (0.3f, 1));

        // The gem whose place the booster takes, and the booster itself.
        public Curve GemBeforeRebornScale =
            Keys((0, 1), (2 / 60f, 1), (8 / 60f, 1.11f), (10 / 60f, 1.11f), (16 / 60f, 1), (0.3f, 0.88f), (20 / 60f, 0.65f), (22 / 60f, 0.36f));
        public Curve GemAfterRebornScale = Keys((0, 0.85f), (4 / 60f, 1.08f), (10 / 60f, 1));
    }

    public sealed record WaveParameter
    {
        public Vector2 WaveDirection = new(1, 0);
        public Vector2 ImpulseDirection = new(5, 0);

        /// <summary>From one cell to the next.</summary>
        public float Delay = 0.1f;
    }

    public sealed record ImpulseEffect
    {
        public float MaxImpulse = 2;
        public float Delay;
    }

    /// <summary>The board's coming and going at the ends of a level.</summary>
    public sealed record FadeEffect
    {
        public float FadeTime = 0.6f;
        public float DeltaDelay = 0.05f;
        public float StartDelay = 2.6f;
        public Curve ScaleCurve = Keys((0, 0.05f), (0.4f, 1.15f), (0.6f, 1));
    }

    public sealed record ItemFlyParams
    {
        public Curve ScaleCurve = Keys((0, 0.5f), (0.2f, 0.7f), (0.5f, 1.4f), (1, 1));
        public Curve MovingSpeedCurve = Keys((0, 1), (0.35f, 0.5f), (0.5f, 0.25f), (0.75f, 0.75f), (1, 1));
    }

    /// <summary>The flight of what was collected to the target panel.</summary>
    public sealed record TargetFlyParams
    {
        public Curve ScaleCurve = Keys((0, 1), (0.2f, 1.4f), (0.5f, 1), (1, 1));
        public Curve MovingSpeedCurve = Curve.EaseInOut;
        public float BaseFlyTime = 0.6f;

        /// <summary>A lotus first opens.</summary>
        public float LotusFlyTime = 1;
        public float RowDelay = 0.08f;
        public float ColumnDelay = 0.06f;
        public Vector2 CurveStartControlPoint = new(0.7f, 0);
        public Vector2 CurveEndControlPoint = new(1, 1);
    }

    /// <summary>The wind that shows which way things fall.</summary>
    public sealed record WindRevealingEffect
    {
        public float LifeTime = 1;
        public float Impulse = 2.8f;
        public float Elasticity = 65;
        public float FadeFactor = 5;
        public float WaveDelay = 20;
        public float AfterMatchDelay = 5;
        public float StepInterval = 0.035f;
    }

    public sealed record AmethystCrackEffect
    {
        public Curve Wobbling = Curve.Empty, NearingScale = Curve.Empty;
    }

    public sealed record CoveredItemsScaleFactors
    {
        public float Default, Bomb, IcedBomb, IcedRainbow;
    }
}
