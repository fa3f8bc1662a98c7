using MessagePack;
using MessagePack.Formatters;
using MessagePack.Resolvers;

namespace MessagePackSys.Resolvers;

/// <summary>The records of the framework, and lists and maps of them.</summary>
public sealed class ResolverKernova : IFormatterResolver
{
    public static readonly ResolverKernova Instance = new();

    private ResolverKernova() { }

    public IMessagePackFormatter<T>? GetFormatter<T>() => FormatterCache<T>.Formatter;

    private static class FormatterCache<T>
    {
        public static readonly IMessagePackFormatter<T>? Formatter = Records.AreOfFramework(typeof(T)) ? Records.GetFormatter<T>() : null;
    }
}

/// <summary>The records and enums of the game, and lists and maps of anything.</summary>
public sealed class ResolverGame : IFormatterResolver
{
    public static readonly ResolverGame Instance = new();

    private ResolverGame() { }

    public IMessagePackFormatter<T>? GetFormatter<T>() => FormatterCache<T>.Formatter;

    private static class FormatterCache<T>
    {
        public static readonly IMessagePackFormatter<T>? Formatter = Records.AreOfFramework(typeof(T)) ? null : Records.GetFormatter<T>();
    }
}

/// <summary>
/// A record takes part by its own declaration: <c>[MessagePackObject]</c> on the class, <c>[Key(n)]</c> on each member that
/// is written. It then is an array with member n at place n.
/// </summary>
internal static class Records
{
    public static IMessagePackFormatter<T>? GetFormatter<T>() =>
        AttributeFormatterResolver.Instance.GetFormatter<T>()
        ?? SourceGeneratedFormatterResolver.Instance.GetFormatter<T>()
        ?? DynamicEnumResolver.Instance.GetFormatter<T>()
        ?? DynamicGenericResolver.Instance.GetFormatter<T>();

    public static bool AreOfFramework(Type type) =>
        type.IsGenericType ? type.GetGenericArguments().Any(AreOfFramework)
        : type.IsArray ? AreOfFramework(type.GetElementType()!)
        : type.Namespace?.StartsWith("Kernova", StringComparison.Ordinal) == true;
}
