using System.Reflection;

namespace Engine;

/// <summary>Finds the classes that content files name: those of the engine and of everything built on it.</summary>
internal static class ClassNames
{
    private static readonly Lock Guard = new();
    private static ILookup<string, Type>? _types;
    private static int _assemblies;

    /// <summary>The class with this name, plain or with namespace, that fits the base.</summary>
    /// <exception cref="InvalidDataException">Several do.</exception>
    public static Type? Find(string name, Type mustBe)
    {
        int dot = name.LastIndexOf('.');
        Type? found = null;
        foreach (var type in Types()[name[(dot + 1)..]])
        {
            if (!mustBe.IsAssignableFrom(type) || (dot >= 0 && type.FullName!.Replace('+', '.') != name))
                continue;
            if (found is not null)
                throw new InvalidDataException($"{name} can mean {found.FullName} or {type.FullName}; write the whole name");
            found = type;
        }
        return found;
    }

    private static ILookup<string, Type> Types()
    {
        var assemblies = AppDomain.CurrentDomain.GetAssemblies();
        lock (Guard)
        {
            if (_types is null || _assemblies != assemblies.Length)
            {
                _assemblies = assemblies.Length;
                _types = assemblies.Where(StandsOnEngine).SelectMany(static a => a.GetTypes())
                    .Where(static t => t is { IsAbstract: false, IsGenericTypeDefinition: false }).ToLookup(static t => t.Name);
            }
            return _types;
        }
    }

    private static bool StandsOnEngine(Assembly assembly)
    {
        string engine = typeof(ClassNames).Assembly.GetName().Name!;
        return assembly == typeof(ClassNames).Assembly || assembly.GetReferencedAssemblies().Any(a => a.Name == engine);
    }
}
