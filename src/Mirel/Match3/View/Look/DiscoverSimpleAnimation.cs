namespace Match3.ECS.View;

/// <summary>Two pulses that draw the eye to a booster which has just come onto the board. It may move on meanwhile.</summary>
public sealed class DiscoverSimpleAnimation : Component
{
    private const float animDuration = 0.9f;
    private const float DepthInFront = -0.1f;
    private static readonly Curve Pulses = new(
        new(0, 1, 0, 3.5f), new(0.225f, 1.4f), new(0.45f, 1, -2.1f, 2.1f), new(0.675f, 1.2f), new(animDuration, 1, -0.7f));

    private float _time;

    protected override void OnStart()
    {
        SetDepth(DepthInFront);
        ItemStretchable.TryStretchByCurve(Owner, Pulses, ScaleDims.XY);
    }

    protected override void OnFrame()
    {
        _time += Time.Delta;
        if (_time <= animDuration)
            return;
        SetDepth(0);
        Destroy();
    }

    private void SetDepth(float depth)
    {
        if (Get<IItemPlacement>() is { } placement)
            placement.Position = placement.Position with { Z = depth };
    }
}
