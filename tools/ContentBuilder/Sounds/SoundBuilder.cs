using Engine;

namespace ContentBuilder.Sounds;

public static class SoundBuilder
{
    /// <summary>Music of several intensities becomes a file for each: NAME-1, NAME-2, …</summary>
    public static void Build(string file, IReadOnlyList<string> voices, string name, Written written)
    {
        var score = Score.Read(file, voices.SelectMany(Score.ReadVoices).ToDictionary());
        foreach (var (i, sound) in Synthesizer.Render(score).Index())
        {
            using var samples = written.Create((score.Intensities > 1 ? $"{name}-{i + 1}" : name) + SoundFile.Extension);
            SoundWriter.Write(sound, samples);
        }
    }
}
