namespace Engine;

/// <summary>
/// Turns the signal down where it would be too loud for the speakers. It hears it a few milliseconds ahead, so that it can
/// do that gently.
/// </summary>
internal sealed class Limiter
{
    private const float Loudest = 0.97f;
    private const int Ahead = 256;
    private const float Recovery = 1f / (Mixer.Rate / 4);

    private readonly float[] _delayed = new float[Ahead * 2];
    private readonly float[] _gains = new float[Ahead];
    private double _sum = Ahead;
    private float _gain = 1;
    private float _newest = 1, _older = 1;
    private int _at;

    public Limiter() => Array.Fill(_gains, 1);

    public void Apply(Span<float> buffer)
    {
        for (int i = 0; i + 1 < buffer.Length; i += 2)
        {
            float peak = MathF.Max(MathF.Abs(buffer[i]), MathF.Abs(buffer[i + 1]));
            // What a sample demands counts at least until it has gone out.
            if (_at == 0)
                (_older, _newest) = (_newest, 1);
            if (peak > Loudest)
                _newest = MathF.Min(_newest, Loudest / peak);
            _gain = MathF.Min(MathF.Min(_newest, _older), _gain + Recovery);

            _sum += _gain - (double)_gains[_at];
            _gains[_at] = _gain;
            float heard = (float)(_sum / Ahead);
            (float left, float right) = (_delayed[_at * 2], _delayed[_at * 2 + 1]);
            (_delayed[_at * 2], _delayed[_at * 2 + 1]) = (buffer[i], buffer[i + 1]);
            (buffer[i], buffer[i + 1]) = (left * heard, right * heard);
            _at = (_at + 1) % Ahead;
        }
    }
}
