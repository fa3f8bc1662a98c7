using System.Reflection;
using ContentBuilder.Configs;
using ContentBuilder.Fonts;
using ContentBuilder.Models;
using ContentBuilder.Packs;
using ContentBuilder.Pictures;
using ContentBuilder.Plans;
using ContentBuilder.Sounds;
using ContentBuilder.Texts;

namespace ContentBuilder;

/// <summary>All steps of the content build: which sources go where.</summary>
public static class Build
{
    /// <param name="references">Lists the game's assembly and what it refers to; without it templates go unchecked.</param>
    public static IReadOnlyCollection<ContentError> Run(Workshop workshop, string? references)
    {
        var errors = MakeAll(workshop, references);
        workshop.Known.Save();
        return errors;
    }

    private static IReadOnlyCollection<ContentError> MakeAll(Workshop workshop, string? references)
    {
        // On some systems these are one folder, on others two.
        var twins = workshop.Folders("", "*").GroupBy(folder => folder.ToLowerInvariant()).Where(same => same.Count() > 1)
            .Select(same => new ContentError(same.First(), 0, $"{same.Last()} differs only in letter case.")).ToArray();
        if (twins.Length > 0)
            return twins;

        Add(workshop);
        var sources = workshop.Folders("packages", "*.package").Select(folder => workshop.NameOf(folder, "packages"))
            .ToDictionary(name => name, name => workshop.Within(Path.Combine(workshop.Source, "packages", name + ".package"), "packages/" + name));
        var errors = Task.WhenAll(sources.Values.Select(static package => Task.Run(() =>
        {
            Add(package);
            return package.Run();
        }))).Result.SelectMany(static errors => errors).ToArray();
        var packages = new Dictionary<string, Workshop>();
        var places = new List<string>();
        foreach (var (name, package) in sources)
        {
            if (Places.IsPlace(name))
            {
                places.Add(Places.Pack(package, name));
                packages.Add(places[^1], package);
                continue;
            }
            workshop.Make("packages/" + name, package.Built(), written => PackFiles.WritePackage(package.Output, written.PathOf(name + ".zip")));
            packages.Add(Path.Combine(workshop.Output, name + ".zip"), package);
        }
        Places.Add(workshop, places);
        if (errors.Length > 0)
            return errors;

        if (references != null)
        {
            var game = File.ReadLines(references).Where(static file => Path.GetFileName(file) is "Engine.dll" or ['M', 'i', 'r', 'e', 'l', ..]);
            var drawings = workshop.Files("", "*.svg");
            var others = workshop.Files("localization", "*").Concat(workshop.Files("configs", "*")).Concat(drawings);
            workshop.Finish("check/assets", [.. workshop.Files("", "*").Except(others), .. game], written => AssetCheck.Run(workshop, packages, references, written.Changed), drawings);
            string[] templates = [.. workshop.Files("", "*.xml")];
            var texts = workshop.Files("localization", "*.csv");
            string[] records = [.. workshop.Files("configs", "*.json"), .. workshop.Files("objects", "*.json")];
            workshop.Finish("check/texts", texts.Count == 0 ? [] : [.. texts, .. templates], written => TextTables.CheckTemplates(texts, templates));
            workshop.Finish("check/named-texts", texts.Count == 0 ? [] : [.. texts, .. records], written => TextTables.CheckRecords(texts, records));
            workshop.Finish("check/parts", [.. templates, .. game], written => UnfilledParts.Tell(GameClasses.Load(references), templates));
            if (ConfigSources.Files(workshop).Length > 0)
                workshop.Finish("check/records", [.. ConfigPack.FilesIn(workshop.Output), .. ConfigSources.Files(workshop), .. game], written => FinishRecords(workshop, GameClasses.Load(references), written), drawings);
        }
        return workshop.Run();
    }

    private static void FinishRecords(Workshop workshop, Assembly game, Written written)
    {
        // The pack also tells of windows: where only these have changed, all other records are known to be right.
        if (written.Changed?.All(ConfigPack.FilesIn(workshop.Output).Contains) != true)
        {
            var records = ConfigSources.Read(workshop);
            ContentError[] errors = [.. new RecordCheck(records, new PictureSizes(workshop)).Run(game), .. new ScriptCheck(records).Run(game)];
            if (errors.Length > 0)
                throw new AggregateException(errors);
        }
        BinaryPack.Build(game, ConfigPack.Read(workshop.Output), written);
    }

    public static Drawing[] Drawings(Workshop workshop) =>
        [.. workshop.Files("art", "*.svg").AsParallel().AsOrdered().Select(file => Drawing.Read(workshop.NameOf(file, "art"), file))];

    public static void AddPictures(Workshop workshop)
    {
        var plan = new SheetPlan(workshop.Files("art", "sheets.json").FirstOrDefault());
        var drawings = workshop.Files("art", "*.svg").Select(file => (Name: workshop.NameOf(file, "art"), File: file));
        foreach (var sheet in drawings.GroupBy(drawing => plan.SheetOf(drawing.Name)))
        {
            // Its own ones stand there twice: one that others use can come into the sheet and leave it, though the same files are read.
            string[] own = [.. sheet.Select(static drawing => drawing.File)];
            string[] sources = [.. own, .. Drawing.WithUsed(own, workshop.Known)];
            var content = sheet.Select(static drawing => (drawing.Name, drawing.File, new Lazy<Drawing>(() => Drawing.Read(drawing.Name, drawing.File)))).ToArray();
            int highestPage = sheet.Key == SheetPlan.Main ? FontBuilder.PageHeight : PagePacker.PageSize;
            foreach (var scale in (ReadOnlySpan<int>)[1, 2])
            {
                var name = $"{sheet.Key}@{scale}x";
                workshop.Make(name, sources, written => AtlasBuilder.Build(content, file => IsPainted(file, written), scale, name, written, highestPage));
            }
        }

        bool IsPainted(string file, Written written) =>
            written.Changed is { } changed && !changed.Overlaps(Drawing.WithUsed([file], workshop.Known));
    }

    private static void Add(Workshop workshop)
    {
        AddPictures(workshop);
        foreach (var file in workshop.Files("fonts", "*.font"))
        {
            var name = "fonts/" + workshop.NameOf(file, "fonts");
            workshop.Make(name, [file], written => FontBuilder.Build(file, name, written));
        }

        var voices = workshop.Files("sounds", "voices.txt");
        foreach (var file in workshop.Files("sounds", "*.sound"))
        {
            var name = workshop.NameOf(file, "sounds");
            workshop.Make("sounds/" + name, [file, .. voices], written => SoundBuilder.Build(file, voices, name, written));
        }

        foreach (var file in workshop.Files("models", "*.model"))
        {
            var name = "models/" + workshop.NameOf(file, "models");
            workshop.Make(name, [file], written =>
            {
                using var output = written.Create(name + ".mesh");
                ModelBuilder.Build(file, output);
            });
        }

        var records = ConfigSources.Files(workshop);
        var windows = workshop.Files("templates/UI", "*.xml");
        workshop.Make("configs", records.Length == 0 ? [] : [.. records, .. windows],
            written =>
            {
                var reading = Task.Run(() => ConfigSources.Read(workshop));
                var packages = WindowPackages.Write(workshop, windows, written);
                ConfigPack.Build([.. reading.GetAwaiter().GetResult(), .. packages], written);
            },
            // Things stand by the pivots of their pictures.
            drawings: [.. workshop.Files("art", "*.svg"), .. workshop.Files("packages", "*.svg")]);
        var templates = workshop.Files("templates", "*.xml");
        workshop.Make("check/syntax", templates, written => TemplateSyntax.Check(written.Changed is { } changed ? templates.Where(changed.Contains) : templates));
        workshop.Make("localization", workshop.Files("localization", "*.csv"), written => TextTables.Build(workshop.Files("localization", "*.csv"), written));
        workshop.Copy(("templates", "*.xml"), ("clips", "*"), ("sounds", "*.bank"), ("files", "*"));
    }
}
