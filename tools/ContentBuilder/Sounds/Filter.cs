using System.Runtime.Intrinsics;

namespace ContentBuilder.Sounds;

/// <summary>Lets low frequencies pass, or those around one.</summary>
/// <param name="focus">How narrow it is.</param>
internal sealed class Filter(float focus)
{
    private readonly float _damping = 1 / focus;
    private float _low;
    private float _band;

    public Vector512<float> Below(float frequency, Vector512<float> values) => Pass(frequency, values, isLow: true);

    public Vector512<float> Around(float frequency, Vector512<float> values) => Pass(frequency, values, isLow: false);

    private Vector512<float> Pass(float frequency, Vector512<float> values, bool isLow)
    {
        Span<float> samples = stackalloc float[Vector512<float>.Count];
        values.CopyTo(samples);
        var g = MathF.Tan(MathF.PI * Math.Min(frequency / Synthesizer.Rate, 0.45f));
        var (back, share) = (_damping + g, 1 / (1 + g * (_damping + g)));
        var (low, band) = (_low, _band);
        foreach (ref var sample in samples)
        {
            var high = (sample - back * band - low) * share;
            band += g * high;
            low += g * band;
            sample = isLow ? low : band;
            low += g * band;
            band += g * high;
        }
        (_low, _band) = (low, band);
        return Vector512.Create<float>(samples);
    }
}
