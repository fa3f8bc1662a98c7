namespace Engine;

/// <summary>
/// One sound on its way into the mix. Every change of its volume, pauses and stops too, takes a moment: jumps would click. The
/// sound goes on meanwhile, also an inaudible one, so that several that began together stay together.
/// </summary>
/// <param name="start">Seconds of the sound that are over already.</param>
internal sealed class MixerLine(Sound sound, bool loops, float volume, float speed, float start) : IDisposable
{
    private const int RampLength = Mixer.Rate / 50;

    private readonly float[] _buffer = new float[4096 / sound.Channels * sound.Channels];
    private readonly float _step = sound.SampleRate * speed / Mixer.Rate;
    private SampleReader? _samples;
    private (float Left, float Right) _last, _next;
    private float _between = 1;
    private int _position, _filled;
    private bool _hasBegun, _hasEnded, _isHeld;
    private float _heard, _aim, _change;
    private int _untilAim;

    /// <summary>Set by the game, read by the speakers' thread.</summary>
    public volatile float Volume = volume;

    public volatile bool IsPaused;

    public volatile bool IsStopped;

    /// <returns>False when nothing follows any more.</returns>
    public bool AddTo(Span<float> buffer)
    {
        bool isHeld = IsStopped || IsPaused;
        if (isHeld && !_hasBegun)
            return !IsStopped;
        float aim = isHeld ? 0 : Volume;
        // What goes round, or is over in part, may begin in the middle of a wave.
        if (!_hasBegun && !loops && start == 0)
            _heard = aim;
        else if (aim != _aim || isHeld != _isHeld)
            (_untilAim, _change) = (RampLength, (aim - _heard) / RampLength);
        (_hasBegun, _isHeld, _aim) = (true, isHeld, aim);
        for (int i = 0; i + 1 < buffer.Length; i += 2)
        {
            if (_untilAim > 0)
                _heard = --_untilAim == 0 ? _aim : _heard + _change;
            else if (isHeld)
                return !IsStopped;
            if (!Advance())
                return false;
            buffer[i] += (_last.Left + (_next.Left - _last.Left) * _between) * _heard;
            buffer[i + 1] += (_last.Right + (_next.Right - _last.Right) * _between) * _heard;
        }
        return true;
    }

    public void Dispose() => _samples?.Dispose();

    private SampleReader Open()
    {
        var samples = sound.Read();
        int passed = (int)(start * sound.SampleRate) * sound.Channels;
        while (passed > 0 && samples.Read(_buffer, Math.Min(passed, _buffer.Length)) is > 0 and int read)
            passed -= read;
        return samples;
    }

    private bool Advance()
    {
        _between += _step;
        while (_between >= 1)
        {
            _between -= 1;
            _last = _next;
            if (!ReadNext())
                return false;
        }
        return true;
    }

    private bool ReadNext()
    {
        if (_position >= _filled && !Fill())
        {
            // One more step down to silence, then the sound is over.
            _next = default;
            return !_hasEnded & (_hasEnded = true);
        }
        _next = sound.Channels == 1
            ? (_buffer[_position], _buffer[_position])
            : (_buffer[_position], _buffer[_position + 1]);
        _position += sound.Channels;
        return true;
    }

    private bool Fill()
    {
        _position = 0;
        // Opened only here, on the speakers' thread: the game's frame doesn't wait for it.
        _samples ??= Open();
        _filled = _samples.Read(_buffer, _buffer.Length);
        if (_filled > 0 || !loops)
            return _filled > 0;
        _samples.Rewind();
        _filled = _samples.Read(_buffer, _buffer.Length);
        return _filled > 0;
    }
}
