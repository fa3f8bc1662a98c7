using Kernova.Saves;
using Kernova.Services;
using Kernova.Utils.Cryptography;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;
using ServerMessages;

namespace Kernova.CloudSave;

/// <summary>The slot for a save that belongs to the player's account. It answers on the main thread.</summary>
public interface ICloud
{
    event Action<byte[]?>? Loaded;

    event Action? Saved;

    event Action<string?>? ErrorOccured;

    bool IsAvailable { get; }

    void Load();

    void Save(byte[] bytes);

    void ShowDeleteSaveUI(string title, uint count);
}

/// <summary>The save in the cloud has taken the place of the one on the device.</summary>
public sealed record UpdateFromCloudSignal;

/// <summary>
/// Keeps a copy of the save in the player's slot, and goes on from there on another device when it is worth more. Whoever no
/// longer waits for an answer is not disturbed by it. A save remembers the copy that it has gone on from: what a migration or the
/// support has taken from it since then must not come back.
/// </summary>
public sealed class CloudController : Inst<CloudController>
{
    private static double _lastSendToCloudTime;

    private readonly ICloud _cloud;
    private readonly CloudSettings _settings;
    private readonly ISaveMetaFactory _metaFactory;
    private readonly ICloudPacker _packer;
    private readonly ISaveUpdater _saveUpdater;
    private readonly SignalBus _signalBus;
    private readonly ILogger _logger;
    private Action<CloudData>? _onLoaded;
    private Action<bool>? _onSaved;

    /// <summary>Checksum of what went out last. It may have arrived although no answer came.</summary>
    private int? _sentCopy;

    public CloudController(
        ICloud cloud, CloudSettings settings, ISaveMetaFactory metaFactory, ICloudPacker packer, ISaveUpdater saveUpdater, SignalBus signalBus, ILogger logger)
    {
        (_cloud, _settings, _metaFactory, _packer, _saveUpdater, _signalBus, _logger) = (cloud, settings, metaFactory, packer, saveUpdater, signalBus, logger);
        EmptyData = new CloudData(metaFactory.Null, null);
        (SuccessLoadFromCloud, _lastSendToCloudTime) = (false, 0);
        _cloud.Loaded += OnLoaded;
        _cloud.ErrorOccured += OnError;
        _cloud.Saved += () => Take(ref _onSaved)?.Invoke(true);
    }

    /// <summary>The slot was read in this run, and holds nothing that would be lost: it may be replaced.</summary>
    public static bool SuccessLoadFromCloud { get; private set; }

    private static List<RewardServerMessageToken> Gifts => SaveFacade.MiscInfo.Gifts;

    /// <summary>Stands for an empty slot.</summary>
    public CloudData EmptyData { get; }

    public bool IsCloudAvailable => _cloud.IsAvailable;

    /// <summary>The player has another slot now, and nobody has looked into it. What was on its way to the former one ends.</summary>
    public static void ForgetSlot()
    {
        SuccessLoadFromCloud = false;
        Instance?.OnError(null);
    }

    /// <summary>Answers yes once in a while.</summary>
    public static bool IsCanSendSaveToCloudByTimeout()
    {
        if (Time.RealNow <= _lastSendToCloudTime + Instance._settings.SendSaveToCloudTimeot)
            return false;
        _lastSendToCloudTime = Time.RealNow;
        return true;
    }

    public void Load(Action<CloudData> onLoaded)
    {
        _onLoaded = onLoaded;
        _cloud.Load();
    }

    /// <summary>
    /// Another device may have played meanwhile. What it has left in the slot stays while it is worth more: the next start goes on from there.
    /// </summary>
    public void Save(byte[] bytes, Action<bool> onSaved)
    {
        // The player goes on while the slot is read.
        var own = new CloudData(_metaFactory.CreateForCurrentSaveNow(), bytes);
        _logger.Info("Save meta =", own.MetaData);
        List<RewardServerMessageToken> gifts = [.. Gifts];
        _onSaved = isSaved =>
        {
            if (isSaved)
            {
                Remember(bytes);
                gifts.ForEach(static gift => gift.IsInCloud = true);
            }
            onSaved(isSaved);
        };
        Load(found =>
        {
            // Without an answer nobody knows what would be lost.
            if (_onSaved is not null)
                Replace(found, own);
        });
    }

    /// <summary>Nobody waits for the slot any more.</summary>
    public void StopWaiting() => (_onLoaded, _onSaved) = (null, null);

    /// <summary>
    /// Goes on with the save of the cloud if it is worth more. The other one is kept as a copy; gifts that only this device has go along.
    /// </summary>
    public bool TryUpdateSave(CloudData data)
    {
        if (!ShouldUpdateTo(data))
        {
            _logger.Info("Saved files on device is more fresh! Not need update.");
            // The next save takes its place there. It may be somebody else's: accounts change.
            if (data.Save is { } other && !IsKnown(other))
                _saveUpdater.KeepOther(other);
            Remember(data.Save);
            return false;
        }
        var gifts = Gifts.FindAll(static gift => !gift.IsInCloud);
        if (!_saveUpdater.Update(data.Save))
        {
            // It is worth more than what this device has: a later run may be able to read it.
            SuccessLoadFromCloud = false;
            return false;
        }
        Remember(data.Save);
        Gifts.ForEach(static gift => gift.IsInCloud = true);
        Gifts.AddRange(gifts);
        _signalBus.Fire(new UpdateFromCloudSignal());
        return true;
    }

    public bool ShouldUpdateTo(CloudData data)
    {
        var local = _metaFactory.CreateForCurrentSaveWithTime(_saveUpdater.LoadedTimeStamp + _settings.CompareDeltaCloudSeconds);
        _logger.Info("Disk MetaData =", local);
        _logger.Info("Cloud MetaData =", data.MetaData);
        return data.Save is not null && !IsKnown(data.Save) && data.MetaData.IsMostPriorityThen(local);
    }

    public void ShowDeleteSaveUI(string title, uint count) => _cloud.ShowDeleteSaveUI(title, count);

    private void Replace(CloudData found, CloudData own)
    {
        if (found.Save is { } other && !IsKnown(other))
        {
            if (found.MetaData.IsMostPriorityThen(own.MetaData))
            {
                OnError(null);
                return;
            }
            _saveUpdater.KeepOther(other);
        }
        Remember(found.Save);
        if (_packer.Pack(own) is { } packed)
        {
            _sentCopy = OptimizedCRC32.Compute(own.Save!);
            _cloud.Save(packed);
        }
        else
        {
            OnError(null);
        }
    }

    private static Action<T>? Take<T>(ref Action<T>? callback)
    {
        var taken = callback;
        callback = null;
        return taken;
    }

    private bool IsKnown(byte[] copy) => OptimizedCRC32.Compute(copy) is var sum && (sum == _saveUpdater.KnownCopy || sum == _sentCopy);

    private void Remember(byte[]? copy)
    {
        if (copy is not null)
            _saveUpdater.KnownCopy = OptimizedCRC32.Compute(copy);
    }

    private void OnLoaded(byte[]? bytes)
    {
        if (Take(ref _onLoaded) is not { } onLoaded)
            return;
        SuccessLoadFromCloud = true;
        onLoaded(bytes is { Length: > 0 } ? _packer.Unpack(bytes) : EmptyData);
    }

    private void OnError(string? message)
    {
        if (message is not null)
            _logger.Error(message);
        var (onLoaded, onSaved) = (Take(ref _onLoaded), Take(ref _onSaved));
        onLoaded?.Invoke(EmptyData);
        onSaved?.Invoke(false);
    }
}

public static class CloudInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<ICloudPacker, CloudSavePacker>();
        services.AddEager<CloudController>();
    }
}
