/*
 * Holds the templates and pictures the board is drawn with, and picks one by mask size, target
 * type, direction or lives. Fields can be set in the asset; FindTheRest looks up the scene objects
 * that are left empty, by field name, while sprites are not looked up there. Several lists are
 * read by position, so their order is part of their meaning. Most lookups answer null for an
 * unknown key, and callers have to expect that.
 */
using Match3.Elements;

namespace Match3.Infrastructure.View;

/// <summary>What the board is made of on screen: templates of its elements and effects, and the pictures of targets.</summary>
public sealed partial class M3ViewPrefabs : DataAsset
{
    /// <summary>Width × height of masks; the place in this list is the place in <see cref="Masks"/> and <see cref="MaskSprites"/>.</summary>
    public static readonly IntVector2[] MasksSizesOrder =
        [new(0, 0), new(1, 1), new(1, 2), new(2, 1), new(2, 2), new(2, 3), new(2, 4), new(3, 6), new(3, 2), new(4, 2), new(6, 3)];

    // The board itself.
    public BoardCellParts BoardCells = new();
    public SceneObject? BookCollector, Conveyor;
    /// <summary>
    /// In the order of IntVector2.SideDirections, which GetConveyorCloserPrefab uses to find the
    /// index.
    /// </summary>
    public List<SceneObject?> ConveyorClosers = [];
    public SceneObject? PortalIn, PortalOut, WallVertical, WallHorizontal;

    // Boosters.
    public SceneObject? Bomb, Frog, RocketRow, RocketColumn, Rainbow, EmptySpecial;

    // Elements. A list with lives holds the look for one life first.
    public List<SceneObject?> Ambers = [];
    public SceneObject? AmberForLotus;
    public AmberBorderParts AmberBorders = new();
    /// <summary>
    /// The field names are also asset names: CoinForBonustime is looked up as coin-for-bonustime.
    /// </summary>
    public SceneObject? Amethyst, Barrel, Book, Box, Cauldron, CauldronIngredient, CauldronGuide, Chains, Coffer, Coin, CoinForBonustime, Darkness;
    public DarknessBorderParts DarknessBorders = new();
    /// <summary>
    /// Left empty, it is filled from fog-1, fog-2 and so on, so index 0 is the look for one life.
    /// </summary>
    public List<SceneObject?> Fogs = [];

    /// <summary>By the value of <see cref="ElementColor"/>; the first entry is never used.</summary>
    public List<SceneObject?> Gems = [];

    public SceneObject? Gate, GateMain;
    /// <summary>
    /// The folder comes from this field and not from its type: gate-borders/border-side.
    /// </summary>
    public GatesBorderParts GateBorders = new();
    public SceneObject? GateKey, Hat, Ice, Lotus;
    /// <summary>
    /// Parallel to MasksSizesOrder. Insert a size there and the entries here and in MaskSprites
    /// must move with it.
    /// </summary>
    public List<SceneObject?> Masks = [];
    public SceneObject? StoningCell, StoningEye, Spirit, SpiritFrame, MrSludger, SludgeBack;
    /// <summary>
    /// Both share a type but not their assets: one Side is sludge-borders/side, the other
    /// improved-sludge-borders/side.
    /// </summary>
    public SludgeBorderParts SludgeBorders = new(), ImprovedSludgeBorders = new();
    public SceneObject? Lantern;

    // Pictures of targets.
    public List<Sprite?> GemSprites = [], MaskSprites = [];
    public Sprite? CollectibleSprite, LotusSprite, CoinSprite, BoxSprite, IceSprite, ChainSprite, BarrelSprite, SpiritSprite;
    public Sprite? SludgeSprite, LanternSprite, CauldronSprite, MistSprite, GolemSprite, GateSprite;
    public BoostersSprites BoosterSprites = new();
    /// <summary>
    /// One array for each number of lives from 1 to 3, chosen by GetCoinRotation.
    /// </summary>
    public Sprite[] Coin1Rotation = [], Coin2Rotation = [], Coin3Rotation = [];

    // Effects.
    public SceneObject? Explosion, BombExplosion, FrogJump, FrogExplosion, FrogToteSpawn, FrogBombJump, FrogBombExplosion;
    public SceneObject? FrogRocketJump, FrogRocketExplosion, RocketExplosion, BombDoubleExplosion, RainbowExplosion, RainbowDoubleExplosion;
    public SceneObject? EmptyBoosterReborn, SelectionHighlight, CirclesHighlight, MatchRebornHighlight, MatchConstrictionHighlight, MagicWand;
    public SceneObject? StarParticles, CoinParticles, GravityReveal, GemBursts;
    public SceneObject? AmethystCrack, AmethystDestroy, AmberBreak, BoxBreak, ChainsBreak, FogBreak, IceBreak;
    public SceneObject? DarknessSpawn, DarknessDestroy, SludgeLivesChange;
    public SceneObject? RainbowDrop, CofferDrop, LanternFlyingItem, LotusDiscovery;

    /// <summary>
    /// Width and height are not interchangeable: 2x3 is index 5, 3x2 is index 8. A size that isn't
    /// listed gives index -1, for which ElementAtOrDefault returns null, as it does when the list
    /// is too short.
    /// </summary>
    public SceneObject? GetMaskPrefab(IntVector2 size) => Masks.ElementAtOrDefault(Array.IndexOf(MasksSizesOrder, size));

    /// <summary>
    /// Uses the same index as GetMaskPrefab, so 6x3 reads entry 10 of the sprites.
    /// </summary>
    public Sprite? GetMaskSprite(IntVector2 size) => MaskSprites.ElementAtOrDefault(Array.IndexOf(MasksSizesOrder, size));

    /// <summary>
    /// The colour's number serves as the index, so GemSprites must be ordered by ElementColor. A
    /// target without a colour passes 0, which for a mask means the first mask picture.
    /// </summary>
    public Sprite? GetTargetSprite(StateEntity target) => GetTargetSprite(target.target.Type, target.hasColor ? (int)target.color.Value : 0);

    /// <param name="index">Which gem or mask; the others have one picture.</param>
    public Sprite? GetTargetSprite(Target type, int index) => type switch
    {
        Target.GEM => GemSprites.ElementAtOrDefault(index),
        Target.BOOK => CollectibleSprite,
        Target.MASK => MaskSprites.ElementAtOrDefault(index),
        Target.COIN => CoinSprite,
        Target.LOTUS => LotusSprite,
        Target.BOX => BoxSprite,
        Target.ICE => IceSprite,
        Target.CHAIN => ChainSprite,
        Target.LANTERN => LanternSprite,
        Target.BARREL => BarrelSprite,
        Target.SPIRIT => SpiritSprite,
        Target.SLUDGE => SludgeSprite,
        Target.CAULDRON => CauldronSprite,
        Target.MIST => MistSprite,
        Target.GOLEM => GolemSprite,
        Target.GATE => GateSprite,
        _ => BoosterSprites.Get(type) ?? TargetKinds.Find(type)?.TargetPicture,
    };

    /// <summary>
    /// A direction that is not one of the sides gives index -1 and so null.
    /// </summary>
    public SceneObject? GetConveyorCloserPrefab(IntVector2 direction) => ConveyorClosers.ElementAtOrDefault(IntVector2.SideDirections.IndexOf(direction));

    /// <summary>
    /// Returns the stored array and no copy; writing into it would change the pictures for every
    /// coin with that many lives.
    /// </summary>
    public Sprite[] GetCoinRotation(int lives)
    {
        switch (lives)
        {
            case 3:
                return Coin3Rotation;
            case 2:
                return Coin2Rotation;
            case 1:
                return Coin1Rotation;
            // The caller still gets a usable sequence: 4 lives logs an error and turns like a coin
            // with one.
            default:
                Log.Error($"Unexpected lives for coin rotate sequence: {lives}");
                return Coin1Rotation;
        }
    }

    /// <summary>The tile and the frame around the board. Frame parts are drawn for the upper side.</summary>
    public sealed record BoardCellParts
    {
        /// <summary>
        /// Kept as a group so that FindTheRest searches a folder of its own, board-cells; it
        /// descends only into types nested in this class.
        /// </summary>
        public SceneObject? Cell, PaintPink, BorderFull, BorderShortLeft, BorderShortRight, BorderShortBoth, InnerCorner, OuterCorner;
    }

    public sealed record AmberBorderParts
    {
        /// <summary>
        /// Found under amber-borders, as in amber-borders/top.
        /// </summary>
        public SceneObject? Center, Top, Bottom, Left, Right;
    }

    public sealed record SludgeBorderParts
    {
        public SceneObject? Bridge, Side, InnerCorner, OuterCorner;
    }

    public sealed record DarknessBorderParts
    {
        /// <summary>
        /// The underscore survives in the asset name: border-corner-inner_blink.
        /// </summary>
        public SceneObject? BorderSide, BorderCornerInner, BorderCornerInner_blink, BorderCornerOuter, BorderCornerOuter_blink;
        public SceneObject? BorderCornerCross_slash, BorderCornerCross_backslash;
    }

    public sealed record GatesBorderParts
    {
        public SceneObject? BorderSide, BorderCornerInner, BorderCornerOuter, BorderCornerCross;
    }

    public sealed record BoostersSprites
    {
        /// <summary>
        /// These are sprites, so FindTheRest leaves them null; they must be set in the asset.
        /// </summary>
        public Sprite? AnyBoostersSprite, RainbowSprite, RocketSprite, BombSprite, FrogSprite;
        public Sprite? RainbowAndAnyBoosterSprite, DoubleRainbowSprite, RainbowAndRocketSprite, RainbowAndBombSprite, RainbowAndFrogSprite;
        /// <summary>
        /// A pair has one picture whichever booster comes first, as there is a single target type
        /// for it.
        /// </summary>
        public Sprite? RocketAndRocketSprite, RocketAndBombSprite, RocketAndFrogSprite, BombAndBombSprite, BombAndFrogSprite, FrogAndFrogSprite;

        /// <summary>
        /// Null for a target that is no booster, and also for a booster whose sprite is unset.
        /// Either way GetTargetSprite then goes on to the picture from TargetKinds.
        /// </summary>
        internal Sprite? Get(Target type) => type switch
        {
            Target.BOOSTER => AnyBoostersSprite,
            Target.RAINBOW => RainbowSprite,
            Target.ROCKET => RocketSprite,
            Target.BOMB => BombSprite,
            Target.FROG => FrogSprite,
            Target.RAINBOW_BOOSTER => RainbowAndAnyBoosterSprite,
            Target.RAINBOW_RAINBOW => DoubleRainbowSprite,
            Target.RAINBOW_ROCKET => RainbowAndRocketSprite,
            Target.RAINBOW_BOMB => RainbowAndBombSprite,
            Target.RAINBOW_FROG => RainbowAndFrogSprite,
            Target.ROCKET_ROCKET => RocketAndRocketSprite,
            Target.ROCKET_BOMB => RocketAndBombSprite,
            Target.ROCKET_FROG => RocketAndFrogSprite,
            Target.BOMB_BOMB => BombAndBombSprite,
            Target.BOMB_FROG => BombAndFrogSprite,
            Target.FROG_FROG => FrogAndFrogSprite,
            _ => null,
        };
    }
}
