using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>A button grows in and waits to be pressed.</summary>
public sealed class SectionMatch3ButtonTutorial : WindowSection<ButtonTutorial>
{
    private const float Hidden = 0.001f;

    [Authored] private SceneObject _buttonTransform;
    [Authored] private Curve _showButtonAnimation = Curve.EaseInOut;

    /// <summary>In seconds.</summary>
    [Authored] private float _showTime = 0.8f;

    private double _startTime;
    private Action? _clickAction;

    public override bool IsSelfAttachable => true;

    public override void InitWith(ButtonTutorial? setup)
    {
        (_startTime, _clickAction) = (Time.RealNow, setup?.Action);
        _buttonTransform.LocalScale = new Vector3(Hidden);
        base.InitWith(setup);
    }

    /// <summary>The player would rather not.</summary>
    public override void OnBackButtonPressed() => Close();

    /// <summary>Bound to the button.</summary>
    public void OnButtonClick()
    {
        Once.Tell(ref _clickAction);
        Close();
    }

    protected override void OnFrame()
    {
        float part = MathF.Min(1, (float)(Time.RealNow - _startTime) / _showTime);
        _buttonTransform.LocalScale = new Vector3(MathF.Max(Hidden, _showButtonAnimation.At(part)));
    }
}
