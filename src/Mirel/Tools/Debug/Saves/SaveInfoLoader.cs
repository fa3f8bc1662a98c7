using System.Globalization;
using System.Text;
using Kernova.ABTests;
using Kernova.Saves;
using Kernova.Utils.Compress;

namespace Mirel.Debuggers;

/// <summary>What a save file is about.</summary>
public sealed record DebugSaveInfo
{
    public string AppVersion { get; init; } = "";

    public string UserName { get; init; } = "";

    public string LastEnterDate { get; init; } = "";

    public string ActiveQuestline { get; init; } = "";

    public string AbTest { get; init; } = "";

    /// <summary>Why the file can't be read; empty when it can.</summary>
    public string LoadingError { get; init; } = "";
}

/// <summary>Reads summaries of save files on another thread, and again when a file has changed.</summary>
public sealed class SaveInfoAsyncLoader : IDisposable
{
    private const string QuestLines = "quest_lines/";

    private static readonly CultureInfo RuCulture = CultureInfo.GetCultureInfo("ru-RU");

    private readonly Lock _syncLock = new();

    /// <summary>By path; null while one is being read.</summary>
    private readonly Dictionary<string, DebugSaveInfo?> _saveInfos = [];

    private readonly StreamPacker _packer = new(new SaveSettings());
    private readonly ZipImplementation _compressor = new();
    private readonly FileSystemWatcher _watcher;
    private readonly List<Action> _onInfoLoaded = [];

    public SaveInfoAsyncLoader(string folder)
    {
        _watcher = new FileSystemWatcher(folder, "*.db")
        {
            // Reading a file must not count as a change of it.
            NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName,
            IncludeSubdirectories = true,
            EnableRaisingEvents = true,
        };
        _watcher.Created += (_, change) => Forget(change.FullPath);
        _watcher.Changed += (_, change) => Forget(change.FullPath);
        _watcher.Deleted += (_, change) => Forget(change.FullPath);
        // The game's own save arrives by a new name.
        _watcher.Renamed += (_, change) =>
        {
            Forget(change.OldFullPath);
            Forget(change.FullPath);
        };
    }

    /// <summary>Null until it has been read; asking starts that.</summary>
    public DebugSaveInfo? GetInfo(string path)
    {
        lock (_syncLock)
        {
            if (!_saveInfos.TryAdd(path, null))
                return _saveInfos[path];
        }
        ThreadPool.QueueUserWorkItem(_ => Load(path));
        return null;
    }

    /// <summary>Called on the main thread, each time that another summary is ready.</summary>
    public void TrySubscribeObInfoUpdate(Action callback)
    {
        lock (_syncLock)
            _onInfoLoaded.AddIfNewAndNotNull(callback);
    }

    public void Dispose() => _watcher.Dispose();

    private void Forget(string path)
    {
        lock (_syncLock)
            _saveInfos.Remove(path);
    }

    private void Load(string path)
    {
        DebugSaveInfo info;
        try
        {
            // The game may replace the file meanwhile.
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            info = Describe(_packer.Unpack(file));
        }
        catch (Exception problem)
        {
            info = new DebugSaveInfo { LoadingError = problem.Message };
        }
        lock (_syncLock)
        {
            // Whoever has changed it since wants it read again.
            if (_saveInfos.ContainsKey(path))
                _saveInfos[path] = info;
            _onInfoLoaded.ForEach(DevThreads.InvokeEditorOnMain);
        }
    }

    private DebugSaveInfo Describe(Dictionary<string, byte[]> entries)
    {
        var user = Read<UserData>("userData")?.Info;
        var quests = Read<QuestData>("quests");
        var develop = Read<MiscData>("miscInfo")?.Info.Develop;
        string name = user?.UserName ?? "";
        if (user?.Email is { Length: > 0 } email)
            name += $" ({email})";
        if (user?.TestUser == true)
            name += " <b>*test</b>";
        return new DebugSaveInfo
        {
            AppVersion = user?.AppVersion ?? "",
            UserName = name,
            LastEnterDate = user?.Timestamp is { } time ? DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime.ToString("U", RuCulture) : "",
            ActiveQuestline = quests?.QuestLines.FirstOrDefault(static line => !line.Value.Completed).Key?.Replace(QuestLines, "") ?? "",
            AbTest = develop is { ABBehaviour: ABTestsBehaviour.ForceSelected }
                ? $"{develop.ABSelected} (forced)"
                : string.Join(", ", Read<Dictionary<int, TokenABTest>>("abTests")?.Values.Select(static test => test.Name) ?? []),
        };

        T? Read<T>(string entry) where T : class
        {
            if (!entries.TryGetValue(entry + ".sav", out byte[]? packed))
                return null;
            try
            {
                return _compressor.DecompressBuffer(packed) is { } bytes ? JsonCoder.Read<T>(Encoding.UTF8.GetString(bytes)) : null;
            }
            catch (JsonException problem)
            {
                // The others still tell whose save it is.
                Log.ErrorThreadSafe($"Can't read entry {entry}:", problem.Message);
                return null;
            }
        }
    }
}
