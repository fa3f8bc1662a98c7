using Match3.ECS.View;
using UI.Drop;

namespace Match3.ECS.Systems;

/// <summary>Gems that a lantern takes in fly there in a flat arc.</summary>
public sealed class FlyItemToLanternSystem(Contexts contexts, M3ViewPrefabs viewPrefabs, M3ViewHabits viewHabits, M3Settings settings)
    : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    /// <summary>How far the way is bent, as a part of its length.</summary>
    private const float Bend = 1 / 6f;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Gem, ItemsMatcher.FlyToLantern, ItemsMatcher.Destroying).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasColor: true, hasPosition: true, hasFlyToLantern: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var gem in entities)
        {
            if (viewPrefabs.LanternFlyingItem.Alive()?.Copy(ViewFacade.Elements) is not { } flying)
                return;
            flying.Get<LanternFlyingItem>()?.Init(gem.color.Value);
            FlyingItem.Create(new FlyingItemConfig
            {
                FlyTimeSeconds = settings.LanternItemFlyDuration,
                DoNotPutOnCanvas = true,
                ScaleAnimationUsed = true,
                ScaleCurve = viewHabits.LanternFlyingItemScale,
                MovingSpeedCurve = Curve.EaseInOut,
                FlyingObject = flying,
                WayPoints = FindWay(ViewFacade.PositionToWorld(gem.position.Value), ViewFacade.PositionToWorld(gem.flyToLantern.LanternPosition)),
            });
        }
    }

    private static Vector2[] FindWay(Vector3 from, Vector3 to)
    {
        var (start, end) = (new Vector2(from.X, from.Y), new Vector2(to.X, to.Y));
        var side = new Vector2(start.Y - end.Y, end.X - start.X) * Bend;
        return [start, start + side, end + side, end];
    }
}
