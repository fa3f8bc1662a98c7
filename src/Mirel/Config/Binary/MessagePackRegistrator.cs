using Kernova.Utils.Serialize;
using MessagePack;
using MessagePack.Formatters;
using MessagePack.Resolvers;
using Microsoft.Extensions.DependencyInjection;

namespace MessagePackSys.Resolvers;

/// <summary>Decides, once for the whole run, how every type is written as MessagePack.</summary>
public sealed class MessagePackRegistrator : ITypeRegistrator
{
    /// <summary>The standard options would load all that compiles formatters at run time.</summary>
    private static readonly MessagePackSerializerOptions Options = new(CompositeResolver.Create(
        [NullableStringFormatter.Instance, Int32Formatter.Instance, new DictionaryFormatter<int, string>()],
        [ResolverKernova.Instance, ResolverGame.Instance, PrimitiveObjectResolver.Instance, BuiltinResolver.Instance]));

    /// <summary>From any thread.</summary>
    public void RegisterTypes() => MessagePackSerializer.DefaultOptions = Options;
}

public static class MessagePackInstaller
{
    public static void InstallBindings(IServiceCollection services) =>
        services.AddSingleton<ITypeRegistrator, MessagePackRegistrator>();
}
