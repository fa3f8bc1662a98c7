namespace Match3.ECS.View;

/// <summary>The candle in a lantern, as high as the part of the gems that are still to come.</summary>
public sealed class CandleView : Component
{
    private const float ChangeHeightDuration = 0.5f;
    private const float StartBottomPartScaleY = 1.6f, EndBottomPartScaleY = 0.1f;
    private const float StartTopPartY = -0.2f, EndTopPartY = -0.45f;

    [Authored] private Particles _fireEffect;
    [Authored] private List<SpriteRenderer> _lighting = [];

    /// <summary>The wax.</summary>
    [Authored] private SpriteRenderer _bottomPart;

    /// <summary>The wick.</summary>
    [Authored] private SpriteRenderer _topPart;

    private int _lives;

    public void Init(int lives)
    {
        _lives = lives;
        Reset();
    }

    public void Reset()
    {
        _bottomPart.Owner.LocalScale = _bottomPart.Owner.LocalScale with { Y = StartBottomPartScaleY };
        _topPart.Owner.LocalPosition = _topPart.Owner.LocalPosition with { Y = StartTopPartY };
    }

    public void SetHeightAnimated(int value)
    {
        float part = (float)value / _lives;
        Tween.MoveY(_topPart.Owner, float.Lerp(EndTopPartY, StartTopPartY, part), ChangeHeightDuration);
        var scale = _bottomPart.Owner.LocalScale with { Y = float.Lerp(EndBottomPartScaleY, StartBottomPartScaleY, part) };
        Tween.Scale(_bottomPart.Owner, scale, ChangeHeightDuration);
    }

    public void SetLight()
    {
        _fireEffect.Emits = true;
        foreach (var glow in _lighting)
            glow.Enabled = true;
    }
}
