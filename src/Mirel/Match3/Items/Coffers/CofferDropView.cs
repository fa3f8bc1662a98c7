/*
 * Moves a coin picture along a curve from a coffer to its target and leaves particles there. Init
 * sets the path, the pictures and the clock; OnFrame then advances the clock, and Show derives
 * picture, place and size from it. Land ends this once the flight time has passed, and the object
 * is destroyed a little later.
 */
using Kernova.Utils.Math;

namespace Match3.ECS.View;

/// <summary>A coin that spins from its coffer to a gem.</summary>
public sealed class CofferDropView : Component
{
    private const float PicturesPerSecond = 30;
    private const float TimeAfterLanding = 2;

    private static readonly Vector2 RiseAtStart = new(0, 3), RiseAtEnd = new(0, 1);

    [Authored] private SpriteRenderer _spriteRenderer;

    private Bezier _flyPath = null!;
    private Sprite[] _coinRotation = [];
    private float _flyDuration, _time;
    /// <summary>
    /// True until Init, so that OnFrame doesn't touch a path that isn't there yet.
    /// </summary>
    private bool _isFinished = true;

    /// <param name="sourcePos">In the world, like the target.</param>
    /// <param name="duration">In seconds.</param>
    public void Init(Vector2 sourcePos, Vector2 targetPos, int lives, float duration)
    {
        // The curve leaves straight up and comes down on the target from above.
        _flyPath = new Bezier([sourcePos, sourcePos + RiseAtStart, targetPos + RiseAtEnd, targetPos]);
        _coinRotation = Configuration.ViewPrefabs.GetCoinRotation(lives);
        (_flyDuration, _time, _isFinished) = (duration, 0, false);
        Show();
    }

    protected override void OnFrame()
    {
        if (_isFinished)
            return;
        _time += Time.Delta;
        Show();
        if (_time >= _flyDuration)
            Land();
    }

    /// <summary>It turns a little more than twice.</summary>
    private void Show()
    {
        int count = _coinRotation.Length;
        // With 10 pictures the index stops at 22, and 22 % 10 rests on picture 2 from 22 / 30 of a
        // second on.
        if (count > 0)
            _spriteRenderer.Sprite = _coinRotation[Math.Min((int)(_time * PicturesPerSecond), 2 * count + 2) % count];
        var habits = Configuration.ViewHabits.ChestDropFlyParams;
        // The last frame may run past the flight time; part stays at 1 then.
        float part = Math.Clamp(_time / _flyDuration, 0, 1);
        Owner.Position = new Vector3(_flyPath.Calculate(habits.MovingSpeedCurve.At(part)), Owner.Position.Z);
        Owner.LocalScale = new Vector3(habits.ScaleCurve.At(part));
    }

    private void Land()
    {
        // Stops OnFrame, since the object outlives the landing.
        _isFinished = true;
        _spriteRenderer.Enabled = false;
        if (ViewFacade.ViewFactory.GetEffect(EffectType.CoinParticles) is { } effect)
        {
            effect.SetParent(ViewFacade.Elements);
            effect.Position = new Vector3(_flyPath.TargetPoint, Owner.Position.Z);
        }
        Owner.Destroy(TimeAfterLanding);
    }
}
