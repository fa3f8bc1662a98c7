using ContentBuilder.Configs;
using ContentBuilder.Fonts;
using ContentBuilder.Pictures;
using ContentBuilder.Templates;
using ContentBuilder.Texts;

namespace ContentBuilder;

/// <summary>All steps of the content build: which sources go where.</summary>
public static class Build
{
    /// <param name="references">Lists the game's assembly and what it refers to; without it templates go unchecked.</param>
    public static IReadOnlyCollection<ContentError> Run(Workshop workshop, string? references)
    {
        var drawings = workshop.Files("art", "*.svg");
        foreach (var scale in (ReadOnlySpan<int>)[1, 2])
            workshop.Make($"atlas@{scale}x", drawings, written => AtlasBuilder.Build(Drawings(workshop), scale, $"atlas@{scale}x", written));

        foreach (var file in workshop.Files("fonts", "*.font"))
        {
            var name = "fonts/" + workshop.NameOf(file, "fonts");
            workshop.Make(name, [file], written => FontBuilder.Build(file, name, written));
        }

        workshop.Make("configs", workshop.Files("configs", "*.json"), written => ConfigPack.Build(workshop.Files("configs", "*.json"), workshop.Source, written));
        workshop.Make("localization", workshop.Files("localization", "*.csv"), written => TextTables.Build(workshop.Files("localization", "*.csv"), written));
        workshop.Copy("templates", "*.xml");
        workshop.Copy("clips", "*");
        workshop.Copy("sounds", "*.bank");
        workshop.Copy("files", "*");

        var templates = workshop.Files("templates", "*.xml");
        if (references != null && templates.Count > 0)
        {
            string[] sources = [.. templates, .. drawings, .. workshop.Files("clips", "*"), File.ReadLines(references).First()];
            workshop.Check("check-templates", sources, () => TemplateCheck.Run(workshop, templates, references));
        }
        return workshop.Run();
    }

    public static Drawing[] Drawings(Workshop workshop) =>
        [.. workshop.Files("art", "*.svg").AsParallel().AsOrdered().Select(file => Drawing.Read(workshop.NameOf(file, "art"), file))];
}
