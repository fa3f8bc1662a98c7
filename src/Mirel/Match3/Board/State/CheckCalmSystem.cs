/*
 * Looks at the board on each tick for as long as somebody waits for calm. Once two checks in a row
 * find it calm, one waiter is taken off the list and announced through a Calmed entity, which
 * wakes the AfterCalmSystem with that waiter. The others stay for later ticks, since the one
 * served may set the board moving again.
 */
namespace Match3.ECS.Systems;

/// <summary>Hands the board, whenever it has come to rest, to one of those who wait for that.</summary>
public sealed class CheckCalmSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    /// <summary>The first one waiting is served first.</summary>
    private static readonly CalmWaiter[] _waitersOrder =
    [
        CalmWaiter.PaintPink, CalmWaiter.Ingredient, CalmWaiter.Conveyor, CalmWaiter.StoningEye, CalmWaiter.SludgerAndDarkness,
        CalmWaiter.GameCompletion, CalmWaiter.BonusTimeCoinsFall,
    ];

    private readonly Contexts _contexts = contexts;
    private readonly StateContext _state = contexts.state;
    /// <summary>
    /// Comes from the last check, which can be many ticks old, because nothing is checked while
    /// nobody waits.
    /// </summary>
    private bool _calmOnPreviousFrame = true;

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Tick.Added());

    protected override bool Filter(StateEntity entity) => _state.hasCalmObservers;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        bool isCalm = _contexts.IsBoardCalmed();
        if (isCalm && _calmOnPreviousFrame)
        {
            var waiter = Array.Find(_waitersOrder, _state.HaveCalmObserver);
            _state.RemoveCalmObserver(waiter);
            _state.CreateCalmed(waiter);
        }
        _calmOnPreviousFrame = isCalm;
    }
}
