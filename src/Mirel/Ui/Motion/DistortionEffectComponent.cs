namespace Kernova.UI;

/// <summary>A wave that runs outwards and bends what lies behind it, each time that its object appears. The material has to bend.</summary>
public sealed class DistortionEffectComponent : Component
{
    private const string Intensity = "_Intensity";

    /// <summary>How strongly it bends, over its time from 0 to 1.</summary>
    [Authored] private Curve _distortionCurve = Curve.Linear;

    [Authored] private Curve _scaleCurve = Curve.Linear;
    [Authored] private float _effectTime = 1;
    [Authored] private float _effectIntensity = 1;
    [Authored] private float _effectRadiusCf = 1;

    /// <summary>A second wave follows the first.</summary>
    [Authored] private bool _playInLoop;

    private float _timer;
    private bool _isLooping;

    protected override void OnEnabled() => Play(_playInLoop);

    protected override void OnFrame()
    {
        if (_timer >= _effectTime)
            return;
        _timer += Time.RealDelta;
        if (_timer < _effectTime)
            Show(_timer / _effectTime);
        else if (_isLooping)
            Play(isLooping: false);
        else
            Get<Graphic>()?.Enabled = false;
    }

    private void Play(bool isLooping)
    {
        (_timer, _isLooping) = (0, isLooping);
        Get<Graphic>()?.Enabled = true;
        Show(0);
    }

    private void Show(float progress)
    {
        Owner.LocalScale = new Vector3(_scaleCurve.At(progress) * _effectRadiusCf);
        Get<Graphic>()?.OwnMaterial.SetFloat(Intensity, _distortionCurve.At(progress) * _effectIntensity);
    }
}
