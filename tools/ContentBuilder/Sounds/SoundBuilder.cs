namespace ContentBuilder.Sounds;

public static class SoundBuilder
{
    /// <summary>Music of several intensities becomes a file for each: NAME-1, NAME-2, …</summary>
    public static void Build(string file, IReadOnlyList<string> voices, string name, Written written)
    {
        var score = Score.Read(file, voices.SelectMany(Score.ReadVoices).ToDictionary());
        Parallel.ForEach(Synthesizer.Render(score).Index(), entry =>
        {
            using var ogg = written.Create(score.Intensities > 1 ? $"{name}-{entry.Index + 1}.ogg" : $"{name}.ogg");
            OggFile.Write(entry.Item, score.LoopLength > 0, ogg);
        });
    }
}
