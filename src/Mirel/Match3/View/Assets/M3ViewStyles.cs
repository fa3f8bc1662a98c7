/*
 * Stores the board's colours and chooses one for a rainbow's drop or a lantern by element. The two
 * sets hold equal default values in separate fields, so changing one leaves the other as it was.
 */
namespace Match3.Infrastructure.View;

/// <summary>The board's colours.</summary>
public sealed class M3ViewStyles : DataAsset
{
    /// <summary>Of coins on their way to and from the piggy bank.</summary>
    public Vector2 DefaultSpriteSize = new(64, 64);

    public Color RainbowDropGemAir = Rgb(196, 232, 244);
    public Color RainbowDropGemEarth = Rgb(227, 129, 74);
    public Color RainbowDropGemFire = Rgb(252, 214, 47);
    public Color RainbowDropGemLove = Rgb(241, 83, 128);
    public Color RainbowDropGemNature = Rgb(68, 220, 55);
    public Color RainbowDropGemWater = Rgb(54, 187, 248);
    public Color RainbowDropCoin = Rgb(255, 210, 32);
    /// <summary>
    /// For boosters without one of the six element colours.
    /// </summary>
    public Color RainbowDropSpecial = Rgb(150, 39, 177);

    public Color LanternAir = Rgb(196, 232, 244);
    public Color LanternEarth = Rgb(227, 129, 74);
    public Color LanternFire = Rgb(252, 214, 47);
    public Color LanternLove = Rgb(241, 83, 128);
    public Color LanternNature = Rgb(68, 220, 55);
    public Color LanternWater = Rgb(54, 187, 248);

    /// <summary>
    /// The element is tried first, so a booster that has a colour gets that colour and not
    /// RainbowDropSpecial. Items matching no element are split by hasBooster, and everything else
    /// takes the coin colour.
    /// </summary>
    public Color GetRainbowColor(ItemsEntity item) => (item.hasColor ? item.color.Value : default) switch
    {
        ElementColor.Water => RainbowDropGemWater,
        ElementColor.Nature => RainbowDropGemNature,
        ElementColor.Air => RainbowDropGemAir,
        ElementColor.Earth => RainbowDropGemEarth,
        ElementColor.Fire => RainbowDropGemFire,
        ElementColor.Love => RainbowDropGemLove,
        _ => item.hasBooster ? RainbowDropSpecial : RainbowDropCoin,
    };

    public Color GetLanternColor(ElementColor elementColor)
    {
        switch (elementColor)
        {
            case ElementColor.Water:
                return LanternWater;
            case ElementColor.Nature:
                return LanternNature;
            case ElementColor.Air:
                return LanternAir;
            case ElementColor.Earth:
                return LanternEarth;
            case ElementColor.Fire:
                return LanternFire;
            case ElementColor.Love:
                return LanternLove;
            // White keeps the lantern visible when a colour has no entry; a new element needs a
            // case here and in GetRainbowColor.
            default:
                EngineLog.Error($"M3ViewStyles has not any color for {elementColor}");
                return Color.White;
        }
    }

    /// <summary>
    /// Scales 0 to 255 down to 0 to 1 with full opacity: 196 becomes about 0.77. Dividing by 255f
    /// avoids integer division, which would turn values below 255 into 0.
    /// </summary>
    private static Color Rgb(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f, 1);
}
