/*
 * Lets code without injected services reach the A/B test provider through static methods, which
 * pass their arguments on to the provider held by the facade's instance. The installer registers
 * that provider and the facade.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.ABTests;

/// <inheritdoc cref="IABTestsProvider"/>
public sealed class ABTestsFacade(IABTestsProvider provider) : Inst<ABTestsFacade>
{
    private readonly IABTestsProvider _provider = provider;

    public static bool HasActiveTests() => Instance._provider.HasActiveTests();

    public static IEnumerable<TokenABTest> GetTestsByIdDescending() => Instance._provider.GetTestsByIdDescending();

    public static string GetAllTestsNames() => Instance._provider.GetAllTestsNames();

    public static bool AddObject(int key, TokenABTest test) => Instance._provider.AddObject(key, test);

    public static void RemoveObject(int key) => Instance._provider.RemoveObject(key);

    /// <summary>
    /// The answer may come before this call returns, as with the default provider, or later, after
    /// a request. Callers must be ready for both.
    /// </summary>
    public static void GetABTestsFromServer(Action<List<TokenABTest>?> onResponce) => Instance._provider.GetABTestsFromServer(onResponce);

    public static List<TokenABTest> GetExpiredAbTests(List<TokenABTest> recievedTest) => Instance._provider.GetExpiredAbTests(recievedTest);

    public static void ForceSave() => Instance._provider.ForceSave();
}

public static class ABTestsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        // Only a fallback: a provider registered before this call stays in place, and the one
        // without tests is not added.
        services.TryAddSingleton<IABTestsProvider, VirtualABTestsProvider>();
        services.AddEager<ABTestsFacade>();
    }
}
