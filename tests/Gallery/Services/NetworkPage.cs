/*
 * Runs the game's network commands against a server process on this machine and prints what comes
 * of them. Show fills a temporary folder with content, serves it, and runs a picture download, a
 * file download, an extraction and two downloads of one large file in turn. The first large
 * download kills the server from its own progress handler; the second starts after the server is
 * up again. Both temporary folders go at the end, even after an exception.
 */
using Kernova.Commands;
using Kernova.Utils;
using Kernova.Utils.Files;

namespace Gallery;

/// <summary>Goes online beside the local server, loads and extracts, loses the server in the middle of a download and goes on when it is back.</summary>
internal static class NetworkPage
{
    private const int Port = 8093;
    private const int LargeSize = 200 << 20;

    private static readonly string Server = LocalServer.Address(Port);

    public static void Show(string[] args)
    {
        using var game = new Game();
        string content = Directory.CreateTempSubdirectory("mirel-server-").FullName;
        string target = Directory.CreateTempSubdirectory("mirel-downloads-").FullName;
        using var services = LocalServer.StartServices(LocalServer.Address(Port));
        FillContent(content);

        var server = LocalServer.Start(content, Port);
        try
        {
            Console.WriteLine($"Online: {LocalServer.GoOnline()}, the server's time is {SynchronousDateTime.UtcNow:u}");

            var picture = LocalServer.Run(DownloadTextureCommand.Get(Server + "picture.png"));
            Console.WriteLine($"Picture: {picture.LoadedTexture?.Width} × {picture.LoadedTexture?.Height}, {picture.ErrorCode}");

            string archive = Path.Combine(target, "pack.7z");
            Console.WriteLine($"Archive: {LocalServer.Run(new DownloadFileCommand(Server + "pack.7z", archive)).ErrorCode}");
            var extraction = LocalServer.Run(new Extract7ZipArchiveThreadedCommand(archive, target));
            Console.WriteLine($"Extracted on another thread: {extraction.ErrorMessage} {List(target)}");

            string large = Path.Combine(target, "large");
            var cut = new DownloadFileCommand(Server + "large", large, useStreaming: true);
            // The lambda captures the variable, not the process, and the variable gets a new
            // server further down. This download must therefore be over before that, or late
            // progress would kill the new one.
            cut.AddProgressHandler(progress =>
            {
                // Progress can be reported again after the kill; only the first report may act.
                if (server.HasExited)
                    return;
                Console.WriteLine($"Large file: {progress.Progress} %, and now the server stops");
                server.Kill(entireProcessTree: true);
                server.WaitForExit();
            });
            LocalServer.Run(cut);
            Console.WriteLine($"Large file: {cut.ErrorCode}. Files: {List(target)}");
            Console.WriteLine($"Online: {LocalServer.GoOnline()}");

            server = LocalServer.Start(content, Port);
            Console.WriteLine($"The server is back. Online: {LocalServer.GoOnline()}");
            // Same address and same target path as before, so this download meets whatever the
            // broken one has left there.
            var whole = new DownloadFileCommand(Server + "large", large, useStreaming: true);
            float last = 0;
            whole.AddProgressHandler(progress =>
            {
                // Prints in steps of at least 20 points: after 27 % the next line comes at 47 % or
                // later.
                if (progress.Progress < last + 20)
                    return;
                last = progress.Progress;
                Console.WriteLine($"Large file: {last} %");
            });
            LocalServer.Run(whole);
            Console.WriteLine($"Large file: {whole.ErrorCode}. Files: {List(target)}");
        }
        finally
        {
            LocalServer.Stop(server);
            Directory.Delete(content, recursive: true);
            Directory.Delete(target, recursive: true);
        }
    }

    private static void FillContent(string folder)
    {
        // Setting the length gives a file of 209,715,200 bytes without writing any data from here.
        using (var large = File.Create(Path.Combine(folder, "large")))
            large.SetLength(LargeSize);
        File.WriteAllText(Path.Combine(folder, "story.txt"), "Once upon a time there was a gem.");
        // The story must be on disk by now, as it is packed by its name relative to the folder.
        FileFacade.Make7zArchiveExternal(["story.txt"], Path.Combine(folder, "pack.7z"), folder);
        File.WriteAllBytes(Path.Combine(folder, "picture.png"), Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAAD0lEQVR4nGP4z8DA8J8BAAf/Af8Bf4mnAAAAAElFTkSuQmCC"));
    }

    /// <summary>
    /// Sorted, so that the output doesn't depend on the file system's order. Subfolders are not
    /// looked into.
    /// </summary>
    private static string List(string folder) =>
        string.Join(", ", Directory.GetFiles(folder).Order().Select(f => $"{Path.GetFileName(f)} ({new FileInfo(f).Length} bytes)"));
}
