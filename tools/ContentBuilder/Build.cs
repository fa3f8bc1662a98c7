using ContentBuilder.Fonts;
using ContentBuilder.Pictures;

namespace ContentBuilder;

/// <summary>All steps of the content build: which sources go where.</summary>
public static class Build
{
    public static IReadOnlyCollection<ContentError> Run(Workshop workshop)
    {
        Pictures(workshop);
        Fonts(workshop);
        Copies(workshop, "clips");
        return workshop.Run();
    }

    public static Drawing[] Drawings(Workshop workshop) =>
        [.. workshop.Files("art", "*.svg").AsParallel().AsOrdered().Select(file => Drawing.Read(workshop.NameOf(file, "art"), file))];

    private static void Pictures(Workshop workshop)
    {
        foreach (var scale in (ReadOnlySpan<int>)[1, 2])
            workshop.Step($"atlas@{scale}x", workshop.Files("art", "*.svg"), written => AtlasBuilder.Build(Drawings(workshop), scale, $"atlas@{scale}x", written));
    }

    private static void Fonts(Workshop workshop)
    {
        foreach (var file in workshop.Files("fonts", "*.font"))
        {
            var name = "fonts/" + workshop.NameOf(file, "fonts");
            workshop.Step(name, [file], written => FontBuilder.Build(file, name, written));
        }
    }

    /// <summary>What the game reads as people write it.</summary>
    private static void Copies(Workshop workshop, string folder)
    {
        foreach (var file in workshop.Files(folder, "*"))
        {
            var name = Path.GetRelativePath(Path.Combine(workshop.Source, folder), file);
            workshop.Step($"{folder}/{name}", [file], written => File.Copy(file, written.PathOf(name), overwrite: true));
        }
    }
}
