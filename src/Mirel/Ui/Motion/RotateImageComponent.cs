namespace Kernova.UI;

/// <summary>Turns a picture step by step, as waiting signs do.</summary>
public sealed class RotateImageComponent : Component
{
    private Image? _img;
    private float _step;
    private int _speed;
    private float _currAngle;
    private int _currTime;

    /// <param name="step">In degrees, clockwise.</param>
    /// <param name="speed">Frames between two steps.</param>
    public void Init(float step, int speed) => (_img, _step, _speed) = (Get<Image>(), step, speed);

    protected override void OnFrame()
    {
        if (!_img.IsAlive() || ++_currTime <= _speed)
            return;
        _currTime = 0;
        _currAngle -= _step;
        _img.Owner.Angles = new Vector3(0, 0, _currAngle);
    }
}
