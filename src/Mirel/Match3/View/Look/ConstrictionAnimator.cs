/*
 * Moves a view to a point over a given time, in two components that destroy themselves when the
 * time is up. The static methods remove a running animator of the same type, then Begin records
 * the start and the way, and OnFrame works out the place from them. ConstrictionAnimator leaves
 * scale to ItemStretchable, while the highlight writes its own scale and alpha.
 */
namespace Match3.ECS.View;

/// <summary>Draws a view into a point: long along the way, narrow across.</summary>
public sealed class ConstrictionAnimator : Component
{
    private IItemPlacement? _itemPlacement;
    private Curve _moveCurve = Curve.Linear;
    private Vector3 _startPos, _moveDelta;
    private float _targetRotation;
    private float _totalTime, _time;

    public static void AddToItemObject(SceneObject item, Vector3 targetPos, float time, M3ViewHabits.MatchEffects effectConfig)
    {
        item.Get<ConstrictionAnimator>()?.DestroyNow();
        item.Add<ConstrictionAnimator>().Begin(targetPos, time, effectConfig);
    }

    private void Begin(Vector3 targetPos, float time, M3ViewHabits.MatchEffects effect)
    {
        _itemPlacement = Get<IItemPlacement>();
        _moveCurve = effect.GemConstrictionMove;
        _totalTime = time;
        _startPos = _itemPlacement.Alive()?.Position ?? Owner.LocalPosition;
        _moveDelta = targetPos - _startPos;

        // Rounding to whole units keeps slight offsets from counting as a diagonal: a way of (0.3,
        // 2.1) gives 0 and 2, so it is upright and needs no turn.
        float ax = MathF.Round(MathF.Abs(_moveDelta.X)), ay = MathF.Round(MathF.Abs(_moveDelta.Y));
        bool isUpright = ax < ay;
        ItemStretchable.TryStretchByCurve(Owner, effect.GemConstrictionScaleDirected, isUpright ? ScaleDims.Y : ScaleDims.X);
        ItemStretchable.TryStretchByCurve(Owner, effect.GemConstrictionScaleSide, isUpright ? ScaleDims.X : ScaleDims.Y);
        if (ax == 0 || ay == 0)
            return;
        // The way is flipped to point right, which keeps the turn within 90 degrees: (-1, 1)
        // becomes (1, -1) and gives -45, not 135.
        var way = _moveDelta.X > 0 ? _moveDelta : -_moveDelta;
        _targetRotation = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
    }

    protected override void OnFrame()
    {
        _time += Time.Delta;
        // The curve is read in seconds, not as a share of _totalTime; its value is the share of
        // the way covered.
        var position = _startPos + _moveDelta * _moveCurve.At(_time);
        if (_itemPlacement.Alive() is { } placement)
            placement.Position = position;
        else
            Owner.LocalPosition = position;
        // The turn starts after 0.1 s, is half done at about 0.133 s and complete at about 0.167
        // s.
        Owner.LocalAngle = Math.Clamp((_time * 30 - 3) * 0.5f, 0, 1) * _targetRotation;
        if (_time >= _totalTime)
            Destroy();
    }
}

/// <summary>A streak of light that runs ahead of a view on its way into a point.</summary>
public sealed class ConstrictionHighlightAnimator : Component
{
    private SpriteRenderer? _renderer;
    private Vector3 _startPos, _moveDelta;
    private float _totalTime, _time;

    /// <summary>From one place on the board to another.</summary>
    public static void Show(Vector3 start, Vector3 target, float time)
    {
        if (ViewFacade.ViewFactory.GetEffect(EffectType.MatchConstriction) is not { } streak)
            return;
        streak.SetParent(ViewFacade.Elements);
        streak.LocalPosition = start;
        AddToHighlight(streak, target, time);
    }

    public static void AddToHighlight(SceneObject highlight, Vector3 targetPos, float lifetime)
    {
        highlight.Get<ConstrictionHighlightAnimator>()?.DestroyNow();
        highlight.Add<ConstrictionHighlightAnimator>().Begin(targetPos, lifetime);
    }

    private void Begin(Vector3 targetPos, float time)
    {
        _totalTime = time;
        _renderer = Get<SpriteRenderer>();
        _startPos = Owner.LocalPosition;
        _moveDelta = targetPos - _startPos;
        Owner.LocalAngle = MathF.Atan2(_moveDelta.Y, _moveDelta.X) * (180 / MathF.PI);
        // Sets scale, place and alpha at once, so the streak is not seen with its former look.
        OnFrame();
    }

    protected override void OnFrame()
    {
        _time += Time.Delta;
        float part = _time / _totalTime;
        // Rises from 0 to 1 at half time and falls back. With a way of 2 units the length goes
        // from 0.27 to 1.8 and back to 0.27.
        float swell = MathF.Sin(part * MathF.PI);
        Owner.LocalScale = new Vector3(swell * (_moveDelta.Length() * 0.9f - 0.27f) + 0.27f, part * 0.4f + 0.33f, 1);
        Owner.LocalPosition = _startPos + _moveDelta * part;
        _renderer.Alive()?.Color = Color.White with { A = ((1 - part) * 0.5f + 0.1f) * swell };
        if (_time >= _totalTime)
            Destroy();
    }
}
