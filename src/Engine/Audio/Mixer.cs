namespace Engine;

/// <summary>
/// Adds all sounds up to one stereo signal that never goes beyond what speakers can play. The speakers read it on a thread
/// of their own; a game without speakers can be listened to as well.
/// </summary>
public sealed class Mixer
{
    /// <summary>Samples of each side in a second.</summary>
    public const int Rate = 44100;

    /// <summary>Only for whoever reads. Opening a file takes the speakers' thread a while, and the game doesn't wait for it.</summary>
    private readonly List<MixerLine> _lines = [];

    private readonly List<MixerLine> _added = [];
    private readonly Limiter _limiter = new();

    /// <summary>The next part of the signal. Left and right take turns.</summary>
    public void Read(Span<float> buffer)
    {
        buffer.Clear();
        TakeAdded();
        int kept = 0;
        for (int i = 0; i < _lines.Count; i++)
        {
            if (AddTo(buffer, _lines[i]))
                _lines[kept++] = _lines[i];
            else
                _lines[i].Dispose();
        }
        _lines.RemoveRange(kept, _lines.Count - kept);
        _limiter.Apply(buffer);
    }

    internal MixerLine Play(Sound sound, bool loops, float volume, bool isPaused, float speed, float start)
    {
        sound.Prepare();
        var line = new MixerLine(sound, loops, volume, speed, start) { IsPaused = isPaused };
        lock (_added)
            _added.Add(line);
        return line;
    }

    /// <summary>Once nobody reads any more.</summary>
    internal void Clear()
    {
        TakeAdded();
        foreach (var line in _lines)
            line.Dispose();
        _lines.Clear();
    }

    private void TakeAdded()
    {
        lock (_added)
        {
            _lines.AddRange(_added);
            _added.Clear();
        }
    }

    /// <summary>A damaged sound breaks off; nobody could catch what it throws on the thread of the speakers.</summary>
    private static bool AddTo(Span<float> buffer, MixerLine line)
    {
        try
        {
            return line.AddTo(buffer);
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            return false;
        }
    }
}
