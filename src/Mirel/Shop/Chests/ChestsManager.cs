namespace Chests;

/// <summary>The player's chests, in the order of their config.</summary>
public sealed class ChestsManager : Singleton<ChestsManager>, IChestRequests
{
    private readonly List<ChestInfo> _chests = [];

    /// <summary>Gets whether there is a free one now.</summary>
    public event Action<bool>? OnFreeChestAvailable;

    /// <summary>Once, when the save and the configs are there.</summary>
    public void Init()
    {
        if (_chests.Count > 0 || !JConfigChests.Instance.IsEnabled)
            return;
        // No chest stays shut longer because the clock was set back since the last game.
        SaveFacade.Chests.SetBack(SaveFacade.Instance.SecondsSetBack);
        if (SaveFacade.Chests.ChestsStartedTime == 0)
            SaveFacade.Chests.ChestsStartedTime = SynchronousDateTime.UtcNowTimeStamp;
        foreach (var (id, config) in JConfigChests.Instance.Chests)
        {
            if (config is null)
                continue;
            var chest = new ChestInfo(id, config);
            _chests.Add(chest);
            if (chest.IsFree)
                chest.OnUpdate += () => OnFreeChestAvailable?.Invoke(IsFreeChestAvailable());
        }
        AdsVideoManager.Instance.AdShowCompleteEvent += OnFilmSeen;
    }

    public IReadOnlyList<ChestInfo> GetChests() => _chests;

    public bool IsFreeChestAvailable() => JConfigChests.Instance.IsEnabled && _chests.Exists(static chest => chest.IsFreeAvailableNow);

    public bool IsAdsChestAvailable() => JConfigChests.Instance.IsEnabled && _chests.Exists(static chest => chest.IsAdsAvailableNow);

    public bool IsChest(string requestId) => _chests.Exists(chest => chest.ChestId == requestId);

    public void ShowAdsChestReward(string requestId) => _chests.Find(chest => chest.ChestId == requestId)?.TryReceiveAdsReward();

    private void OnFilmSeen(AdTarget target, string requestId)
    {
        if (target == AdTarget.chest)
            ShowAdsChestReward(requestId);
    }
}
