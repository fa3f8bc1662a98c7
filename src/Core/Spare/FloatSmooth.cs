/*
 * Fixes the generic smoother to float and passes its four arguments on unchanged.
 */
namespace Kernova.Utils.Math;

public class FloatSmooth(float current, float target, float timeout, float epsilon)
    : ValueSmooth<float>(current, target, timeout, epsilon);
