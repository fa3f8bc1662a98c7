using Kernova.Utils.Files;

namespace Mirel.Audio;

/// <summary>
/// Finds a music theme or a sound by its name: on the disk, among the game's own files, or on the content server. It
/// succeeds without a clip when there is none. Two requests for one name share a command.
/// </summary>
public sealed class LoadAudioClipCommand : AbstractProgressCommand
{
    private static readonly CommandsDictionary<LoadAudioClipCommand> ActiveCommands = new();

    private readonly string _audioName;
    private readonly string _resourcePath;
    private readonly string _cachePath;
    private readonly string _cachedAudioPath;
    private readonly string _url;

    public LoadAudioClipCommand(string audioName, bool isMusic)
    {
        string kind = isMusic ? "music" : "sound";
        _audioName = audioName;
        _resourcePath = $"Audio/{kind}/{audioName}";
        _cachePath = Path.Combine(Storage.DataFolder, kind);
        _cachedAudioPath = Path.Combine(_cachePath, audioName + ".mp3");
        _url = $"{AUDIO_URL}{kind}/{audioName}.mp3";
        ActiveCommands.Add(audioName, this);
    }

    /// <summary>Where the content server keeps music and sounds, with a slash at its end. Empty: there are only the built-in ones.</summary>
    public static string AUDIO_URL { get; set; } = "";

    public Sound? Clip { get; private set; }

    public static LoadAudioClipCommand GetMusic(string musicName) => ActiveCommands.Get(musicName) ?? new(musicName, isMusic: true);

    public static LoadAudioClipCommand GetSound(string soundName) => ActiveCommands.Get(soundName) ?? new(soundName, isMusic: false);

    public override void NotifyComplete()
    {
        ActiveCommands.Release(_audioName, this);
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        if (FileFacade.IsFileExists(_cachedAudioPath))
            ReadCachedFile();
        else
            ResourcesFacade.TryLoadFromResourcesAsync<Sound>(_resourcePath, TakeOrDownload);
    }

    private void TakeOrDownload(Sound? clip)
    {
        if (clip is not null || AUDIO_URL.Length == 0)
        {
            Finish(clip);
            return;
        }
        if (Path.GetFileName(_audioName) != _audioName || !FileFacade.CreateDirectorySafe(_cachePath))
        {
            NotifyComplete();
            return;
        }
        var download = new DownloadFileCommand(_url, _cachedAudioPath, useStreaming: true);
        download.AddProgressHandler(OnProgress);
        download.AddCompleteHandler(_ =>
        {
            if (download.Success)
                ReadCachedFile();
            else
                Finish(null);
        });
        download.Execute();
    }

    private void ReadCachedFile()
    {
        var read = new ReadClipFileAsyncCommand(_cachedAudioPath);
        read.AddCompleteHandler(_ => Finish(read.Clip));
        read.Execute();
    }

    private void Finish(Sound? clip)
    {
        clip?.Name = _audioName;
        Clip = clip;
        NotifySuccess();
    }
}

/// <summary>Reads a sound file from the disk without holding up the frame. One that is damaged is deleted.</summary>
public sealed class ReadClipFileAsyncCommand(string path) : AbstractCommand
{
    public Sound? Clip { get; private set; }

    protected override void ExecInternal()
    {
        if (!FileFacade.IsFileExists(path))
        {
            LogError($"Can't read '{path}', don't exist");
            NotifyComplete();
            return;
        }
        Task.Run(() => Sound.FromMp3(() => File.OpenRead(path), Path.GetFileNameWithoutExtension(path)))
            .ContinueWith(read => Loom.QueueOnMainThread(() => Finish(read)), TaskScheduler.Default);
    }

    private void Finish(Task<Sound> read)
    {
        if (read.IsCompletedSuccessfully)
        {
            Clip = read.Result;
            NotifySuccess();
            return;
        }
        BugTrack.NotifyError(BugData.Get(this).Add($"Load sound file error path = {path}, error = {read.Exception?.GetBaseException().Message}"));
        FileFacade.DeleteSafe(path);
        Terminate();
    }
}
