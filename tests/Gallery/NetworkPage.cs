/*
 * Plays through a network session from start to end and prints what came of each step. Show makes
 * two temporary folders, one that the server offers and one for downloads, fills the first and
 * starts the server on it. It then runs commands one after another through Run, which steps the
 * game until each is complete. The server is killed during one download and started again for the
 * next, and the finally block stops it and deletes both folders.
 */
using System.Diagnostics;
using Engine;
using Kernova.Commands;
using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Services;
using Kernova.Signals;
using Kernova.Utils;
using Kernova.Utils.Compress;
using Kernova.Utils.Files;
using Microsoft.Extensions.DependencyInjection;

namespace Gallery;

/// <summary>Goes online beside the local server, loads and extracts, loses the server in the middle of a download and goes on when it is back.</summary>
internal static class NetworkPage
{
    private const int Port = 8093;
    /// <summary>
    /// 200 × 1,048,576 = 209,715,200 bytes, large enough for progress to be reported on the way.
    /// </summary>
    private const int LargeSize = 200 << 20;

    /// <summary>
    /// The slash at the end matters, since file names are appended directly.
    /// </summary>
    private static readonly string Server = $"http://127.0.0.1:{Port}/m3/content/";

    public static void Show(string[] args)
    {
        // Run steps Game.Current, so the game has to exist before the first command.
        using var game = new Game();
        string content = Directory.CreateTempSubdirectory("mirel-server-").FullName;
        string target = Directory.CreateTempSubdirectory("mirel-downloads-").FullName;
        using var services = StartServices();
        FillContent(content);

        // The variable is shared: the progress handler below kills the process it holds, and the
        // finally block stops whichever process it holds last.
        var server = StartServer(content);
        try
        {
            Console.WriteLine($"Online: {GoOnline()}, the server's time is {SynchronousDateTime.UtcNow:u}");

            var picture = Run(DownloadTextureCommand.Get(Server + "picture.png"));
            Console.WriteLine($"Picture: {picture.LoadedTexture?.Width} × {picture.LoadedTexture?.Height}, {picture.ErrorCode}");

            string archive = Path.Combine(target, "pack.7z");
            Console.WriteLine($"Archive: {Run(new DownloadFileCommand(Server + "pack.7z", archive)).ErrorCode}");
            var extraction = Run(new Extract7ZipArchiveThreadedCommand(archive, target));
            Console.WriteLine($"Extracted on another thread: {extraction.ErrorMessage} {List(target)}");

            string large = Path.Combine(target, "large");
            var cut = new DownloadFileCommand(Server + "large", large, useStreaming: true);
            cut.AddProgressHandler(progress =>
            {
                // The first report of progress kills the server. Reports that come after it find
                // the process gone and return, so the message is printed once.
                if (server.HasExited)
                    return;
                Console.WriteLine($"Large file: {progress.Progress} %, and now the server stops");
                server.Kill(entireProcessTree: true);
                // Kill does not wait for the process to end. Waiting here makes sure that
                // HasExited is true for later reports and that the port's owner is gone before the
                // restart.
                server.WaitForExit();
            });
            Run(cut);
            // Run returns after a failure too, so the outcome is read from ErrorCode and from what
            // lies in the folder.
            Console.WriteLine($"Large file: {cut.ErrorCode}. Files: {List(target)}");
            Console.WriteLine($"Online: {GoOnline()}");

            server = StartServer(content);
            Console.WriteLine($"The server is back. Online: {GoOnline()}");
            // Uses the same target path as the download that was cut off.
            var whole = new DownloadFileCommand(Server + "large", large, useStreaming: true);
            float last = 0;
            whole.AddProgressHandler(progress =>
            {
                // Prints only after a gain of at least 20 since the last line: with reports of 7,
                // 23, 40 and 45, it prints 23 and 45.
                if (progress.Progress < last + 20)
                    return;
                last = progress.Progress;
                Console.WriteLine($"Large file: {last} %");
            });
            Run(whole);
            Console.WriteLine($"Large file: {whole.ErrorCode}. Files: {List(target)}");
        }
        finally
        {
            // The process may be gone already, if something failed between the kill in the handler
            // and the restart.
            if (!server.HasExited)
                server.Kill(entireProcessTree: true);
            Directory.Delete(content, recursive: true);
            Directory.Delete(target, recursive: true);
        }
    }

    private static ServiceProvider StartServices()
    {
        var services = new ServiceCollection();
        services.AddSingleton(new ConnectionSettings { CheckFileRepoURL = Server, CheckInternetBehaviour = ConnectionCheckBehaviour.ErrorLogs });
        HttpClientInstaller.InstallBindings(services);
        LzmaCompressIntaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        return provider;
    }

    private static void FillContent(string folder)
    {
        // SetLength gives the file its size without writing any content. The using block closes it
        // before the server has to read it.
        using (var large = File.Create(Path.Combine(folder, "large")))
            large.SetLength(LargeSize);
        File.WriteAllText(Path.Combine(folder, "story.txt"), "Once upon a time there was a gem.");
        // The story has to be written first, because the archive is made from it.
        FileFacade.Make7zArchiveExternal(["story.txt"], Path.Combine(folder, "pack.7z"), folder);
        File.WriteAllBytes(Path.Combine(folder, "picture.png"), Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAAD0lEQVR4nGP4z8DA8J8BAAf/Af8Bf4mnAAAAAElFTkSuQmCC"));
    }

    private static Process StartServer(string folder)
    {
        string root = AppContext.BaseDirectory;
        // Climbs from the program's folder to the one that holds Mirel.slnx. GetDirectoryName
        // returns null above the root, which ends the search with an exception. As BaseDirectory
        // ends in a separator, the first step merely drops that: "/a/b/" becomes "/a/b", then
        // "/a".
        while (!File.Exists(Path.Combine(root, "Mirel.slnx")))
            root = Path.GetDirectoryName(root) ?? throw new DirectoryNotFoundException("The sources of the local server are not there");
        string[] arguments = ["run", "--project", Path.Combine(root, "tools/LocalServices"), "--", "--folder", folder, "--port", $"{Port}"];
        var server = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // Blocks until the server has printed a line, so that no command is run before it has
        // spoken.
        Console.WriteLine(server.StandardOutput.ReadLine());
        return server;
    }

    private static InternetErrorCode GoOnline() => Run(new CheckInternetCommand()).Result;

    private static T Run<T>(T command) where T : AbstractCommand
    {
        command.Execute();
        while (!command.Complete)
        {
            Game.Current.Step();
            Thread.Sleep(1);
        }
        return command;
    }

    /// <summary>
    /// Looks at the files directly in the folder, sorted by path. The extracted story, for
    /// instance, shows as "story.txt (33 bytes)".
    /// </summary>
    private static string List(string folder) =>
        string.Join(", ", Directory.GetFiles(folder).Order().Select(f => $"{Path.GetFileName(f)} ({new FileInfo(f).Length} bytes)"));
}
