namespace Match3.ECS.View;

/// <summary>Lets a gem blink now and then, so that a board at rest looks alive.</summary>
public sealed class GemsViewController : MBSingleton<GemsViewController>
{
    private const int delaysCount = 9;

    private readonly List<GemView> _gems = [];
    private CrowdDelays _delays = null!;

    public void AddGem(GemView gem) => _gems.Add(gem);

    public void RemoveGem(GemView gem) => _gems.Remove(gem);

    protected override void OnCreated() =>
        _delays = new CrowdDelays(minDelay: 2, maxDelay: 12, Configuration.Settings.IsWeakDevice ? 0 : delaysCount);

    protected override void OnFrame()
    {
        for (int left = _delays.WaitAndGetFinishedCount(Time.Delta); left > 0; left--)
            BlinkRandomGem();
    }

    private void BlinkRandomGem()
    {
        ListExtension.Shuffle(_gems);
        foreach (var gem in _gems)
        {
            if (!gem.CanBlink)
                continue;
            gem.PlayAnimation(GemAnimationState.blink);
            return;
        }
    }
}
