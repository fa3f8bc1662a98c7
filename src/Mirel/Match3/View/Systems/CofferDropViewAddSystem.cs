using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Lets the coins of an opened coffer fly.</summary>
public sealed class CofferDropViewAddSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    /// <summary>The coin on the board appears below the landing one.</summary>
    private const int TicksLonger = 2;

    private readonly SceneObject _itemsHolder = ViewFacade.Elements;
    private readonly IMatch3ViewFactory _viewFactory = ViewFacade.ViewFactory;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(ReactionsMatcher.CofferDrop.Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasCofferDrop: true, cofferDrop.IsStarted: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var drop in entities)
        {
            var coin = _viewFactory.GetChestDrop();
            coin.SetParent(_itemsHolder);
            coin.LocalPosition = ViewFacade.PositionToBoard(drop.cofferDrop.SourcePosition);
            float duration = BoardTime.SecondsUntil(drop.delay.CompleteTick + TicksLonger);
            coin.Get<CofferDropView>()?.Init(ToWorld(drop.cofferDrop.SourcePosition), ToWorld(drop.position.Value), drop.cofferDrop.CoinLives, duration);
        }
    }

    private static Vector2 ToWorld(IntVector2 cell)
    {
        var place = ViewFacade.PositionToWorld(cell);
        return new Vector2(place.X, place.Y);
    }
}
