using System.Diagnostics;
using System.Globalization;
using ContentBuilder;
using ContentBuilder.Configs;
using ContentBuilder.Licences;
using ContentBuilder.Packs;
using ContentBuilder.Pictures;

// dotnet run --project tools/ContentBuilder -- build content OUTPUT STAMPS [REFERENCES]
// dotnet run --project tools/ContentBuilder -- preview content PICTURE.png [FOLDER-OF-ART] [SCALE]
// dotnet run --project tools/ContentBuilder -- icon DRAWING.svg ICON.ico
// dotnet run --project tools/ContentBuilder -- licences OUTPUT FOLDERS-OF-PACKAGES
// dotnet run --project tools/ContentBuilder -- publish FOLDER-OF-GAME OUTPUT [--update]
// dotnet run --project tools/ContentBuilder -- publish FOLDER-OF-GAME OUTPUT --variant NAME FOLDER
try
{
    switch (args)
    {
        case ["build", var source, var output, var stamps, ..]:
            // It runs beside the compiler of the game's classes when it doesn't get them, and the build waits longer for that.
            if (args.Length == 4)
                Process.GetCurrentProcess().PriorityClass = ProcessPriorityClass.BelowNormal;
            // Steps wait for the work that they share out; without threads in store all would soon wait for each other.
            ThreadPool.SetMinThreads(256, 256);
            var errors = Build.Run(new Workshop(source, output, stamps), args.ElementAtOrDefault(4));
            foreach (var error in errors)
                Console.Error.WriteLine(error);
            return errors.Count > 0 ? 1 : 0;
        case ["preview", var source, var picture, .. var rest]:
            var workshop = new Workshop(source, ".", ".");
            var drawings = Build.Drawings(workshop).Where(drawing => drawing.Name.StartsWith(rest.ElementAtOrDefault(0) ?? "", StringComparison.Ordinal)).ToArray();
            PreviewSheet.Write(drawings, picture, float.Parse(rest.ElementAtOrDefault(1) ?? "1", CultureInfo.InvariantCulture));
            return 0;
        case ["icon", var drawing, var icon]:
            using (var file = File.Create(icon))
                IconFile.Write(Drawing.Read("icon", drawing), file);
            return 0;
        case ["licences", var output, .. var packages]:
            File.WriteAllText(output, LicenceFile.Write(packages));
            return 0;
        case ["publish", var game, var output, "--variant", var name, var folder]:
            if (GameClasses.Find(game) is { } classes)
                VariantCheck.Run(new Workshop(folder, ".", "."), Path.Combine(game, "content"), classes);
            else
                Console.Error.WriteLine("Its records were not checked: that takes a game as \"dotnet build\" makes it.");
            Console.WriteLine(Publishing.AddVariant(name, folder, Path.Combine(game, "content"), Publishing.VersionOf(game), output));
            return 0;
        case ["publish", var game, var output, .. var rest]:
            var version = Publishing.Run(Path.Combine(game, "content"), Publishing.VersionOf(game), output, withUpdate: rest.Contains("--update"));
            Console.WriteLine(string.Join('\n', version.ClustersInfo.Values.Append(version.UpdateName)));
            return 0;
        default:
            Console.Error.WriteLine("build SOURCE OUTPUT STAMPS, publish FOLDER-OF-GAME OUTPUT [--update | --variant NAME FOLDER], preview SOURCE PICTURE.png [FOLDER] [SCALE], icon DRAWING.svg ICON.ico, or licences OUTPUT FOLDERS-OF-PACKAGES");
            return 2;
    }
}
catch (ContentError error)
{
    Console.Error.WriteLine(error);
    return 1;
}
catch (AggregateException errors) when (errors.InnerExceptions.All(static error => error is ContentError))
{
    foreach (var error in errors.InnerExceptions)
        Console.Error.WriteLine(error);
    return 1;
}
catch (Exception fault)
{
    // Quiet builds show only what has this form.
    Console.Error.WriteLine($"ContentBuilder : error CONTENT: {fault.GetType().Name}: {fault.Message}\n{fault.StackTrace}");
    return 3;
}
