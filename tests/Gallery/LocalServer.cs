/*
 * Starts a local content server as a separate process and builds the service container whose
 * connection settings point at it. Start and StartServices have to be given the same port, since
 * both the server and the checked address depend on it. Run drives a command to its end by
 * stepping the current game, so a Game must exist before GoOnline or Run is called.
 */
using System.Diagnostics;
using Engine;
using Kernova.Commands;
using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Services;
using Kernova.Signals;
using Kernova.Utils.Compress;
using Microsoft.Extensions.DependencyInjection;

namespace Gallery;

/// <summary>A content server of the page's own, and the game's services that speak to it.</summary>
internal static class LocalServer
{
    public static string Address(int port) => $"http://127.0.0.1:{port}/m3/content/";

    /// <param name="delay">Milliseconds that each file takes.</param>
    public static Process Start(string folder, int port, int delay = 0)
    {
        // What follows the bare "--" goes to the server program and not to dotnet itself.
        string[] arguments =
            ["run", "--project", SourceTree.Path("tools/LocalServices"), "--", "--folder", folder, "--port", $"{port}", "--delay", $"{delay}"];
        var server = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // ReadLine blocks until the server prints its first line or closes its output, so the
        // caller does not go on before that.
        Console.WriteLine(server.StandardOutput.ReadLine());
        return server;
    }

    public static void Stop(Process server)
    {
        // Kill takes the whole tree because "dotnet run" starts the program as a child, which
        // would otherwise live on.
        if (!server.HasExited)
            server.Kill(entireProcessTree: true);
    }

    public static ServiceProvider StartServices(int port)
    {
        var services = new ServiceCollection();
        services.AddSingleton(new ConnectionSettings { CheckFileRepoURL = Address(port), CheckInternetBehaviour = ConnectionCheckBehaviour.ErrorLogs });
        HttpClientInstaller.InstallBindings(services);
        LzmaCompressIntaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        return provider;
    }

    public static InternetErrorCode GoOnline() => Run(new CheckInternetCommand()).Result;

    public static T Run<T>(T command) where T : AbstractCommand
    {
        command.Execute();
        // The loop has no time limit: it ends when the command reports itself complete, whether it
        // succeeded or not.
        while (!command.Complete)
        {
            Game.Current.Step();
            Thread.Sleep(1);
        }
        return command;
    }
}
