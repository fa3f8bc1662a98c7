namespace UI.Setup.MainUI;

/// <summary>Counts a currency.</summary>
public abstract class CurrencyButton(CurrencyWallet currency) : AbstractMainButtonElement
{
    public CurrencyWallet Currency { get; } = currency;
}

public sealed class CrystalsCommonButton(CurrencyWallet currency) : CurrencyButton(currency)
{
    public override bool IsRemoveOnHide => true;

    public static CrystalsCommonButton Create() => new(PortfolioManager.Instance.Crystals);
}

/// <summary>The bank has a gift.</summary>
public sealed class CrystalsFreeButton(CurrencyWallet currency) : CurrencyButton(currency)
{
    public override bool IsRemoveOnHide => true;

    public static CrystalsFreeButton Create() => new(PortfolioManager.Instance.Crystals);
}

/// <summary>The bank gives more than usual.</summary>
public sealed class CrystalsOfferButton(CurrencyWallet currency) : CurrencyButton(currency)
{
    public override bool IsRemoveOnHide => true;

    public static CrystalsOfferButton Create() => new(PortfolioManager.Instance.Crystals);
}

public sealed class EnergyButton : AbstractMainButtonElement
{
    public static EnergyButton Create() => new();
}

public sealed class LivesCommonButton : AbstractMainButtonElement
{
    public override bool IsRemoveOnHide => true;

    public static LivesCommonButton Create() => new();
}

public sealed class LevelExperienceButton : AbstractMainButtonElement
{
    public static LevelExperienceButton Create() => new();
}
