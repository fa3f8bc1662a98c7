using System.Reflection;
using System.Runtime.Loader;
using System.Text.RegularExpressions;
using ContentBuilder.Configs;
using Engine;

namespace ContentBuilder;

/// <summary>Reads templates, clips, tables of sounds and records as the game will, against its real classes, and turns what the engine complains about into errors of the build.</summary>
public static class AssetCheck
{
    private static readonly Regex Place = new(@"^[^/]+/(.+\.xml)\((\d+)\): (.*)$", RegexOptions.Singleline);

    public static IEnumerable<string> Sources(Workshop workshop) =>
        [.. workshop.Files("templates", "*.xml"), .. workshop.Files("clips", "*"), .. workshop.Files("sounds", "*.bank")];

    /// <param name="packages">By the file that each was packed into.</param>
    /// <param name="references">A file that lists the game's assembly first, then what it refers to.</param>
    /// <returns>The game's classes.</returns>
    public static Assembly Run(Workshop workshop, IReadOnlyDictionary<string, Workshop> packages, string references)
    {
        var classes = LoadGame(File.ReadAllLines(references));
        using var game = new Game();
        EngineLog.ConsoleLevel = null;
        Assets.UseFolder(workshop.Output);
        var errors = Check(Assets.BuiltIn, workshop).ToList();
        var opened = packages.Select(package => (Package: AssetPackage.Open(package.Key), Sources: package.Value)).ToArray();
        foreach (var (package, sources) in opened)
            errors.AddRange(Check(package, sources));
        foreach (var (package, _) in opened)
            package.Close(withAssets: true);
        var records = ConfigSources.Read(workshop);
        errors.AddRange(new RecordCheck(records).Run(classes));
        errors.AddRange(new ScriptCheck(records).Run(classes));
        if (errors.Count > 0)
            throw new AggregateException(errors);
        return classes;
    }

    private static List<ContentError> Check(AssetPackage package, Workshop workshop)
    {
        var errors = new List<ContentError>();
        var file = "";
        void Listen(LogEntry entry)
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception)
                errors.Add(ToError(workshop, file, entry.Text));
        }

        EngineLog.Written += Listen;
        foreach (var source in Sources(workshop))
        {
            file = source;
            foreach (var root in Load(package, source, workshop))
                foreach (var fault in root.GetAllInChildren<IChecked>(inactive: true).SelectMany(component => component.FindFaults()))
                    errors.Add(new ContentError(source, 0, fault));
        }
        EngineLog.Written -= Listen;
        return errors;
    }

    /// <returns>The scene objects that the file holds.</returns>
    private static IReadOnlyList<SceneObject> Load(AssetPackage package, string source, Workshop workshop)
    {
        var name = workshop.NameOf(source, Path.GetRelativePath(workshop.Source, source).Split('/', '\\')[0]);
        object? asset = Path.GetExtension(source) switch
        {
            ".clip" => package.Get<Clip>(name),
            ".states" => package.Get<StateMachine>(name),
            ".skeleton" => package.Get<SkeletonData>(name),
            ".bank" => ReadBank(package, name),
            ".xml" => package.Get<object>(name),
            _ => null,
        };
        return asset switch
        {
            SceneObject root => [root],
            SceneTemplate scene => scene.Roots,
            _ => [],
        };
    }

    private static SoundBank? ReadBank(AssetPackage package, string name)
    {
        var bank = package.Get<SoundBank>(name);
        try
        {
            bank?.ReadAllSounds();
        }
        catch (FormatException error)
        {
            EngineLog.Error(error.Message);
        }
        return bank;
    }

    /// <summary>Loads the game beside the builder's own engine, so that both mean the same classes.</summary>
    private static Assembly LoadGame(string[] assemblies)
    {
        var byName = assemblies.Skip(1).GroupBy(path => Path.GetFileNameWithoutExtension(path)).ToDictionary(group => group.Key, group => group.First());
        AssemblyLoadContext.Default.Resolving += (context, name) => byName.TryGetValue(name.Name!, out var path) ? context.LoadFromAssemblyPath(path) : null;
        return AssemblyLoadContext.Default.LoadFromAssemblyPath(assemblies[0]);
    }

    private static ContentError ToError(Workshop workshop, string file, string text) =>
        Place.Match(text) is { Success: true } place
            ? new ContentError(Path.Combine(workshop.Source, "templates", place.Groups[1].Value), int.Parse(place.Groups[2].Value), place.Groups[3].Value)
            : new ContentError(file, 0, text);
}
