using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>A piece of one to four cells. One that has split off flies to its place in a high arc.</summary>
public sealed class AmethystView : EntityView<FrontItemsEntity>
{
    /// <summary>The part of a flight after which the piece bounces once.</summary>
    private const float Landing = 0.7f;

    private const float Height = 1.7f;
    private const float BounceHeight = 0.3f;
    private const float QuarterTurn = 90;

    private static readonly IntVector2 Size1x2 = new(1, 2);
    private static readonly IntVector2 Size2x1 = new(2, 1);
    private static readonly IntVector2 Size2x2 = new(2, 2);

    [Authored] private SpriteRenderer _renderer;
    [Authored] private Sprite _size2x2, _size1x2, _size2x1, _size1x1;

    private float _animTime;
    private bool _isCrackAnimation;
    private Vector3 _crackStartPos, _crackFinishPos;
    private float _crackStartRotation;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        var size = Entity!.size.Value;
        _renderer.Sprite = size == Size2x2 ? _size2x2 : size == Size1x2 ? _size1x2 : size == Size2x1 ? _size2x1 : _size1x1;
        _renderer.Owner.LocalPosition = MiddleOf(size);
        _isCrackAnimation = Entity.hasPreviousPosition;
        if (_isCrackAnimation)
            PrepareFlight(size, Entity.previousPosition.Value);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is not DestroyedComponent || Entity is not { } piece)
            return;
        var (cell, size) = (piece.position.Value, piece.size.Value);
        if (size == IntVector2.One)
        {
            ViewFacade.GetEffect(cell, EffectType.AmethystDestroy);
            BoardSounds.Play(M3SoundEnum.AmethystBreak3);
            return;
        }
        ViewFacade.GetEffect(cell, EffectType.AmethystCrack)?.Get<AmethystCrackEffectView>()?.Setup(cell, size);
        BoardSounds.Play(size == Size2x2 ? M3SoundEnum.AmethystBreak1 : M3SoundEnum.AmethystBreak2);
    }

    protected override void OnFrame()
    {
        if (!_isCrackAnimation)
            return;
        _animTime += Time.Delta;
        if (_animTime < 0)
            return;
        float part = Math.Min(_animTime / Configuration.Settings.AmethystCrackFlyDuration, 1);
        ShowFlight(part);
        if (part < 1)
            return;
        _isCrackAnimation = false;
        _renderer.Order = 0;
    }

    private static Vector3 MiddleOf(IntVector2 size) => new((size.x - 1) * 0.5f, (size.y - 1) * 0.5f, -0.01f);

    /// <summary>Halves start upright, as they stood in the whole.</summary>
    private void PrepareFlight(IntVector2 size, IntVector2 from)
    {
        _animTime = -Configuration.Settings.AmethystDestroyTime;
        _crackFinishPos = _renderer.Owner.LocalPosition;
        _crackStartPos = ViewFacade.PositionToBoard(from) - Owner.LocalPosition;
        if (size != IntVector2.One)
            _crackStartPos += MiddleOf(Size1x2);
        _crackStartRotation = size == Size2x1 ? QuarterTurn : 0;
        _renderer.Owner.LocalPosition = _crackStartPos;
        _renderer.Owner.LocalAngle = _crackStartRotation;
        _renderer.Order = 1;
    }

    private void ShowFlight(float part)
    {
        var habits = Configuration.ViewHabits.AmethystCrack;
        float way = Math.Min(part / Landing, 1);
        bool isBouncing = part >= Landing;
        float fromTop = isBouncing ? 2 * (part - Landing) / (1 - Landing) - 1 : 2 * way - 1;
        var place = Vector3.Lerp(_crackStartPos, _crackFinishPos, way);
        place.Y += Height * (1 - fromTop * fromTop) * (isBouncing ? BounceHeight : Height);
        _renderer.Owner.LocalPosition = place with { Z = 0 };
        _renderer.Owner.LocalAngle = (1 - part) * _crackStartRotation + QuarterTurn * habits.Wobbling.At(part);
        _renderer.Owner.LocalScale = new Vector3(habits.NearingScale.At(part)) with { Z = 1 };
    }
}

/// <summary>An amethyst breaks in two along a line.</summary>
public sealed class AmethystCrackEffectView : Component
{
    [Authored] private Particles _breakLineParticles;

    public void Setup(IntVector2 pos, IntVector2 size)
    {
        Owner.LocalPosition = ViewFacade.PositionToBoard(pos, size);
        float scale = size.x * size.y == 2 ? 0.5f : 1;
        _breakLineParticles.Owner.LocalScale = new Vector3(scale, scale, 1);
        _breakLineParticles.Owner.LocalAngle = size.x == 2 ? 90 : 0;
    }
}
