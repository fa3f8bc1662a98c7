namespace UI.Setup.MainUI;

/// <summary>Gathers the coins of a level.</summary>
public sealed class PiggyBankPanel : AbstractMainButtonElement
{
    public static PiggyBankPanel Create() => new();
}
