namespace Match3.ECS.Systems;

/// <summary>A match pushes its neighbours away.</summary>
public sealed class MatchImpulsesViewSystem(Contexts contexts, M3ViewHabits viewHabits, IImpulseCollector impulseCollector)
    : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private static readonly IntVector2[] Sides = [IntVector2.Up, IntVector2.Down, IntVector2.Left, IntVector2.Right];

    private readonly M3ViewHabits.ImpulseEffect _matchImpulse = viewHabits.MatchEffect.NearItemsImpulse;
    private readonly List<IntVector2> _matchPositions = new(6);

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Gem, ItemsMatcher.Matched).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasPosition: true, hasDestroying: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var gem in entities)
            _matchPositions.Add(gem.position.Value);
        foreach (var cell in _matchPositions)
        {
            foreach (var side in Sides)
            {
                if (!_matchPositions.Contains(cell + side))
                    impulseCollector.AddImpulse(cell + side, new Vector2(side.x, -side.y) * _matchImpulse.MaxImpulse, _matchImpulse.Delay);
            }
        }
        _matchPositions.Clear();
    }
}
