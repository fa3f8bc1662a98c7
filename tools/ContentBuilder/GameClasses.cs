using System.Reflection;
using System.Runtime.Loader;
using Engine;

namespace ContentBuilder;

/// <summary>The game that the content is for, loaded beside the builder's own engine, so that both mean the same classes.</summary>
public static class GameClasses
{
    /// <param name="references">A file that lists the game's assembly first, then what it refers to.</param>
    public static Assembly Load(string references)
    {
        // What they complain about is told as errors of the build.
        EngineLog.ConsoleLevel = null;
        var assemblies = File.ReadAllLines(references);
        var byName = assemblies.Skip(1).GroupBy(path => Path.GetFileNameWithoutExtension(path)).ToDictionary(group => group.Key, group => group.First());
        AssemblyLoadContext.Default.Resolving += (context, name) => byName.TryGetValue(name.Name!, out var path) ? context.LoadFromAssemblyPath(path) : null;
        return AssemblyLoadContext.Default.LoadFromAssemblyPath(assemblies[0]);
    }
}
