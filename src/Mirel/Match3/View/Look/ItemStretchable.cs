/*
 * Computes the scale of a view as the product of independent layers, such as curves, a falling
 * spring, a held lift and a shake. Callers add layers through the instance methods or the static
 * Try methods, which do nothing on a view without this component. OnFrame calls UpdateScale while
 * there are layers; it drops the completed ones, multiplies the rest and overwrites LocalScale.
 * Falling stretch works only between ResetStretch and DisableFallingStretch.
 */
using Kernova.Utils.Math;

namespace Match3.ECS.View;

[Flags]
public enum ScaleDims
{
    None = 0,
    X = 1,
    Y = 2,
    XY = 3,
}

/// <summary>Owns the scale of a view. Effects add layers, and the product of all that still run is what shows.</summary>
public sealed class ItemStretchable : Component
{
    private readonly List<IScaleData> _scalers = [];
    /// <summary>
    /// The layer of the present hold only; one already let go stays in _scalers until it has shrunk
    /// back.
    /// </summary>
    private HeldScaleData? _held;
    /// <summary>
    /// False at first, so StretchByFalling has no effect until ResetStretch has run.
    /// </summary>
    private bool _isFallingScaleEnabled;

    /// <summary>One reason to be of another size.</summary>
    public interface IScaleData
    {
        bool IsCompleted { get; }

        /// <summary>A factor for each axis. Asking for it may move the layer on.</summary>
        Vector3 CurrentValue { get; }
    }

    public static void TryStretchByCurve(SceneObject target, Curve curve, ScaleDims dimension) =>
        target.Get<ItemStretchable>()?.StretchByCurve(curve, dimension);

    /// <summary>Plays the whole curve in the given time.</summary>
    public static void TryStretchByCurveWithDuration(SceneObject target, Curve curve, float duration) =>
        target.Get<ItemStretchable>()?.StretchByCurve(new CurveScaleData(curve, ScaleDims.XY).SetDuration(duration));

    public static void TryStretchByCurveWithDelay(SceneObject target, Curve curve, float delay) =>
        target.Get<ItemStretchable>()?.StretchByCurve(new CurveScaleData(curve, ScaleDims.XY).SetDelay(delay));

    public static void TryScaleCoveredItem(SceneObject target, float value) => target.Get<ItemStretchable>()?.ScaleCoveredItem(value);

    public static void TryRemoveCoveredScaler(SceneObject target) => target.Get<ItemStretchable>()?.RemoveCoveredScalers();

    /// <summary>Back to the plain size, ready to fall.</summary>
    public void ResetStretch()
    {
        _isFallingScaleEnabled = true;
        // Also removes curves that hold their end, which never complete by themselves; a view that
        // has shrunk away becomes visible again this way.
        _scalers.Clear();
        Owner.LocalScale = Vector3.One;
    }

    public void DisableFallingStretch()
    {
        if (!_isFallingScaleEnabled)
            return;
        _isFallingScaleEnabled = false;
        RemoveFallingScale();
        UpdateScale();
    }

    /// <summary>
    /// Leaves LocalScale as it is. OnFrame skips an empty list, so DisableFallingStretch calls
    /// UpdateScale itself to make the change show.
    /// </summary>
    public void RemoveFallingScale() => _scalers.RemoveAll(static scaler => scaler is FallingStretchData);

    /// <summary>Above 1 taller and narrower, below 1 flatter and wider.</summary>
    public void StretchByFalling(float targetScale)
    {
        if (!_isFallingScaleEnabled)
            return;
        // A running spring only gets a new target, so its size and speed carry on without a jump.
        // A second spring would multiply with the first.
        foreach (var scaler in _scalers)
        {
            if (scaler is FallingStretchData { IsCompleted: false } falling)
            {
                falling.NecessaryStretch = targetScale;
                return;
            }
        }
        _scalers.Add(new FallingStretchData(targetScale));
    }

    public void ScaleCoveredItem(float value) => _scalers.Add(new CoveredScaleData(value));

    public void RemoveCoveredScalers()
    {
        foreach (var scaler in _scalers)
        {
            // Only marked here; the next UpdateScale removes them and restores the scale.
            if (scaler is CoveredScaleData covered)
                covered.IsCompleted = true;
        }
    }

    public void StretchByCurve(Curve curve, ScaleDims dimension) => StretchByCurve(new CurveScaleData(curve, dimension));

    public void StretchByCurve(CurveScaleData data)
    {
        _scalers.Add(data);
        // Shows the first value now instead of leaving the old scale until the next OnFrame.
        UpdateScale();
    }

    /// <summary>Lifts it under the player's finger, from this frame on, until it is let go.</summary>
    public void SetHeld(bool isHeld)
    {
        // The old layer is released, not removed, so the view eases back to its size.
        _held?.IsHeld = false;
        _held = null;
        if (!isHeld)
            return;
        _scalers.Add(_held = new HeldScaleData());
        UpdateScale();
    }

    /// <summary>The axes wobble against each other.</summary>
    public void Shake(float shakeFactor, Curve speed, float time) => _scalers.Add(new ShakeScaleData(shakeFactor, speed, time));

    protected override void OnFrame()
    {
        // With no layers the scale is left alone, so other code may set it. When the last layer
        // completes, the list still holds it, so UpdateScale runs once more and writes 1.
        if (_scalers.Count > 0)
            UpdateScale();
    }

    private void UpdateScale()
    {
        var scale = Vector3.One;
        // The index moves on only past a layer that stays, because RemoveAt shifts the next one
        // into the same place.
        for (int i = 0; i < _scalers.Count;)
        {
            if (_scalers[i].IsCompleted)
            {
                _scalers.RemoveAt(i);
                continue;
            }
            scale *= _scalers[i++].CurrentValue;
        }
        Owner.LocalScale = scale;
    }

    /// <summary>A curve over seconds. One that ends at another size than it found holds that: what has shrunk away must not come back.</summary>
    public sealed class CurveScaleData(Curve curve, ScaleDims dimension) : IScaleData
    {
        private const float Unchanged = 0.01f;

        /// <summary>
        /// A curve without keys gets a hugely negative duration and so counts as completed at the
        /// first check.
        /// </summary>
        private readonly float _duration = curve.HasKeys ? curve.End : float.MinValue;
        /// <summary>
        /// A curve that ends at 0 differs from 1 by more than 0.01 and is held; one that ends at
        /// 1.005 is dropped when its time is over.
        /// </summary>
        private readonly bool _holdsItsEnd = curve.HasKeys && MathF.Abs(curve.At(curve.End) - 1) > Unchanged;
        private double _startTime = Time.Now;
        private float _timeScale = 1;

        public bool IsCompleted => !_holdsItsEnd && Time.Now - _startTime > _duration * _timeScale;

        public Vector3 CurrentValue
        {
            get
            {
                // A curve of 0.9 s set to last 0.45 s has a time scale of 0.5, so after 0.225 s it
                // is read at 0.45, its middle.
                float value = curve.At((float)(Time.Now - _startTime) / _timeScale);
                return new Vector3((dimension & ScaleDims.X) != 0 ? value : 1, (dimension & ScaleDims.Y) != 0 ? value : 1, 1);
            }
        }

        public CurveScaleData SetDuration(float duration)
        {
            _timeScale = duration / _duration;
            return this;
        }

        public CurveScaleData SetDelay(float delay)
        {
            // Until the delay is over the elapsed time is negative, so a curve with keys does not
            // complete and is read at times before 0.
            _startTime = Time.Now + delay;
            return this;
        }
    }

    /// <summary>A damped spring between sizes.</summary>
    private sealed class FallingStretchData(float necessaryStretch) : IScaleData
    {
        private const float _minimalVelocity = 0.01f;
        private const float _minimalDelta = 0.01f;
        private const float _maxScale = 1.3f;
        /// <summary>
        /// About 0.77, so the flattest shape is as wide as the tallest is high.
        /// </summary>
        private const float _minScale = 1 / _maxScale;

        private readonly float _velChangeFactor = Configuration.ViewHabits.ItemsScaleVelocityChangeFactor;
        private readonly float _velFadeTime = Configuration.ViewHabits.ItemsScaleVelocityFadeTime;
        private float _currentStretch = 1;
        private float _stretchingVelocity;
        private double _lastTime = Time.Now;

        public float NecessaryStretch { get; set; } = necessaryStretch;

        public bool IsCompleted { get; private set; }

        public Vector3 CurrentValue
        {
            get
            {
                // The upper limit keeps a long pause from flinging the spring; the lower one moves
                // it by at least 0.02 s per reading, even twice within a frame.
                float dt = Math.Clamp((float)(Time.Now - _lastTime), 0.02f, 0.09f);
                _lastTime = Time.Now;
                if (!IsCompleted)
                    Move(dt);
                // Width is the inverse of height, which keeps the area: 1.25 high is 0.8 wide.
                return new Vector3(1 / _currentStretch, _currentStretch, 1);
            }
        }

        private void Move(float dt)
        {
            float missing = NecessaryStretch - _currentStretch;
            // The pull grows with the distance to the target, and drag takes the share dt /
            // _velFadeTime off the speed.
            _stretchingVelocity += missing * _velChangeFactor * dt - _stretchingVelocity / _velFadeTime * dt;
            _currentStretch = Math.Clamp(_currentStretch + _stretchingVelocity * dt, _minScale, _maxScale);
            // Both must be small: a spring that swings through its target is near it but still
            // fast, and one at its turning point is slow but far away.
            if (MathF.Abs(missing) >= _minimalDelta || MathF.Abs(_stretchingVelocity) >= _minimalVelocity)
                return;
            IsCompleted = true;
            // A settled spring shows the plain size and is dropped at the next update; a later
            // StretchByFalling starts a new one from 1.
            _currentStretch = 1;
        }
    }

    private sealed class CoveredScaleData(float value) : IScaleData
    {
        public bool IsCompleted { get; set; }

        public Vector3 CurrentValue { get; } = new(value);
    }

    private sealed class HeldScaleData : IScaleData
    {
        private const float LiftedScale = 1.12f;
        private const float FirstScale = 1.05f;
        private const float Seconds = 0.06f;
        private const float Unseen = 0.004f;

        private readonly FloatSmooth _scale = new(FirstScale, LiftedScale, Seconds, Unseen);

        public bool IsHeld
        {
            // Exact comparison works because the setter assigns this very constant.
            get => _scale.Target == LiftedScale;
            set => _scale.Target = value ? LiftedScale : 1;
        }

        /// <summary>
        /// The size alone would not do, as a held layer could also be near 1; it must have been let
        /// go and be below 1.004.
        /// </summary>
        public bool IsCompleted => !IsHeld && _scale.Current < 1 + Unseen;

        public Vector3 CurrentValue
        {
            get
            {
                _scale.Update(Time.Delta);
                return new Vector3(_scale.Current, _scale.Current, 1);
            }
        }
    }

    private sealed class ShakeScaleData(float shakeFactor, Curve speed, float time) : IScaleData
    {
        private double _lastTime = Time.Now;
        private float _curAnimTime;

        public bool IsCompleted => _curAnimTime > time;

        public Vector3 CurrentValue
        {
            get
            {
                _curAnimTime += (float)(Time.Now - _lastTime);
                _lastTime = Time.Now;
                // The speed curve sets how fast the sine runs and shakeFactor how far it swings:
                // with 0.1 the extremes are 1.1 by 0.9 and 0.9 by 1.1.
                float shake = MathF.Sin(_curAnimTime * speed.At(_curAnimTime) * 50) * shakeFactor;
                return new Vector3(1 + shake, 1 - shake, 1);
            }
        }
    }
}
