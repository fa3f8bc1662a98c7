using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Engine;

/// <summary>
/// Finds the classes that content files name: those of the engine and of everything built on it. Names are read from the
/// assemblies' tables, since each class that the runtime is asked for takes its memory for good.
/// </summary>
internal static class ClassNames
{
    private static readonly HashSet<Assembly> Seen = [];
    private static readonly List<(Module Module, ILookup<string, int> Tokens)> Known = [];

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

    /// <summary>Looks through all names, so that the first search doesn't have to.</summary>
    public static void Prepare() => FindAll("");

    private static Type[] FindAll(string name)
    {
        lock (Seen)
        {
            foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            {
                if (Seen.Add(assembly) && StandsOnEngine(assembly))
                    Known.Add((assembly.ManifestModule, ReadTokens(assembly)));
            }
            return [.. Known.SelectMany(known => known.Tokens[name].Select(known.Module.ResolveType))];
        }
    }

    /// <summary>Classes that can be made, by plain name.</summary>
    private static unsafe ILookup<string, int> ReadTokens(Assembly assembly)
    {
        assembly.TryGetRawMetadata(out byte* start, out int length);
        var tables = new MetadataReader(start, length);
        return tables.TypeDefinitions
            .Where(type => !tables.GetTypeDefinition(type).Attributes.HasFlag(TypeAttributes.Abstract))
            .ToLookup(type => tables.GetString(tables.GetTypeDefinition(type).Name), static type => MetadataTokens.GetToken(type));
    }

    private static bool StandsOnEngine(Assembly assembly)
    {
        string engine = typeof(ClassNames).Assembly.GetName().Name!;
        return assembly == typeof(ClassNames).Assembly || assembly.GetReferencedAssemblies().Any(a => a.Name == engine);
    }
}
