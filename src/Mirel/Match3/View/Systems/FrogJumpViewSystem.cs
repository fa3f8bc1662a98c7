using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Shows the jumps of a frog and its end; the ground shakes under both.</summary>
public sealed class FrogJumpViewSystem(
    Contexts contexts, M3Settings settings, M3ViewPrefabs viewPrefabs, M3ViewHabits viewHabits, IImpulseCollector impulseCollector)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private const int FirstJump = 2, SecondJump = 3, Explosion = 4;
    private const float CirclesLifetime = 1.4f;

    private readonly SceneObject _itemsHolder = ViewFacade.Elements;
    private readonly IMatch3ViewFactory _viewFactory = ViewFacade.ViewFactory;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.Position.Added());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasPosition: true, isFrogJump: true, hasIteration: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var frog in entities)
        {
            if (frog.iteration.Value is FirstJump or SecondJump)
                ShowJump(frog);
            else if (frog.iteration.Value == Explosion)
                ShowExplosion(frog);
        }
    }

    /// <summary>The entity stands where the frog will land.</summary>
    private void ShowJump(ReactionsEntity frog)
    {
        BoardSounds.Play(M3SoundEnum.FrogActivation);
        BoardSounds.Play(M3SoundEnum.FrogQuack);
        if (viewPrefabs.CirclesHighlight.Alive()?.Copy(_itemsHolder) is { } circles)
        {
            circles.LocalPosition = ViewFacade.PositionToBoard(frog.position.Value);
            circles.Destroy(CirclesLifetime);
        }
        var source = frog.frogTarget.SourcePosition;
        if (_viewFactory.GetDelayedExplosionEffect(settings.FrogDelayBeforeJump, -1) is { } flash)
            Place(flash, source);
        ShakeSides(source, settings.FrogDelayBeforeJump);
        var template = Carried(frog) switch
        {
            BoosterType.Bomb => viewPrefabs.FrogBombJump,
            BoosterType.RocketRow or BoosterType.RocketColumn => viewPrefabs.FrogRocketJump,
            _ => viewPrefabs.FrogJump,
        };
        if (Show(frog, template, source) is { } view)
            view.Get<FrogTurnJumpView>()?.Setup(frog);
    }

    private void ShowExplosion(ReactionsEntity frog)
    {
        var cell = frog.position.Value;
        ShakeSides(cell, 0);
        ShakeCorners(cell);
        var template = Carried(frog) switch
        {
            BoosterType.Bomb => viewPrefabs.FrogBombExplosion,
            BoosterType.RocketRow or BoosterType.RocketColumn => viewPrefabs.FrogRocketExplosion,
            _ => viewPrefabs.FrogExplosion,
        };
        if (Show(frog, template, cell) is { } view)
            view.Get<FrogTurnedExplosion>()?.Setup(frog);
    }

    private static BoosterType Carried(ReactionsEntity frog) => frog.hasFrogToteBooster ? frog.frogToteBooster.DropType : BoosterType.Undefined;

    /// <summary>The view goes when the reaction does.</summary>
    private SceneObject? Show(ReactionsEntity frog, SceneObject? template, IntVector2 cell)
    {
        if (template?.Copy() is not { } view)
            return null;
        Place(view, cell);
        frog.AddView(view);
        return view;
    }

    private void Place(SceneObject view, IntVector2 cell)
    {
        view.SetParent(_itemsHolder);
        view.LocalPosition = ViewFacade.PositionToBoard(cell);
    }

    private void ShakeSides(IntVector2 cell, float delay)
    {
        float strength = viewHabits.FrogImpulse.MaxImpulse;
        impulseCollector.AddImpulse(cell + IntVector2.Up, new Vector2(0, strength), delay);
        impulseCollector.AddImpulse(cell + IntVector2.Down, new Vector2(0, -strength), delay);
        impulseCollector.AddImpulse(cell + IntVector2.Left, new Vector2(-strength, 0), delay);
        impulseCollector.AddImpulse(cell + IntVector2.Right, new Vector2(strength, 0), delay);
    }

    private void ShakeCorners(IntVector2 cell)
    {
        float strength = viewHabits.FrogImpulse.MaxImpulse;
        impulseCollector.AddImpulse(cell + IntVector2.Up + IntVector2.Left, new Vector2(-strength, strength), 0);
        impulseCollector.AddImpulse(cell + IntVector2.Up + IntVector2.Right, new Vector2(strength, strength), 0);
        impulseCollector.AddImpulse(cell + IntVector2.Down + IntVector2.Right, new Vector2(strength, -strength), 0);
        impulseCollector.AddImpulse(cell + IntVector2.Down + IntVector2.Left, new Vector2(-strength, -strength), 0);
    }
}
