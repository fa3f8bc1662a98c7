using System.Reflection;

namespace Kernova.Utils.Reflection;

/// <summary>Questions about the program's own types.</summary>
public static class ReflectHelper
{
    public const string PROJECT_ASSEMBLY_NAME = "Mirel";

    /// <summary>All modules that are loaded, for the log.</summary>
    public static void LogAllAssembliesNames()
    {
        var names = AppDomain.CurrentDomain.GetAssemblies().Select(static assembly => assembly.FullName).Order(StringComparer.Ordinal);
        Log.Debug($" asms:\n{string.Join('\n', names)}\n");
    }

    /// <summary>The game's types that can stand in for the ancestor, a class or an interface.</summary>
    public static IEnumerable<Type> GetDerivedTypes(Type ancestor) =>
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where assembly.FullName!.StartsWith(PROJECT_ASSEMBLY_NAME, StringComparison.Ordinal)
        from type in LoadedTypes(assembly)
        where type != ancestor && ancestor.IsAssignableFrom(type)
        select type;

    /// <summary>All subclasses, wherever they come from.</summary>
    public static List<Type> GetHeirs(Type type) =>
        [.. AppDomain.CurrentDomain.GetAssemblies().SelectMany(LoadedTypes).Where(heir => heir.IsSubclassOf(type))];

    private static IEnumerable<Type> LoadedTypes(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            return e.Types.OfType<Type>();
        }
    }
}
