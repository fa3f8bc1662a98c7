namespace Kernova.UI;

/// <summary>Ways from one value to another.</summary>
public static class Mathfx
{
    /// <summary>Also beyond both ends.</summary>
    public static float Lerp(float start, float end, float t) => start * (1 - t) + end * t;

    /// <summary>Slow at both ends.</summary>
    public static float Hermite(float start, float end, float t) => Inside(start, end, t * t * (3 - 2 * t));

    /// <summary>Slow at the end.</summary>
    public static float Sinerp(float start, float end, float t) => Inside(start, end, MathF.Sin(t * MathF.PI / 2));

    /// <summary>Slow at the start.</summary>
    public static float Coserp(float start, float end, float t) => Inside(start, end, 1 - MathF.Cos(t * MathF.PI / 2));

    /// <summary>Swings beyond the end and back.</summary>
    public static float Berp(float start, float end, float t)
    {
        t = Math.Clamp(t, 0, 1);
        float swing = MathF.Sin(t * MathF.PI * (0.2f + 2.5f * t * t * t)) * MathF.Pow(1 - t, 2.2f);
        return start + (end - start) * (t + swing) * (1 + 1.2f * (1 - t));
    }

    /// <summary>How far x has come from min to max, slow at both ends.</summary>
    public static float SmoothStep(float x, float min, float max)
    {
        float part = max > min ? (Math.Clamp(x, min, max) - min) / (max - min) : 0;
        return part * part * (3 - 2 * part);
    }

    /// <summary>Jumps that get lower.</summary>
    public static float Bounce(float x) => MathF.Abs(MathF.Sin(6.28f * (x + 1) * (x + 1)) * (1 - x));

    public static bool Approx(float value, float about, float range) => MathF.Abs(value - about) < range;

    public static bool Approx(Vector3 value, Vector3 about, float range) => Vector3.DistanceSquared(value, about) < range * range;

    /// <summary>Between two angles in degrees, the short way round.</summary>
    public static float Clerp(float start, float end, float t)
    {
        float way = end - start;
        return start + (way > 180 ? way - 360 : way < -180 ? way + 360 : way) * t;
    }

    /// <summary>On the line through both points.</summary>
    public static Vector3 NearestPoint(Vector3 lineStart, Vector3 lineEnd, Vector3 point) => Along(lineStart, lineEnd, point, isInside: false);

    /// <summary>On the line between both points.</summary>
    public static Vector3 NearestPointStrict(Vector3 lineStart, Vector3 lineEnd, Vector3 point) => Along(lineStart, lineEnd, point, isInside: true);

    private static float Inside(float start, float end, float t) => Lerp(start, end, Math.Clamp(t, 0, 1));

    private static Vector3 Along(Vector3 start, Vector3 end, Vector3 point, bool isInside)
    {
        var way = end - start;
        float part = way == Vector3.Zero ? 0 : Vector3.Dot(point - start, way) / way.LengthSquared();
        return start + way * (isInside ? Math.Clamp(part, 0, 1) : part);
    }
}
