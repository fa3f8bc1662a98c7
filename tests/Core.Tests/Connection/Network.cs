/*
 * Sets up the connection, file and compression services around a local RawServer and a stepped
 * Game, for the tests in this namespace. The constructor wires everything and scripts a good
 * answer to the internet check; GoOnline then makes that check. Run and StepUntil drive the game
 * until a command or condition is done. The facades and the log event are static, so Dispose must
 * undo them before another test builds its own Network.
 */
using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Utils.Compress;
using Kernova.Utils.Files;

namespace Core.Tests.Connection;

/// <summary>The game's network services beside a server of the test's own.</summary>
public sealed class Network : IDisposable
{
    private readonly Game _game = new();

    public Network()
    {
        // As at the start of the game: nobody knows the time yet.
        typeof(SynchronousDateTime).GetProperty(nameof(SynchronousDateTime.IsSynchronized))!.SetValue(null, false);
        Bus.Subscribe<DiskFullExceptionSignal>(FullDisk.Add);
        EngineLog.Written += Note;
        Server.On("connection", "cdn_avaliable", headers: "Date: Sun, 07 Mar 2027 14:05:09 GMT\r\n");
        Settings = new ConnectionSettings { CheckFileRepoURL = Server.Address, CheckInternetBehaviour = ConnectionCheckBehaviour.ErrorLogs };
        Verifier = new InternetVerifier(Factory, Settings, Bus);
        // The new objects are not kept: the facades are reached through their static Instance,
        // which Dispose clears.
        _ = new ConnectionFacade(Settings, Verifier, Factory, Bus);
        _ = new FileFacade(Bus, new NativeFiles());
        _ = new CompressFacade(new ZipImplementation(), new LzmaImplementation());
    }

    public RawServer Server { get; } = new();

    public SignalBus Bus { get; } = new();

    public HttpClientRequestFactory Factory { get; } = new();

    public ConnectionSettings Settings { get; }

    public InternetVerifier Verifier { get; }

    public List<DiskFullExceptionSignal> FullDisk { get; } = [];

    public List<string> Reported { get; } = [];

    public string Folder { get; } = Directory.CreateTempSubdirectory().FullName;

    public Network GoOnline()
    {
        InternetErrorCode? result = null;
        Verifier.CheckAsync(code => result = code);
        StepUntil(() => result is not null);
        Assert.Equal(InternetErrorCode.NoError, result);
        return this;
    }

    public T Run<T>(T command) where T : ICommand
    {
        bool complete = false;
        // The handler is added before Execute because a command may complete within that call.
        command.AddCompleteHandler(_ => complete = true);
        command.Execute();
        StepUntil(() => complete);
        return command;
    }

    public void StepUntil(Func<bool> condition) => Patience.Until(condition, () => _game.Step());

    public string At(string name) => Path.Combine(Folder, name);

    /// <summary>
    /// Paths are relative and sorted, so that tests can compare them with a literal list.
    /// </summary>
    public string[] Files => [.. Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(Folder, f)).Order()];

    public void Dispose()
    {
        // The next test must not get the answer to a check that still runs.
        bool checkEnded = false;
        // A call made during a running check joins it, so this callback marks its end. It needs
        // the server and the stepped game, so it comes before either is disposed.
        Verifier.CheckAsync(_ => checkEnded = true);
        StepUntil(() => checkEnded);
        // The event is static; without this, later tests would keep writing into this list.
        EngineLog.Written -= Note;
        Server.Dispose();
        ConnectionFacade.Instance = null!;
        FileFacade.Instance = null!;
        CompressFacade.Instance = null!;
        Directory.Delete(Folder, recursive: true);
        _game.Dispose();
    }

    private void Note(LogEntry entry) => Reported.Add(entry.Text);
}
