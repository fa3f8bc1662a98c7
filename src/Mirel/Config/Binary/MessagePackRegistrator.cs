using Kernova.Utils.Serialize;
using MessagePack;
using MessagePack.Formatters;
using MessagePack.Resolvers;
using Microsoft.Extensions.DependencyInjection;

namespace MessagePackSys.Resolvers;

/// <summary>Decides, once for the whole run, how every type is written as MessagePack.</summary>
public sealed class MessagePackRegistrator : ITypeRegistrator
{
    private static bool _isFormattersRegistered;

    public void RegisterTypes()
    {
        if (_isFormattersRegistered)
            return;
        _isFormattersRegistered = true;
        // The standard options would load all that compiles formatters at run time.
        MessagePackSerializer.DefaultOptions = new MessagePackSerializerOptions(CompositeResolver.Create(
            [NullableStringFormatter.Instance, Int32Formatter.Instance, new DictionaryFormatter<int, string>()],
            [ResolverKernova.Instance, ResolverGame.Instance, PrimitiveObjectResolver.Instance, BuiltinResolver.Instance]));
    }
}

public static class MessagePackInstaller
{
    public static void InstallBindings(IServiceCollection services) =>
        services.AddSingleton<ITypeRegistrator, MessagePackRegistrator>();
}
