namespace Match3.ECS.View;

/// <summary>Lets a spirit stir now and then.</summary>
public sealed class SpiritsViewController : MBSingleton<SpiritsViewController>
{
    private const int delaysCount = 2;

    private readonly List<SpiritView> _spirits = [];
    private CrowdDelays _delays = null!;

    public void AddSpirit(SpiritView spirit) => _spirits.Add(spirit);

    public void RemoveSpirit(SpiritView spirit) => _spirits.Remove(spirit);

    protected override void OnCreated() =>
        _delays = new CrowdDelays(minDelay: 2, maxDelay: 12, Configuration.Settings.IsWeakDevice ? 0 : delaysCount);

    protected override void OnFrame()
    {
        for (int left = _delays.WaitAndGetFinishedCount(Time.Delta); left > 0; left--)
        {
            ListExtension.Shuffle(_spirits);
            _spirits.Find(static spirit => spirit.CanStir)?.Stir();
        }
    }
}
