/*
 * Adds reverberation to both sides in place. Fill mixes them to one signal and sends it through
 * two Sides, each of which sums its echoes and passes the sum through its smears in turn. The
 * delay lines keep their content between calls, so Synthesizer can first fill a copy of a loop's
 * end and have it ring in the beginning.
 */
namespace ContentBuilder.Sounds;

/// <summary>A soft hall around the sound: echoes that feed back into themselves and are smeared until they can't be told apart.</summary>
public sealed class Room(float amount)
{
    private readonly Side _left = new(0);
    /// <summary>
    /// Every delay is 23 samples longer than on the left, so the two sides echo differently.
    /// </summary>
    private readonly Side _right = new(23);

    public void Fill(float[][] sound)
    {
        for (var i = 0; i < sound[0].Length; i++)
        {
            var both = (sound[0][i] + sound[1][i]) * 0.5f;
            sound[0][i] += _left.Next(both) * amount;
            sound[1][i] += _right.Next(both) * amount;
        }
    }

    private sealed class Side(int offset)
    {
        private readonly Echo[] _echoes = [.. new[] { 1557, 1617, 1491, 1422, 1277, 1356 }.Select(length => new Echo(length + offset))];
        private readonly Smear[] _smears = [.. new[] { 225, 556, 441 }.Select(length => new Smear(length + offset))];

        public float Next(float value)
        {
            var sum = 0f;
            foreach (var echo in _echoes)
                sum += echo.Next(value);
            foreach (var smear in _smears)
                sum = smear.Next(sum);
            return sum * 0.35f;
        }
    }

    private sealed class Echo(int length)
    {
        private readonly float[] _line = new float[length];
        private int _at;
        private float _dull;

        public float Next(float value)
        {
            var heard = _line[_at];
            _dull = heard * 0.65f + _dull * 0.35f;
            // The feedback stays below 1, so echoes die away: a lone 1 comes back as 1, then as
            // 0.65 * 0.82 = 0.533.
            _line[_at] = value + _dull * 0.82f;
            _at = _at + 1 < _line.Length ? _at + 1 : 0;
            return heard;
        }
    }

    private sealed class Smear(int length)
    {
        private readonly float[] _line = new float[length];
        private int _at;

        public float Next(float value)
        {
            var heard = _line[_at];
            _line[_at] = value + heard * 0.5f;
            _at = _at + 1 < _line.Length ? _at + 1 : 0;
            // A lone 1 gives -1 at once, then 1, 0.5, 0.25 and so on, one line length apart.
            return heard - value;
        }
    }
}
