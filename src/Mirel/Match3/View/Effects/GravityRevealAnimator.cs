namespace Match3.ECS.View;

/// <summary>An arrow that slides a little the way that things fall, and fades.</summary>
public sealed class GravityRevealAnimator : Component
{
    private const float Way = 0.25f;

    [Authored] private SpriteRenderer _render;

    private float _totalTime, _timer;

    protected override void OnEnabled()
    {
        (_timer, _totalTime) = (0, Configuration.ViewHabits.WindRevealing.LifeTime);
        Show();
    }

    protected override void OnFrame()
    {
        _timer += Time.Delta;
        Show();
    }

    private void Show()
    {
        float part = Math.Clamp(_timer / _totalTime, 0, 1);
        _render.Alpha = 1 - MathF.Abs(2 * part - 1);
        _render.Owner.LocalPosition = new Vector3(0, Way * (1 - part), 0);
    }
}
