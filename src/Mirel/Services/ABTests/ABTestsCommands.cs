using Initialization;
using Kernova.Analytics;
using Kernova.Bundles;
using Kernova.Connection.Http;
using Kernova.Utils.Files;

namespace Kernova.ABTests;

/// <summary>Asks which tests the player belongs to. An empty answer means none.</summary>
public sealed class GetABTestsCommand : AbstractServiceCommand
{
    private const uint Patience = 10_000;

    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(5);

    public GetABTestsCommand()
    {
        (method, TimeOut) = (HTTPMethods.Get, Patience);
        ConnectionCheckBehaviour = Connection.ConnectionCheckBehaviour.Silent;
        // The address holds the key of the service, which belongs into no log.
        MuteVerboseLog = true;
    }

    /// <summary>Only those that can be fetched.</summary>
    public List<TokenABTest> RecievedAbTests { get; private set; } = [];

    public void SetURL(string url) => endpoint = url;

    protected override IRequest CreateRequest()
    {
        var created = base.CreateRequest();
        (created.MaxRedirects, created.ConnectTimeout) = (0, ConnectTimeout);
        return created;
    }

    protected override void ProcessSuccess(string text)
    {
        if (text.Length == 0)
            return;
        if (JsonCoder.Decode<List<TokenABTest?>>(text) is not { } received)
        {
            (errorCode, errorMessage) = (ErrorCodes.PARSE_ERROR, "Can't parse recived abtests" + text);
            return;
        }
        foreach (var test in received)
        {
            if (test is { IsSound: true })
                RecievedAbTests.Add(test);
            else
                LogWarning("A test without a plain name for its pack is left out:", test?.Url);
        }
    }

    /// <summary>Such a report would tell the address.</summary>
    protected override bool NeedNotifyCrashReportOnComplete() => false;

    protected override string GetLogName() => GetType().Name;
}

/// <summary>The player is no longer in a test: nothing of it stays.</summary>
public sealed class RemoveAbTestCommand(TokenABTest abTest) : AbstractProgressCommand
{
    protected override void ExecInternal()
    {
        ABTestsFacade.RemoveObject(abTest.TestId);
        if (abTest.IsSound)
            new ReplacedFolder(Path.Combine(Storage.DataFolder, ConfigsSysConsts.PACKED_ABTESTS_FOLDER, abTest.Url)).Remove();
        NotifySuccess();
    }
}

/// <summary>Fetches the content of a test. The player takes part once it is there.</summary>
public sealed class ABTestConfigLoadPackCommand(TokenABTest test) : AbstractLoadContentCommand
{
    private readonly string _folder = Path.Combine(ConfigsSysConsts.PACKED_ABTESTS_FOLDER, test.Url);

    private bool _isForNextStart;

    /// <summary>The player has joined the test, or has newer content for it.</summary>
    public bool HasChanged { get; private set; }

    protected override bool IsContentInUse => _isForNextStart && Directory.Exists(ExtractionPath);

    /// <summary>The game no longer waits. New content may still arrive, but nobody swaps what the game reads from.</summary>
    public void LeaveForNextStart() => _isForNextStart = !Complete;

    public override void NotifyComplete()
    {
        if (!Complete && !_isForNextStart)
        {
            if (Success)
                HasChanged |= ABTestsFacade.AddObject(test.TestId, test);
            else if (!Directory.Exists(ExtractionPath))
                ABTestsFacade.RemoveObject(test.TestId);
        }
        base.NotifyComplete();
    }

    protected override string GetChecksumName() => test.Url;

    protected override string GetExtractFolder() => _folder;

    protected override string GetArchivePackName() => $"{ConfigsSysConsts.PACKED_ABTESTS_FOLDER}/{test.Url}";

    protected override string GetPackUrl() => model.ABTestURL + GetArchivePackName() + FileSysConsts.ARCH_EXTENSION;

    protected override void RemoveOldUpdate() => HasChanged = true;
}

/// <summary>
/// Settles which variant of the game the player has, and opens the configs. What has not arrived in time is left for the next start.
/// </summary>
public sealed class InitABTestsCommand : AbstractProgressCommand
{
    private const uint PatienceWithPacks = 6000;

    private ABTestConfigLoadPackCommand[] _packs = [];

    /// <summary>The player has other content than before.</summary>
    public bool IsTestsChanged { get; private set; }

    /// <summary>However it ends, the configs can be read.</summary>
    public override void NotifyComplete()
    {
        ConfigManager.SetReady();
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        int run = RunNumber;
        OnProgress(new ProgressEvent(1));
        ABTestsFacade.GetABTestsFromServer(tests =>
        {
            if (!Executing || run != RunNumber)
                return;
            OnProgress(new ProgressEvent(2));
            if (tests is null)
                NotifySuccess();
            else
                Take(tests);
        });
    }

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.INIT_AB_TEST), time);

    private void Take(List<TokenABTest> tests)
    {
        var expired = ABTestsFacade.GetExpiredAbTests(tests);
        if (expired.Count > 0)
        {
            IsTestsChanged = true;
            LogWarning("AbTests, remove from:", string.Join(", ", expired.Select(static test => test.Name)));
            foreach (var test in expired)
                new RemoveAbTestCommand(test).Execute();
        }
        if (tests.Count > 0)
            LogWarning("AbTests, add to:", string.Join(", ", tests.Select(static test => test.Name)));
        if (AssetsDebugger.UseLocalAssets)
        {
            foreach (var test in tests)
                IsTestsChanged |= ABTestsFacade.AddObject(test.TestId, test);
            Finish();
            return;
        }
        _packs = [.. tests.Select(static test => new ABTestConfigLoadPackCommand(test))];
        var packs = new PatientDecoratorCommand(new BoxCommand([.. _packs]), PatienceWithPacks);
        packs.AddProgressHandler(OnProgress);
        RunThen(packs, _ => Finish());
    }

    private void Finish()
    {
        foreach (var pack in _packs)
            pack.LeaveForNextStart();
        IsTestsChanged |= Array.Exists(_packs, static pack => pack.HasChanged);
        BugTrack.AddGameMeta("AbTests", ABTestsFacade.GetAllTestsNames());
        if (IsTestsChanged)
        {
            BugTrack.AddGameMeta("AbTests Changed", "True");
            ConfigManager.DropCache();
            ABTestsFacade.ForceSave();
        }
        NotifySuccess();
    }
}
