using System.Buffers;
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder;

/// <summary>Reads templates, clips and tables of sounds as the game will, against its real classes, and turns what the engine complains about into errors of the build.</summary>
public static class AssetCheck
{
    private static readonly Regex Place = new(@"^[^/]+/(.+\.xml)\((\d+)\): (.*)$", RegexOptions.Singleline);

    /// <summary>Clips, states, skeletons and tables of sounds are read when the first template needs them.</summary>
    private static readonly Regex Needed = new(@"^[^/]+/(?<name>[^:]+): (Sound )?(?<kind>\w+) [^:]+: (?<fault>.*?(\bline (?<line>\d+).*)?)$", RegexOptions.Singleline);

    /// <param name="packages">By the file that each was packed into.</param>
    /// <param name="references">Where the game's classes are.</param>
    /// <param name="changed">All that has changed since everything was right; null when that isn't known.</param>
    public static void Run(Workshop workshop, IReadOnlyDictionary<string, Workshop> packages, string references, IReadOnlySet<string>? changed)
    {
        var concerned = FindConcerned([.. new[] { workshop }.Concat(packages.Values).SelectMany(Sources)], changed);
        GameClasses.Load(references);
        using var game = new Game();
        Assets.UseFolder(workshop.Output);
        var errors = Check(Assets.BuiltIn, workshop, concerned).ToList();
        if (packages.Values.SelectMany(Sources).Any(source => concerned.Contains(source.File)))
        {
            var opened = packages.Select(package => (Package: AssetPackage.Open(package.Key), Sources: package.Value)).ToArray();
            foreach (var (package, sources) in opened)
                errors.AddRange(Check(package, sources, concerned));
            foreach (var (package, _) in opened)
                package.Close(withAssets: true);
        }
        if (errors.Count > 0)
            throw new AggregateException(errors);
    }

    /// <summary>All files to read, with the names that others have for them.</summary>
    private static IEnumerable<(string File, string Name)> Sources(Workshop workshop) =>
        from folder in (string[])["templates", "clips", "sounds"]
        from file in workshop.Files(folder, folder switch { "templates" => "*.xml", "sounds" => "*.bank", _ => "*" })
        select (file, workshop.NameOf(file, folder));

    /// <summary>What has changed, what mentions it, what mentions that, and so on. Where anything else has changed, a picture or a class, it may concern everything.</summary>
    private static HashSet<string> FindConcerned(IReadOnlyCollection<(string File, string Name)> sources, IReadOnlySet<string>? changed)
    {
        var others = sources.ToDictionary(static source => source.File, static source => source.Name);
        if (changed?.All(others.ContainsKey) != true)
            return [.. others.Keys];
        var texts = sources.ToDictionary(static source => source.File, static source => File.ReadAllText(source.File));
        HashSet<string> concerned = [];
        for (string[] next = [.. changed]; next.Length > 0;)
        {
            concerned.UnionWith(next);
            var names = SearchValues.Create([.. next.Select(file => others[file])], StringComparison.OrdinalIgnoreCase);
            next = [.. texts.Where(text => !concerned.Contains(text.Key) && text.Value.AsSpan().ContainsAny(names)).Select(static text => text.Key)];
        }
        return concerned;
    }

    private static List<ContentError> Check(AssetPackage package, Workshop workshop, HashSet<string> concerned)
    {
        var errors = new List<ContentError>();
        var file = "";
        void Listen(LogEntry entry)
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception)
                errors.Add(ToError(workshop, file, entry.Text));
        }

        EngineLog.WrittenOnMain += Listen;
        foreach (var source in Sources(workshop).Where(source => concerned.Contains(source.File)))
        {
            file = source.File;
            foreach (var root in Load(package, source.File, source.Name))
                foreach (var fault in root.GetAllInChildren<IChecked>(inactive: true).SelectMany(component => component.FindFaults()))
                    errors.Add(new ContentError(file, 0, fault));
        }
        EngineLog.WrittenOnMain -= Listen;
        return errors;
    }

    /// <returns>The scene objects that the file holds.</returns>
    private static IReadOnlyList<SceneObject> Load(AssetPackage package, string file, string name)
    {
        object? asset = Path.GetExtension(file) switch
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

    private static ContentError ToError(Workshop workshop, string file, string text)
    {
        if (Place.Match(text) is { Success: true } place)
            return new ContentError(Path.Combine(workshop.Source, "templates", place.Groups[1].Value), int.Parse(place.Groups[2].Value, CultureInfo.InvariantCulture), place.Groups[3].Value);
        if (Needed.Match(text) is { Success: true } needed && Sources(workshop).FirstOrDefault(IsNeeded).File is { } source)
            return new ContentError(source, int.TryParse(needed.Groups["line"].Value, CultureInfo.InvariantCulture, out int line) ? line : 0, needed.Groups["fault"].Value);
        return new ContentError(file, 0, text);

        bool IsNeeded((string File, string Name) source) =>
            source.Name.Equals(needed.Groups["name"].Value, StringComparison.OrdinalIgnoreCase)
            && Path.GetExtension(source.File).Equals("." + needed.Groups["kind"].Value, StringComparison.OrdinalIgnoreCase);
    }
}
