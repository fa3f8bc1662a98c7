namespace Match3.ECS.Systems;

/// <summary>The board comes and goes in a wave, each time from another side. The level's end is told when it has gone.</summary>
public sealed class ViewFadeSystem(Contexts contexts, int tickRate) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private const int FirstTickWithViews = 2;
    private const string MasksLayer = "Masks";

    private readonly Group<ItemsEntity> _items = contexts.items.GetGroup(ItemsMatcher.View);
    private readonly StateContext _state = contexts.state;
    private readonly SceneObject _itemsObject = ViewFacade.Elements;
    private readonly SceneObject _cellsObject = ViewFacade.Board;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) =>
        context.CreateCollector(StateMatcher.Tick.Added(), StateMatcher.GameComplete.Added());

    protected override bool Filter(StateEntity entity) => entity is { hasTick: true, tick.Current: FirstTickWithViews } or { isGameComplete: true };

    protected override void SafeExecute(List<StateEntity> entities)
    {
        if (_state.isGameComplete)
            FadeOutOnGameEnd(GetFadeEffect());
        else
            FadeInOnGameStart(GetFadeEffect());
    }

    private FadeBoard GetFadeEffect()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var fade = new FadeBoard(_cellsObject, new Vector2(cos, sin));
        fade.Add(_cellsObject.GetAllInChildren<Graphic>(inactive: true));
        var graphics = _itemsObject.GetAllInChildren<Graphic>(inactive: true).ToLookup(static graphic => graphic.SortingLayer == MasksLayer);
        fade.Add(graphics[false]);
        fade.AddDelayed(graphics[true]);
        return fade;
    }

    private void FadeInOnGameStart(FadeBoard fade)
    {
        fade.AddScaleObjects(_items.GetEntities().Select(static item => item.view.SceneObject.Alive()).OfType<SceneObject>());
        fade.FadeIn();
    }

    private void FadeOutOnGameEnd(FadeBoard fade)
    {
        _state.isSpawnAvailable = false;
        _state.gameCompleteEntity!.StartDelay((int)(fade.TotalFadeSeconds() * tickRate));
        fade.FadeOut();
        // The last items of this tick get their views after this system.
        Tween.Delay(0, _itemsObject).Then(() => fade.FadeOutLatecomers(_itemsObject.GetAllInChildren<Graphic>(inactive: true)));
    }
}
