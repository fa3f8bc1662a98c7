using Kernova.Saves;

namespace Mirel.Persistence;

/// <summary>Where a save goes.</summary>
[Flags]
public enum SaveFlags
{
    Disk = 2,
    Cloud = 4,
    S3 = 8,
}

/// <summary>A place outside the device that keeps a copy of the save.</summary>
public interface ISaveCopy
{
    SaveFlags Target { get; }

    /// <summary>False until the copy that is there has been looked at.</summary>
    bool IsOpen { get; }

    /// <summary>The last copy that the timer sent is old enough for the next one.</summary>
    bool IsDue { get; }

    /// <param name="save">Null when it could not be packed.</param>
    ICommand Send(byte[]? save);
}

/// <summary>Decides when the save is written: by a timer, soon after something was booked, and at once where it must not be lost.</summary>
public static class SaveLoop
{
    /// <summary>In milliseconds.</summary>
    public const int SAVE_LOOP_RATE = 10_000;

    /// <summary>From something that was booked to the save that has it, together with all that follows meanwhile.</summary>
    private static readonly TimeSpan SoonEnough = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan Rate = TimeSpan.FromMilliseconds(SAVE_LOOP_RATE);

    private static ILiveGame _game = new NoLiveGame();
    private static IReadOnlyList<ISaveCopy> _copies = [];
    private static ITimer? _saveTimer;
    private static bool _wasStarted;
    private static bool _isSaveNear;

    /// <param name="copies">Sent in this order.</param>
    public static void Connect(ILiveGame game, IEnumerable<ISaveCopy> copies)
    {
        Stop();
        _wasStarted = false;
        (_game, _copies) = (game, [.. copies]);
    }

    /// <summary>Only the very first start waits before it saves.</summary>
    public static void Start()
    {
        if (!_game.IsReady || _saveTimer is not null)
            return;
        _saveTimer = Time.Clock.CreateTimer(
            static _ => Loom.QueueOnMainThread(WriteSaveByTimer), null, _wasStarted ? TimeSpan.Zero : Rate, Rate);
        _wasStarted = true;
        SaveFacade.Instance.Booked += SaveSoon;
    }

    public static void Stop()
    {
        if (_saveTimer is null)
            return;
        _saveTimer.Dispose();
        _saveTimer = null;
        _isSaveNear = false;
        SaveFacade.Instance?.Booked -= SaveSoon;
    }

    /// <summary>Together with all that follows meanwhile.</summary>
    public static void SaveSoon()
    {
        if (_saveTimer is null || _isSaveNear)
            return;
        _isSaveNear = true;
        _saveTimer.Change(SoonEnough, Rate);
    }

    /// <summary>The player leaves, perhaps for another device.</summary>
    public static void StopAndExit()
    {
        Stop();
        if (_game.HasStatistics)
            _game.NoteActivity();
        SaveFacade.UserInfo.Stamp();
        SaveTo(SaveFlags.Disk | SaveFlags.Cloud);
    }

    /// <summary>Always to the disk, and from there to the other places; nothing before the game is ready.</summary>
    public static void SaveTo(SaveFlags flags)
    {
        if (!_game.IsReady)
            return;
        SaveFacade.Instance.Save();
        if (flags != SaveFlags.Disk)
            SaveFacade.Instance.AfterChanges(() => SendWhenWhole(flags));
    }

    public static bool Has(this SaveFlags flags, SaveFlags flag) => (flags & flag) == flag;

    /// <summary>During a scene the save stands still while the player's progress, by which copies are compared, goes on.</summary>
    private static void SendWhenWhole(SaveFlags flags)
    {
        if (SaveBehavior.Instance is { IsFlushEnabled: false } scene)
            scene.OnFlushEnabled(() => SendCopies(flags));
        else
            SendCopies(flags);
    }

    private static void SendCopies(SaveFlags flags)
    {
        byte[]? save = SaveFacade.Instance.GetPackedBytes();
        var queue = new QueueCommand("Copies of the save");
        foreach (var copy in _copies)
        {
            // Only paying players have a copy that the support can bring back.
            if (flags.Has(copy.Target) && copy.IsOpen && (copy.Target != SaveFlags.S3 || _game.HasPayments))
                queue.Add(copy.Send(save));
        }
        queue.Execute();
    }

    private static void WriteSaveByTimer()
    {
        _isSaveNear = false;
        SaveTo(_copies.Where(static copy => copy.IsDue).Aggregate(SaveFlags.Disk, static (flags, copy) => flags | copy.Target));
    }
}
