namespace Engine;

/// <summary>How a motion spreads over its time. In starts slowly, Out arrives slowly.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    /// <summary>The progress of a motion at x from 0 to 1; exact at both ends, and some kinds swing beyond them.</summary>
    public static float At(this Ease ease, float x)
    {
        if (x <= 0)
            return 0;
        if (x >= 1)
            return 1;
        if (ease == Ease.Linear)
            return x;
        // After Linear the values come in threes, one family after another.
        int family = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(family, x),
            1 => 1 - In(family, 1 - x),
            _ => x < 0.5f ? In(family, 2 * x) / 2 : 1 - In(family, 2 - 2 * x) / 2,
        };
    }

    private static float In(int family, float x) => family switch
    {
        0 => 1 - MathF.Cos(x * MathF.PI / 2),
        1 => x * x,
        2 => x * x * x,
        3 => x * x * x * x,
        4 => x * x * x * x * x,
        5 => MathF.Pow(2, 10 * x - 10) - (1 - x) / 1024,
        6 => 1 - MathF.Sqrt(1 - x * x),
        7 => x * x * (2.70158f * x - 1.70158f),
        8 => -MathF.Pow(2, 10 * x - 10) * MathF.Sin((10 * x - 10.75f) * (2 * MathF.PI / 3)),
        _ => 1 - Bounce(1 - x),
    };

    private static float Bounce(float x)
    {
        const float height = 7.5625f;
        float middle = x < 1 / 2.75f ? 0 : x < 2 / 2.75f ? 1.5f / 2.75f : x < 2.5f / 2.75f ? 2.25f / 2.75f : 2.625f / 2.75f;
        float floor = x < 1 / 2.75f ? 0 : x < 2 / 2.75f ? 0.75f : x < 2.5f / 2.75f ? 0.9375f : 0.984375f;
        return height * (x - middle) * (x - middle) + floor;
    }
}
