using Match3.ECS.Components.Items;
using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>A flash over every cell that is going to explode, in the moment when it does.</summary>
public sealed class ExplosionViewAddSystem(Contexts contexts, M3ViewHabits viewHabits) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly BoardContext _board = contexts.board;
    private readonly SceneObject _itemsHolder = ViewFacade.Elements;
    private readonly IMatch3ViewFactory _viewFactory = ViewFacade.ViewFactory;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.Explosion, ReactionsMatcher.Delay).Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { isExplosion: true, hasDelay: true, hasPosition: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var explosion in entities)
        {
            var cell = explosion.position.Value;
            if (!_board.CanHoldElement(cell))
                continue;
            float brightDecrease = (explosion.hasDestroyedBy ? explosion.destroyedBy.Value : DestructionSource.Undefined) switch
            {
                DestructionSource.Bomb => viewHabits.BombBrightDecreaseCf,
                DestructionSource.Frog => viewHabits.FrogBrightDecreaseCf,
                _ => viewHabits.DefaultBrightDecreaseCf,
            };
            if (_viewFactory.GetDelayedExplosionEffect(BoardTime.SecondsUntil(explosion.delay.CompleteTick), brightDecrease) is not { } flash)
                continue;
            flash.SetParent(_itemsHolder);
            flash.LocalPosition = ViewFacade.PositionToBoard(cell);
        }
    }
}
