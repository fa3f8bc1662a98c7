/*
 * Starts a separate dotnet process that serves a folder on the loopback address, and builds game
 * services that take their content from a given address. A caller finds a port, starts the server
 * on it, passes the address with the same port to StartServices, goes online, and stops the server
 * at the end. Commands are completed by stepping the current game, so a Game must exist before one
 * is run.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Kernova.Commands;
using Kernova.Connection;
using Kernova.Services;
using Kernova.Signals;
using Kernova.Utils.Compress;
using Microsoft.Extensions.DependencyInjection;

namespace Common;

/// <summary>A content server of the page's own, and the game's services that speak to it.</summary>
public static class LocalServer
{
    public static string Address(int port) => $"http://127.0.0.1:{port}/m3/content/";

    public static int FindPort()
    {
        // Port 0 lets the system choose a free port; disposing the listener gives it back for the
        // server to take.
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        return ((IPEndPoint)free.LocalEndpoint).Port;
    }

    /// <param name="delay">Milliseconds that each file takes.</param>
    public static Process Start(string folder, int port, int delay = 0, params string[] more)
    {
        string program = SourceTree.Path("tools/LocalServices/bin/Debug/net10.0/LocalServices.dll");
        // A built program is started directly; otherwise dotnet run builds the project first, and
        // what follows the two dashes goes to the program.
        string[] call = File.Exists(program) ? [program] : ["run", "--project", SourceTree.Path("tools/LocalServices"), "--"];
        string[] arguments = [.. call, "--folder", folder, "--port", $"{port}", "--delay", $"{delay}", .. more];
        var server = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // Blocks until the server has written its first line or closed its output, so the caller
        // does not go on before that.
        Console.WriteLine(server.StandardOutput.ReadLine());
        return server;
    }

    public static void Stop(Process server)
    {
        if (server.HasExited)
            return;
        // Under dotnet run the server is a child process, which would live on if only the parent
        // were killed.
        server.Kill(entireProcessTree: true);
        server.WaitForExit();
    }

    /// <param name="address">Empty for none.</param>
    /// <param name="more">Binds what only this page needs.</param>
    public static ServiceProvider StartServices(string address, Action<IServiceCollection>? more = null)
    {
        var services = new ServiceCollection();
        services.AddSingleton(new ConnectionSettings { CheckFileRepoURL = address, CheckInternetBehaviour = ConnectionCheckBehaviour.ErrorLogs });
        more?.Invoke(services);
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
        // Steps the game on the calling thread until the command reports that it is complete;
        // there is no time limit.
        while (!command.Complete)
        {
            Game.Current.Step();
            Thread.Sleep(1);
        }
        return command;
    }
}
