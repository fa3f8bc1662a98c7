namespace Kernova.UI;

/// <summary>A wave that runs outwards and bends what lies behind it. The material has to bend.</summary>
public sealed class DistortionEffectComponent : Component
{
    private const string Intensity = "_Intensity";

    /// <summary>How strongly it bends, over its time from 0 to 1.</summary>
    [Authored] private Curve _distortionCurve = Curve.Linear;

    [Authored] private Curve _scaleCurve = Curve.Linear;
    [Authored] private float _effectTime = 1;
    [Authored] private float _effectIntensity = 1;
    [Authored] private float _effectRadiusCf = 1;

    /// <summary>Each time that its object appears.</summary>
    [Authored] private bool _playOnAwake;

    [Authored] private bool _destroyWhenComplete;

    private float _timer;
    private bool _isLooping;
    private bool _isStopped;

    public void PlayOnce()
    {
        _isLooping = false;
        Play();
    }

    /// <summary>A second wave follows the first.</summary>
    public void PlayInLoop()
    {
        _isLooping = true;
        Play();
    }

    public void Play()
    {
        (_timer, _isStopped) = (0, false);
        Get<Graphic>()?.Enabled = true;
        Show(0);
    }

    public void Stop()
    {
        _isStopped = true;
        Get<Graphic>()?.Enabled = false;
    }

    protected override void OnCreated() => Stop();

    protected override void OnEnabled()
    {
        if (_playOnAwake)
            PlayOnce();
    }

    protected override void OnFrame()
    {
        if (_isStopped)
            return;
        _timer += Time.RealDelta;
        if (_effectTime <= 0 || _timer < _effectTime)
            Show(_effectTime > 0 ? _timer / _effectTime : 0);
        else if (_destroyWhenComplete)
            Owner.Destroy();
        else if (_isLooping)
            PlayOnce();
        else
            Stop();
    }

    private void Show(float progress)
    {
        Owner.LocalScale = new Vector3(_scaleCurve.At(progress) * _effectRadiusCf);
        Get<Graphic>()?.OwnMaterial.SetFloat(Intensity, _distortionCurve.At(progress) * _effectIntensity);
    }
}
