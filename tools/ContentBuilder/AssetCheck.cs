using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder;

/// <summary>Reads templates, clips and tables of sounds as the game will, against its real classes, and turns what the engine complains about into errors of the build.</summary>
public static class AssetCheck
{
    private static readonly Regex Place = new(@"^[^/]+/(.+\.xml)\((\d+)\): (.*)$", RegexOptions.Singleline);

    public static IEnumerable<string> Sources(Workshop workshop) =>
        [.. workshop.Files("templates", "*.xml"), .. workshop.Files("clips", "*"), .. workshop.Files("sounds", "*.bank")];

    /// <param name="packages">By the file that each was packed into.</param>
    /// <param name="references">Where the game's classes are.</param>
    public static void Run(Workshop workshop, IReadOnlyDictionary<string, Workshop> packages, string references)
    {
        GameClasses.Load(references);
        using var game = new Game();
        Assets.UseFolder(workshop.Output);
        var errors = Check(Assets.BuiltIn, workshop).ToList();
        var opened = packages.Select(package => (Package: AssetPackage.Open(package.Key), Sources: package.Value)).ToArray();
        foreach (var (package, sources) in opened)
            errors.AddRange(Check(package, sources));
        foreach (var (package, _) in opened)
            package.Close(withAssets: true);
        if (errors.Count > 0)
            throw new AggregateException(errors);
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

        EngineLog.WrittenOnMain += Listen;
        foreach (var source in Sources(workshop))
        {
            file = source;
            foreach (var root in Load(package, source, workshop))
                foreach (var fault in root.GetAllInChildren<IChecked>(inactive: true).SelectMany(component => component.FindFaults()))
                    errors.Add(new ContentError(source, 0, fault));
        }
        EngineLog.WrittenOnMain -= Listen;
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

    private static ContentError ToError(Workshop workshop, string file, string text) =>
        Place.Match(text) is { Success: true } place
            ? new ContentError(Path.Combine(workshop.Source, "templates", place.Groups[1].Value), int.Parse(place.Groups[2].Value), place.Groups[3].Value)
            : new ContentError(file, 0, text);
}
