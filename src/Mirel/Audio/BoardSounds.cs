namespace Match3;

/// <summary>Who makes the board heard.</summary>
public interface IBoardSounds
{
    /// <summary>How tense the music is: 0 to 2.</summary>
    int MusicStage { get; set; }

    void Play(M3SoundEnum sound);
}

/// <summary>The rules only say what is to be heard. Runs without a window stay silent.</summary>
public static class BoardSounds
{
    public static IBoardSounds Player { get; set; } = new Silence();

    /// <summary>One that fails stops nothing of what it goes with.</summary>
    public static void Play(M3SoundEnum sound) => EngineLog.Guard(sound, static sound => Player.Play(sound));

    public sealed class Silence : IBoardSounds
    {
        public int MusicStage { get; set; }

        public void Play(M3SoundEnum sound)
        {
        }
    }
}
