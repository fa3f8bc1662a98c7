using System.Reflection;

namespace Engine;

/// <summary>Finds the classes that content files name: those of the engine and of everything built on it.</summary>
internal static class ClassNames
{
    private static readonly HashSet<Assembly> Seen = [];
    private static readonly List<ILookup<string, Type>> Known = [];

    /// <summary>The class with this name, plain or with namespace, that fits the base.</summary>
    /// <exception cref="InvalidDataException">Several do.</exception>
    public static Type? Find(string name, Type mustBe)
    {
        int dot = name.LastIndexOf('.');
        Type? found = null;
        foreach (var type in FindAll(name[(dot + 1)..]))
        {
            if (!mustBe.IsAssignableFrom(type) || (dot >= 0 && type.FullName!.Replace('+', '.') != name))
                continue;
            if (found is not null)
                throw new InvalidDataException($"{name} can mean {found.FullName} or {type.FullName}; write the whole name");
            found = type;
        }
        return found;
    }

    /// <summary>Looks through all classes, so that the first search doesn't have to.</summary>
    public static void Prepare() => FindAll("");

    private static Type[] FindAll(string name)
    {
        lock (Seen)
        {
            foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            {
                if (Seen.Add(assembly) && StandsOnEngine(assembly))
                    Known.Add(assembly.GetTypes().Where(static t => t is { IsAbstract: false, IsGenericTypeDefinition: false }).ToLookup(static t => t.Name));
            }
            return [.. Known.SelectMany(types => types[name])];
        }
    }

    private static bool StandsOnEngine(Assembly assembly)
    {
        string engine = typeof(ClassNames).Assembly.GetName().Name!;
        return assembly == typeof(ClassNames).Assembly || assembly.GetReferencedAssemblies().Any(a => a.Name == engine);
    }
}
