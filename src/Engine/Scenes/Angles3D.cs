/*
 * Converts Euler angles in degrees to quaternions and back; what From returns describes the same
 * orientation, but not always with the angles that went in.
 */
namespace Engine;

/// <summary>Euler angles in degrees to rotations and back: about z first, then x, then y.</summary>
public static class Angles3D
{
    public static Quaternion ToRotation(Vector3 degrees)
    {
        var radians = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    public static Quaternion AboutZ(float degrees)
    {
        // A quaternion holds half the angle, so 90 degrees gives the sine and cosine of 45.
        var (sin, cos) = MathF.SinCos(degrees * (MathF.PI / 360));
        return new Quaternion(0, 0, sin, cos);
    }

    /// <summary>Each angle from 0 up to 360.</summary>
    public static Vector3 From(Quaternion q)
    {
        float sinX = 2 * (q.W * q.X - q.Y * q.Z);
        Vector3 radians;
        // Near x = ±90 the turns about y and z merge, so z becomes 0 and y takes both.
        if (MathF.Abs(sinX) > 0.99999f)
        {
            radians = new Vector3(MathF.CopySign(MathF.PI / 2, sinX), 2 * MathF.Atan2(q.Y, q.W), 0);
        }
        else
        {
            radians = new Vector3(
                MathF.Asin(sinX),
                MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
        }
        var degrees = radians * (180 / MathF.PI);
        return new Vector3(Turn(degrees.X), Turn(degrees.Y), Turn(degrees.Z));
    }

    private static float Turn(float degrees) => degrees < 0 ? degrees + 360 : degrees;
}
