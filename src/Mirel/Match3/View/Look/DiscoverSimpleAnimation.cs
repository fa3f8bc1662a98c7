using System.Numerics;
using Engine;

namespace Match3.ECS.View;

/// <summary>Two pulses that draw the eye to a booster which has just come onto the board.</summary>
public sealed class DiscoverSimpleAnimation : Component
{
    private const float animDuration = 0.9f;

    private Vector3 _startScale, _startPosition;
    private float _time;

    protected override void OnStart()
    {
        (_startScale, _startPosition) = (Owner.LocalScale, Owner.LocalPosition);
        Owner.LocalPosition += new Vector3(0, 0, -0.1f);
    }

    protected override void OnFrame()
    {
        _time += Time.Delta;
        float part = _time / animDuration;
        if (part > 1)
        {
            (Owner.LocalScale, Owner.LocalPosition) = (_startScale, _startPosition);
            Destroy();
            return;
        }
        Owner.LocalScale = _startScale * (1 + (0.5f - 0.4f * part) * MathF.Abs(MathF.Sin(MathF.Tau * part)));
    }
}
