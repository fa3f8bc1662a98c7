using Kernova.Connection;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.IAP;

/// <summary>Sells products for money. What was bought arrives through <see cref="IDeliveryContentFactory"/>.</summary>
public interface IAPController
{
    bool IsInitialized { get; }

    /// <summary>The store can only be reached with a connection.</summary>
    bool NeedsConnection { get; }

    /// <param name="callback">Gets whether the store is ready.</param>
    /// <param name="silentInitError">The player isn't told of a failure.</param>
    void Initialize(List<string> productIds, Action<bool> callback, bool silentInitError);

    /// <summary>Null, and a report, for a product that the store doesn't know.</summary>
    ProductData? GetProduct(string? id);

    /// <summary>The store knows it.</summary>
    bool HasProduct(string? id);

    /// <summary>The store has been asked for it, and has not answered yet.</summary>
    bool IsPurchaseOpen(string? id);

    void BuyProduct(string? id);

    string GetProductLocalizedPrice(string? id);
}

public interface IDeliveryContentFactory
{
    /// <summary>The command gives the player what the product stands for. It is done when its Execute returns.</summary>
    ICommand CreateCommand(string productId);
}

/// <param name="isoCurrencyCode">Of the price.</param>
/// <param name="localizedPriceString">The price as the store writes it.</param>
public sealed record ProductData(string id, string isoCurrencyCode, decimal localizedPrice, string localizedPriceString);

public enum IAPError
{
    /// <summary>The store isn't ready yet.</summary>
    InitError = 0,

    /// <summary>Nothing can be bought on this device.</summary>
    PurchasesDisabled = 1,

    StoreLoadingFailed = 2,

    /// <summary>The player has changed their mind.</summary>
    RejectPurchase = 3,

    PurchaseFailed = 4,
}

public sealed record IAPErrorSignal(IAPError error);

/// <inheritdoc cref="IAPController"/>
public sealed class IAPFacade(IAPController? controller = null) : Inst<IAPFacade>
{
    private readonly IAPController? _controller = controller;

    public static bool IsInitialized => Instance?._controller?.IsInitialized == true;

    /// <summary>It could be reached now.</summary>
    public static bool IsInReach => Instance?._controller is { } controller && (!controller.NeedsConnection || ConnectionFacade.IsConnected);

    public static void Initialize(List<string> productIds, Action<bool> callback, bool silentInitError) =>
        Instance._controller!.Initialize(productIds, callback, silentInitError);

    public static ProductData? GetProduct(string? id) => Instance._controller!.GetProduct(id);

    public static bool HasProduct(string? id) => Instance._controller!.HasProduct(id);

    public static bool IsPurchaseOpen(string? id) => Instance._controller!.IsPurchaseOpen(id);

    public static string GetProductLocalizedPrice(string? id) => Instance._controller!.GetProductLocalizedPrice(id);

    public static void BuyProduct(string? id)
    {
        if (IsInReach)
            Instance._controller!.BuyProduct(id);
        else
            ConnectionFacade.SendNoInternetSignal(typeof(IAPFacade), acceptAction: null);
    }
}

/// <summary>For programs that sell nothing.</summary>
public sealed class MockAPController : IAPController
{
    public bool IsInitialized => throw new NotImplementedException();

    public bool NeedsConnection => throw new NotImplementedException();

    public void Initialize(List<string> productIds, Action<bool> callback, bool silentInitError) => throw new NotImplementedException();

    public ProductData GetProduct(string? id) => throw new NotImplementedException();

    public bool HasProduct(string? id) => throw new NotImplementedException();

    public bool IsPurchaseOpen(string? id) => throw new NotImplementedException();

    public void BuyProduct(string? id) => throw new NotImplementedException();

    public string GetProductLocalizedPrice(string? id) => throw new NotImplementedException();
}

/// <inheritdoc cref="MockAPController"/>
public sealed class MockDeliveryContentFactory : IDeliveryContentFactory
{
    public ICommand CreateCommand(string productId) => throw new NotImplementedException();
}

/// <summary>The framework's part: fills the gaps.</summary>
public static class IAPInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IAPController, MockAPController>();
        services.TryAddSingleton<IDeliveryContentFactory, MockDeliveryContentFactory>();
        services.AddEager<IAPFacade>();
    }
}
