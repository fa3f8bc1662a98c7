using IAP;
using Kernova.IAP;
using Kernova.IAP.Adapter;
using Microsoft.Extensions.DependencyInjection;
using UI;

namespace Mirel.Shop;

/// <summary>The game's store, and what it delivers.</summary>
public static class ShopInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.AddSingleton<IPaymentDesk, PaymentDesk>();
        services.AddSingleton<IInAppStore, LocalStore>();
        services.AddSingleton<IAPController, EngineIAPController>();
        services.AddSingleton<IDeliveryContentFactory, DeliveryContentFactory>();
    }
}

/// <summary>For whoever sells things and isn't part of the shop.</summary>
public sealed class StoreProducts : Economy.IProductStore
{
    public string GetProductLocalizedPrice(string? product) => IAPFacade.GetProductLocalizedPrice(product);

    public void BuyProduct(string? product) => IAPFacade.BuyProduct(product);
}
