using System.Reflection;
using System.Runtime.Loader;
using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder.Templates;

/// <summary>Reads all templates as the game will, against its real classes, and turns what the engine complains about into errors of the build.</summary>
public static partial class TemplateCheck
{
    /// <param name="references">A file that lists the game's assembly first, then what it refers to.</param>
    public static void Run(Workshop workshop, IReadOnlyList<string> files, string references)
    {
        LoadGame(File.ReadAllLines(references));
        var errors = new List<ContentError>();
        var file = "";
        void Listen(LogEntry entry)
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception)
                errors.Add(ToError(workshop, file, entry.Text));
        }

        EngineLog.ConsoleLevel = null;
        EngineLog.Written += Listen;
        Assets.UseFolder(workshop.Output);
        foreach (var template in files)
        {
            file = template;
            var roots = Assets.Get<object>(workshop.NameOf(template, "templates")) switch
            {
                SceneObject root => [root],
                SceneTemplate scene => scene.Roots,
                _ => [],
            };
            foreach (var fault in roots.SelectMany(root => root.GetAllInChildren<IChecked>(inactive: true)).SelectMany(component => component.FindFaults()))
                errors.Add(new ContentError(template, 0, fault));
        }
        EngineLog.Written -= Listen;
        if (errors.Count > 0)
            throw new AggregateException(errors);
    }

    /// <summary>Loads the game beside the builder's own engine, so that both mean the same classes.</summary>
    private static void LoadGame(string[] assemblies)
    {
        var byName = assemblies.Skip(1).GroupBy(path => Path.GetFileNameWithoutExtension(path)).ToDictionary(group => group.Key, group => group.First());
        AssemblyLoadContext.Default.Resolving += (context, name) => byName.TryGetValue(name.Name!, out var path) ? context.LoadFromAssemblyPath(path) : null;
        AssemblyLoadContext.Default.LoadFromAssemblyPath(assemblies[0]);
    }

    private static ContentError ToError(Workshop workshop, string file, string text) =>
        Place().Match(text) is { Success: true } place
            ? new ContentError(Path.Combine(workshop.Source, "templates", place.Groups[1].Value), int.Parse(place.Groups[2].Value), place.Groups[3].Value)
            : new ContentError(file, 0, text);

    [GeneratedRegex(@"^[^/]+/(.+\.xml)\((\d+)\): (.*)$", RegexOptions.Singleline)]
    private static partial Regex Place();
}
