/*
 * Lets static code start the registration of types without holding the container. InstallBindings
 * registers the facade as an eager service, whose base constructor stores it as Instance; the
 * static RegisterTypes then passes the call to the injected registrator. It therefore works only
 * once the facade has been created.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Utils.Serialize;

/// <summary>Makes all records known to MessagePack.</summary>
public interface ITypeRegistrator
{
    void RegisterTypes();
}

public sealed class TypeRegistratorFacade(ITypeRegistrator registrator) : Inst<TypeRegistratorFacade>
{
    private readonly ITypeRegistrator _registrator = registrator;

    public static void RegisterTypes() => Instance._registrator.RegisterTypes();
}

public static class TypeRegistratorInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        // An ITypeRegistrator registered earlier is kept; this fallback, which only logs, fills in
        // when there is none.
        services.TryAddSingleton<ITypeRegistrator, MockTypeRegistrator>();
        services.AddEager<TypeRegistratorFacade>();
    }

    private sealed class MockTypeRegistrator : ITypeRegistrator
    {
        public void RegisterTypes() => EngineLog.Info("TypeRegistratorInstaller: empty type registration");
    }
}
