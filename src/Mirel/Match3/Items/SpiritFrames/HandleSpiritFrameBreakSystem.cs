namespace Match3.ECS.Systems;

/// <summary>A spirit whose frame is hit flees to a whole frame beside it. Where there is none it stays until its frame is gone; then it is free.</summary>
public sealed class HandleSpiritFrameBreakSystem(Contexts contexts, M3Settings settings, FallingModel falling, PortalsModel portals, IRandomProvider random)
    : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly Group<FrontItemsEntity> _frames = contexts.frontItems
        .GetGroup(FrontItemsMatcher.AllOf(FrontItemsMatcher.SpiritFrame, FrontItemsMatcher.Lives));
    private readonly Group<FrontItemsEntity> _spirits = contexts.frontItems.GetGroup(FrontItemsMatcher.MrSpirit);
    private readonly Dictionary<IntVector2, FrontItemsEntity> _cachedFrames = [];
    private readonly Dictionary<IntVector2, FrontItemsEntity> _cachedSpirits = [];

    /// <summary>A hit replaces the lives, and what is replaced has been removed.</summary>
    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.SpiritFrame, FrontItemsMatcher.Lives).Removed());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        _cachedFrames.Clear();
        _cachedSpirits.Clear();
        foreach (var frame in _frames)
        {
            if (frame.lives.Value > 0)
                _cachedFrames[frame.position.Value] = frame;
        }
        foreach (var spirit in _spirits)
        {
            if (spirit is { isDestroyed: false, hasDestroying: false })
                _cachedSpirits[spirit.position.Value] = spirit;
        }
        foreach (var frame in entities)
        {
            if (_cachedSpirits.TryGetValue(frame.position.Value, out var spirit))
                DisturbSpirit(spirit);
        }
    }

    private void DisturbSpirit(FrontItemsEntity spirit)
    {
        if (spirit.hasMoving || !SpiritTryEscape(spirit))
            SpiritStayOrDie(spirit);
    }

    private bool SpiritTryEscape(FrontItemsEntity spirit)
    {
        var from = spirit.position.Value;
        var gravity = falling.GravityIn(from);
        var directions = IntVector2.SideDirections.ToArray();
        directions.Shuffle(random);
        foreach (var direction in directions)
        {
            bool isForward = direction == (IntVector2)gravity && portals.HasPortalFrom(from);
            bool isBackward = direction == (IntVector2)(-gravity) && portals.HasReversePortalFrom(from);
            var to = isForward ? portals.PortalFrom(from) : isBackward ? portals.ReversePortalFrom(from) : from + direction;
            if (!_cachedFrames.ContainsKey(to) || _cachedSpirits.ContainsKey(to))
                continue;
            SpiritEscape(spirit, to);
            if (isForward)
                spirit.ReplaceTeleporting(falling.GravityIn(to), gravity);
            else if (isBackward)
                spirit.ReplaceTeleporting(-falling.GravityIn(to), -gravity);
            return true;
        }
        return false;
    }

    private void SpiritStayOrDie(FrontItemsEntity spirit)
    {
        if (_cachedFrames.ContainsKey(spirit.position.Value))
            SpiritEscape(spirit, spirit.position.Value);
        else
            SpiritDestroy(spirit);
    }

    private void SpiritEscape(FrontItemsEntity spirit, IntVector2 to)
    {
        _cachedSpirits.Remove(spirit.position.Value);
        _cachedSpirits[to] = spirit;
        spirit.isSpiritEscapeMoving = true;
        spirit.MoveTo(to, settings.SpiritEscapeTicks);
    }

    private void SpiritDestroy(FrontItemsEntity spirit)
    {
        _cachedSpirits.Remove(spirit.position.Value);
        spirit.StartDestroy(settings.DestroyTicks);
    }
}
