namespace Mirel.Audio;

/// <summary>Tells the first of several calls that follow each other quickly from the rest.</summary>
public sealed class AudioSequencer : MBSingleton<AudioSequencer>
{
    private const float SEQUENCE_INTERRUPTION_TIME = 1;

    private readonly Dictionary<int, float> _sequences = [];

    public bool IsStartingSequence(int sequenceId)
    {
        bool isStarting = !_sequences.ContainsKey(sequenceId);
        _sequences[sequenceId] = SEQUENCE_INTERRUPTION_TIME;
        return isStarting;
    }

    protected override void OnFrame()
    {
        foreach (int id in _sequences.Keys)
        {
            if ((_sequences[id] -= Time.Delta) <= 0)
                _sequences.Remove(id);
        }
    }
}
