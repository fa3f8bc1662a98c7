/*
 * Keeps a pool of text copies and sends them out at a steady beat. The list holds each copy, the
 * stack those that are free to fly. OnFrame pops one, Launch places and animates it, and the end
 * of its flight resets it and pushes it back. Stop empties the stack and silences OnFrame until
 * Restart fills the pool again.
 */
namespace Kernova.UI;

/// <summary>Copies of a text that fly outwards one after another, grow and fade.</summary>
public sealed class UITextParticles : Component
{
    [Authored] private Text _source;
    [Authored] private int _count = 10;

    /// <summary>Of one copy, in seconds.</summary>
    [Authored] private float _lifeTime = 1.5f;
    [Authored] private Ease _appearAnimTween;
    [Authored] private Ease _disappearAnimTween;
    [Authored] private Ease _movingTween;

    /// <summary>The part of its life in which a copy grows.</summary>
    [Authored] private float _normilizedVisibleTime = 0.5f;

    /// <summary>How far from the middle they start.</summary>
    [Authored] private float _innerRadius = 100;
    [Authored] private float _speed = 1;

    /// <summary>In degrees: the least turn from one copy to the next is half of it.</summary>
    [Authored] private float _thickness = 0.2f;

    private readonly List<Text> _particles = [];
    private readonly Stack<Text> _stack = [];
    private float _timer;
    private float _lastAngle;
    private bool _isStopped;

    public void Restart()
    {
        _isStopped = false;
        _source.Owner.Active = true;
        foreach (var particle in _particles)
            Reset(particle);
        // Runs backwards, so that removing an entry does not shift those still to be visited.
        for (int i = _particles.Count - 1; i >= _count; i--)
        {
            _particles[i].Owner.Destroy();
            _particles.RemoveAt(i);
        }
        while (_particles.Count < _count)
        {
            var particle = _source.Copy(Owner);
            Reset(particle);
            _particles.Add(particle);
        }
        _source.Owner.Active = false;
        Rest();
    }

    /// <summary>All vanish at once.</summary>
    public void Stop()
    {
        _isStopped = true;
        _particles.ForEach(Reset);
        _stack.Clear();
    }

    protected override void OnCreated() => Restart();

    protected override void OnFrame()
    {
        if (_isStopped)
            return;
        // One launch per share of the lifetime: 1.5 s and 10 copies give 0.15 s. With frames of
        // 0.04 s the sum passes that after four, and the fifth launches. If no copy is free, the
        // beat is skipped. A count of 0 makes the share infinite, so nothing flies.
        if (_timer <= _lifeTime / _count)
        {
            _timer += Time.RealDelta;
            return;
        }
        _timer = 0;
        if (_stack.TryPop(out var particle))
            Launch(particle);
    }

    private void Rest()
    {
        _stack.Clear();
        _particles.ForEach(_stack.Push);
    }

    /// <summary>
    /// Scale zero hides a waiting copy while its object stays active. Alpha must go back to 1
    /// because the last flight faded it to 0.
    /// </summary>
    private static void Reset(Text particle)
    {
        Tween.Cancel(particle.Owner);
        particle.Owner.LocalScale = Vector3.Zero;
        particle.Owner.Area!.AnchoredPosition = Vector2.Zero;
        particle.Alpha = 1;
    }

    private void Launch(Text particle)
    {
        // Growing and fading share the lifetime: 1.5 s at 0.5 gives 0.75 s each, and the fade ends
        // together with the move. The clamp keeps both from being negative.
        float growing = _lifeTime * Math.Clamp(_normilizedVisibleTime, 0, 1);
        Tween.Scale(particle.Owner, 1, growing).Ease(_appearAnimTween).InRealTime();
        Tween.Alpha(particle, 0, _lifeTime - growing).Ease(_disappearAnimTween).After(growing).InRealTime();
        // With a thickness of 90 the turn lies between 45 and 315 degrees, so the next copy keeps
        // 45 degrees away on either side.
        _lastAngle += _thickness / 2 + Random.Shared.NextSingle() * (360 - _thickness);
        var (sin, cos) = MathF.SinCos(_lastAngle * MathF.PI / 180);
        var start = new Vector2(-sin, cos) * _innerRadius;
        particle.Owner.Area!.AnchoredPosition = start;
        // The target is the start scaled by lifetime times speed: 100 from the middle becomes 150
        // with 1.5 and 1. A product below 1 would move the copy inwards.
        Tween.Move(particle.Owner.Area, start * (_lifeTime * _speed), _lifeTime).Ease(_movingTween).InRealTime().Then(() =>
        {
            Reset(particle);
            // Rest may have pushed this copy already; a second entry would let it be launched
            // again in mid-flight.
            if (!_isStopped && !_stack.Contains(particle))
                _stack.Push(particle);
        });
    }
}
