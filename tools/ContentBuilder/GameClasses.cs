using System.Reflection;
using System.Runtime.Loader;
using Engine;

namespace ContentBuilder;

/// <summary>The game that the content is for, loaded beside the builder's own engine, so that both mean the same classes.</summary>
public static class GameClasses
{
    /// <param name="references">A file that lists the game's assembly first, then what it refers to.</param>
    public static Assembly Load(string references) => Load(File.ReadAllLines(references));

    /// <param name="folder">Of a built game.</param>
    /// <returns>Null for a game that was published: it may be for another kind of computer, and brings a .NET of its own.</returns>
    public static Assembly? Find(string folder)
    {
        folder = Path.GetFullPath(folder);
        return File.Exists(Path.Combine(folder, "System.Private.CoreLib.dll")) ? null : Load([Path.Combine(folder, "Mirel.dll"), .. Directory.GetFiles(folder, "*.dll")]);
    }

    private static Assembly Load(string[] assemblies)
    {
        // What they complain about is told as errors of the build.
        EngineLog.ConsoleLevel = null;
        var byName = assemblies.Skip(1).GroupBy(path => Path.GetFileNameWithoutExtension(path)).ToDictionary(group => group.Key, group => group.First());
        AssemblyLoadContext.Default.Resolving += (context, name) => byName.TryGetValue(name.Name!, out var path) ? context.LoadFromAssemblyPath(path) : null;
        return AssemblyLoadContext.Default.LoadFromAssemblyPath(assemblies[0]);
    }
}
