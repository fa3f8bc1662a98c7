using UI.Setup.Error;
using UI.Setup.Info;

namespace Kernova.UI;

/// <summary>What the game often has to tell.</summary>
public sealed partial class InterfaceController
{
    [Authored] private FlyingText? _errorMessage;
    [Authored] private FlyingText? _energySpentMessage;

    public void ShowNotEnoughWindow(PaymentSource? source, TokenPriceCurrency price)
    {
        if (price.IsCrystal)
            ShowNotEnoughCrystalsWindow(source, price.Value);
        else if (price.IsCoin)
            ShowNotEnoughCoinsWindow();
    }

    /// <summary>Leads on to the bank.</summary>
    public void ShowNotEnoughCrystalsWindow(PaymentSource? source, int crystals)
    {
        int shortage = crystals - PortfolioManager.Instance.CrystalsCount;
        ShowWindow(NotEnoughCrystals.Create(() => InterfaceNeighbours.Bank.ExecuteShortage(source, shortage)));
    }

    public void ShowNotEnoughCoinsWindow() => ShowWindow(NotEnoughCoins.Create(() =>
    {
        ShowWindow(CoinsInfo.Create(null));
        InterfaceNeighbours.Tracking.CoinsExplained();
    }));

    /// <summary>Shows a page in the player's browser. Without one the player learns where the page is.</summary>
    public void OpenPage(string address)
    {
        if (!Window.OpenPage(address))
            ShowWindow(PageNotOpened.Create(address));
    }

    /// <summary>Does nothing in builds that no store offers.</summary>
    public void OpenStorePage()
    {
        if (GameConsts.GetCurrentStoreURL() is { Length: > 0 } page)
            OpenPage(page);
    }

    /// <param name="position">In the world.</param>
    public static void ShowErrorMessage(string text, Vector3 position) => Instance._errorMessage.Alive()?.ShowNotification(text, position);

    public static void ShowEnergySpentMessage(int count, Vector3 position) => Instance._energySpentMessage.Alive()?.ShowNotification($"-{count}", position);
}
