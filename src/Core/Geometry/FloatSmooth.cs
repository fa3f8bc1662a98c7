namespace Kernova.Utils.Math;

/// <summary>A number that glides to its target.</summary>
public class FloatSmooth(float current, float target, float timeout, float epsilon) : ValueSmooth<float>(current, target, timeout, epsilon);
