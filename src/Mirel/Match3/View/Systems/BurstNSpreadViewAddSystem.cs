using Match3.ECS.Components.Reactions;
using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Shows what boosters do when they go off.</summary>
public sealed class BurstNSpreadViewAddSystem(Contexts contexts, M3ViewPrefabs viewPrefabs, M3ViewHabits viewHabits, IImpulseCollector impulseCollector)
    : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private const float DoubleRainbowLifetime = 2.7f;

    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly SceneObject _itemsHolder = ViewFacade.Elements;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.AllOf(ReactionsMatcher.Position).NoneOf(ReactionsMatcher.Delay).Added(),
        ReactionsMatcher.AllOf(ReactionsMatcher.Position, ReactionsMatcher.Delay).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasPosition: true, hasDelay: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var reaction in entities)
        {
            if (reaction.hasBurst)
                CreateBurstEffect(reaction);
            if (reaction.hasRainbowSpread)
                CreateRainbowSpreadEffect(reaction);
        }
    }

    private void CreateBurstEffect(ReactionsEntity reaction)
    {
        var cell = reaction.position.Value;
        var type = reaction.burst.Type;
        if (type == BurstType.DoubleRocketEnforced)
        {
            foreach (var side in (ReadOnlySpan<IntVector2>)[IntVector2.Up, IntVector2.Down, IntVector2.Left, IntVector2.Right])
            {
                if (_board.Contains(cell + side))
                    CreateRocketEffect(cell, side, isHorizontal: side.x == 0);
            }
        }
        if (type is BurstType.DoubleRocketEnforced or BurstType.DoubleRocket or BurstType.RocketColumn)
        {
            BoardSounds.Play(M3SoundEnum.ColRowBreakerActivation);
            CreateRocketEffect(cell, IntVector2.Zero, isHorizontal: false);
        }
        if (type is BurstType.DoubleRocketEnforced or BurstType.DoubleRocket or BurstType.RocketRow)
        {
            BoardSounds.Play(M3SoundEnum.ColRowBreakerActivation);
            CreateRocketEffect(cell, IntVector2.Zero, isHorizontal: true);
        }
        if (type == BurstType.DoubleRainbow)
        {
            BoardSounds.Play(M3SoundEnum.BombActivation);
            CreateDoubleRainbowBurstEffect(reaction);
            ExplosionImpulses(cell, viewHabits.DoubleRainbowEffect);
        }
        if (type is BurstType.Bomb or BurstType.DoubleBomb)
        {
            BoardSounds.Play(M3SoundEnum.BombActivation);
            ViewFacade.GetEffect(cell, type == BurstType.Bomb ? EffectType.BombExplosion : EffectType.BombDoubleExplosion);
            ExplosionImpulses(cell, viewHabits.BombEffect);
        }
    }

    private void CreateRocketEffect(IntVector2 cell, IntVector2 shift, bool isHorizontal)
    {
        if (ViewFacade.GetEffect(cell, EffectType.RocketExplosion) is not { } effect)
            return;
        effect.LocalPosition += ViewFacade.PositionToBoard(shift);
        if (isHorizontal)
            effect.LocalAngle = -90;
        effect.Get<ItemStretchable>()?.ResetStretch();
        ItemStretchable.TryStretchByCurve(effect, viewHabits.RocketEffects.ExplosionScaleCurve, ScaleDims.XY);
    }

    /// <summary>Everything near is pushed outwards, the farther the later.</summary>
    private void ExplosionImpulses(IntVector2 epicentre, M3ViewHabits.ExplosionEffect effect)
    {
        for (int x = 0; x < _board.board.Width; x++)
        {
            for (int y = 0; y < _board.board.Height; y++)
            {
                var way = new Vector2(x - epicentre.x, epicentre.y - y);
                float distance = way.Length();
                if (distance == 0 || distance > effect.MaxDistance)
                    continue;
                float part = distance / effect.MaxDistance;
                var impulse = way / distance * (effect.MaxImpulse * effect.ExpansionCurve.At(part));
                impulseCollector.AddImpulse(new(x, y), impulse, effect.StartTime + effect.DelayCurveMultiplier * effect.DelayCurve.At(part));
            }
        }
    }

    /// <summary>The template is drawn for a swap to the right.</summary>
    private void CreateDoubleRainbowBurstEffect(ReactionsEntity reaction)
    {
        if (viewPrefabs.RainbowDoubleExplosion.Alive()?.Copy(_itemsHolder) is not { } effect)
            return;
        ApplyOriginMovement(effect, reaction.position.Value);
        var way = reaction.hasPreviousPosition ? reaction.position.Value - reaction.previousPosition.Value : IntVector2.Right;
        if (way.y != 0)
            effect.LocalAngle = 90;
        if (way.x < 0 || way.y > 0)
            effect.LocalScale = new Vector3(-1, 1, 1);
        effect.Destroy(DoubleRainbowLifetime);
    }

    private void CreateRainbowSpreadEffect(ReactionsEntity reaction)
    {
        if (viewPrefabs.RainbowExplosion.Alive()?.Copy(_itemsHolder) is not { } effect)
            return;
        ApplyOriginMovement(effect, reaction.position.Value);
        effect.Get<RainbowExplosionView>()?.Init();
    }

    /// <summary>The effect takes the place of the item that explodes.</summary>
    private void ApplyOriginMovement(SceneObject effect, IntVector2 cell)
    {
        effect.LocalPosition = ViewFacade.PositionToBoard(cell);
        foreach (var item in _items.GetEntitiesWithPosition(cell))
        {
            if (item is not { IsEnabled: true, hasView: true, hasCauldronIngredient: false })
                continue;
            item.view.SceneObject.Alive()?.Active = false;
            return;
        }
    }
}
