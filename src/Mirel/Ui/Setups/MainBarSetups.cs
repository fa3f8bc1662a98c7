using Kernova.UI.Setup;
using Mirel.Economy;

namespace UI.Setup.MainUI;

/// <summary>The main bar itself. The misspelt name is that of its files.</summary>
public sealed class UIContainter : AbstractSetup
{
    public override bool CreateWhileLoading => true;

    public static UIContainter Create() => new();
}

/// <summary>A button of the main bar.</summary>
public abstract class AbstractMainButtonElement : AbstractSetup
{
    /// <summary>Hiding destroys the button in place of closing it. A reusable button must not ask for this: it would stay on screen.</summary>
    public virtual bool IsRemoveOnHide => false;
}

public sealed class SettingsButton : AbstractMainButtonElement
{
    public static SettingsButton Create() => new();
}

/// <summary>Plays the next level.</summary>
public sealed class StartMatch3ButtonSetup : AbstractMainButtonElement
{
    public static StartMatch3ButtonSetup Create() => new();
}

/// <summary>Gathers the coins of a level.</summary>
public sealed class PiggyBankPanel : AbstractMainButtonElement
{
    public static PiggyBankPanel Create() => new();
}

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

public sealed class CauldronButton : AbstractMainButtonElement
{
    public static CauldronButton Create() => new();
}
