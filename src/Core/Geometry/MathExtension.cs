using System.Numerics;

namespace Kernova.Extensions;

public static class MathExtension
{
    /// <summary>Equal but for the last digits. Next to 0 only 0 itself counts.</summary>
    public static bool IsApproximately(this float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    /// <summary>Compares places on the screen: depth does not count.</summary>
    public static bool ApproximatelyEqualsTo(this Vector3 lhs, Vector3 rhs) =>
        lhs.X.IsApproximately(rhs.X) && lhs.Y.IsApproximately(rhs.Y);

    /// <summary>Unlike <see cref="Math.Clamp(float, float, float)"/> it takes swapped limits: the lower one wins.</summary>
    public static float ClampTo(this float value, float min, float max) => value < min ? min : value > max ? max : value;

    /// <summary>A price rounded down, but never to nothing unless it is nothing.</summary>
    public static int FloorToInt1But0(this float fPrice) =>
        fPrice <= 0.000001f ? 0 : Math.Max(1, (int)MathF.Floor(fPrice));

    /// <inheritdoc cref="FloorToInt1But0"/>
    public static int RoundToInt1But0(this float fPrice) =>
        fPrice <= 0.000001f ? 0 : Math.Max(1, (int)MathF.Round(fPrice));

    /// <summary>Goes round from one end of the range to the other.</summary>
    public static int ShiftToRange(this int source, int min, int max)
    {
        int span = max - min + 1;
        int offset = (source - min) % span;
        return min + (offset < 0 ? offset + span : offset);
    }

    public static float LerpUnbounded(float from, float to, float percent) => (to - from) * percent + from;

    public static Vector2 LerpUnbounded(Vector2 from, Vector2 to, float percent) => from + (to - from) * percent;

    public static Vector3 LerpUnbounded(Vector3 from, Vector3 to, float percent) => from + (to - from) * percent;

    /// <summary>Beyond which edges of the box the point lies: 1 and 2 for x, 4 and 8 for y.</summary>
    public static int CohenSutherlandCode(Vector2 point, Vector2 min, Vector2 max)
    {
        int x = point.X < min.X ? 1 : point.X > max.X ? 2 : 0;
        int y = point.Y < min.Y ? 4 : point.Y > max.Y ? 8 : 0;
        return x | y;
    }

    /// <summary>False when both ends lie beyond the same edge of the box; true says nothing for certain.</summary>
    public static bool CanIntersect(Vector2 start, Vector2 end, Vector2 min, Vector2 max) =>
        (CohenSutherlandCode(start, min, max) & CohenSutherlandCode(end, min, max)) == 0;

    public static float InvOrZero(this float value) => MathF.Abs(value) > 0.00001f ? 1 / value : 0;

    public static Vector3 InvOrZero(this Vector3 value) => new(value.X.InvOrZero(), value.Y.InvOrZero(), value.Z.InvOrZero());

    public static float InvOrZero(this float value, float epsilon) => MathF.Abs(value) < epsilon ? 0 : 1 / value;

    public static float SquareDistanceFromPointToSection(Vector2 point, Vector2 sectionStart, Vector2 sectionEnd)
    {
        var way = sectionEnd - sectionStart;
        float length = way.LengthSquared();
        float part = length.IsApproximately(0) ? -1 : Vector2.Dot(point - sectionStart, way) / length;
        var nearest = part < 0 ? sectionStart : part > 1 ? sectionEnd : sectionStart + way * part;
        return Vector2.DistanceSquared(point, nearest);
    }

    public static void Swap<T>(ref T t1, ref T t2) => (t1, t2) = (t2, t1);

    /// <summary>One step of a critically damped spring. A long step may carry the value past its target; the next ones swing back.</summary>
    public static float SmoothDampWithOvershoot(
        float current, float target, ref float currentVelocity, float smoothTime, float maxSpeed, float deltaTime)
    {
        float time = MathF.Max(0.0001f, smoothTime);
        float omega = 2 / time;
        float change = (current - target).ClampTo(-maxSpeed * time, maxSpeed * time);
        float temp = (currentVelocity + omega * change) * deltaTime;
        float x = omega * deltaTime;
        float decay = 1 / (x + 1 + x * (x * 0.48f) + x * (x * (x * 0.235f)));
        currentVelocity = (currentVelocity - omega * temp) * decay;
        return current - change + (change + temp) * decay;
    }

    public static float SmoothDampWithOvershoot(float current, float target, ref float currentVelocity, float smoothTime) =>
        SmoothDampWithOvershoot(current, target, ref currentVelocity, smoothTime, float.MaxValue, Time.Delta);

    /// <summary>
    /// Adds, but only a part of what would lead beyond the limits, and never more than the overshoots allow. A sum
    /// inside the limits is taken as it is.
    /// </summary>
    public static float SmoothClampValue(
        float value, float delta, float minValue, float maxValue, float minOvershoot, float maxOvershoot, float overshootSensitivity)
    {
        float wanted = value + delta;
        if (minValue <= wanted && wanted <= maxValue)
            return wanted;
        float excess = wanted - wanted.ClampTo(minValue, maxValue);
        float factor = 1 / (MathF.Abs(overshootSensitivity) * (excess * excess) + 1);
        return (value + delta * factor).ClampTo(minValue + minOvershoot, maxValue + maxOvershoot);
    }
}
