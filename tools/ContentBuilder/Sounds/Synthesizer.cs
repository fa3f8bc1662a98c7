using Engine;

namespace ContentBuilder.Sounds;

/// <summary>Plays a score into samples, left and right.</summary>
public static class Synthesizer
{
    public const int Rate = Mixer.Rate;

    /// <summary>Mean level of a sound's loudest moment at volume 1.</summary>
    private const float Loud = 0.2f;

    /// <summary>Seconds after which nothing is heard of what rang in a room.</summary>
    private const int Echo = 4;

    /// <returns>The sound in each of its intensities.</returns>
    public static IEnumerable<float[][]> Render(Score score)
    {
        var loops = score.LoopLength > 0;
        var end = score.Notes.Max(static note => note.End);
        var length = (int)((loops ? score.LoopLength : end + score.Room * 3) * Rate);
        var space = Math.Max(length, (int)(end * Rate) + 2 * NotePlayer.Together);
        float[][] played = [new float[space], new float[space]];
        for (var intensity = 1; intensity <= score.Intensities; intensity++)
        {
            foreach (var (i, note) in score.Notes.Index().Where(entry => entry.Item.Intensity == intensity))
                Play(note, played, seed: i);
            yield return Finish(score, played, length, loops);
        }
    }

    private static void Play(Note note, float[][] sound, int seed)
    {
        var voice = note.Voice;
        if (voice.Spread == 0)
        {
            var angle = (voice.Pan + 1) * MathF.PI / 4;
            new NotePlayer(note, 1, seed).Play(sound, MathF.Cos(angle), MathF.Sin(angle));
            return;
        }
        new NotePlayer(note, MathF.Pow(2, -voice.Spread / 2400), seed).Play(sound, 0.9f, 0.3f);
        new NotePlayer(note, MathF.Pow(2, voice.Spread / 2400), seed + 7919).Play(sound, 0.3f, 0.9f);
    }

    /// <param name="played">The notes alone; of music they may go on beyond its end, and then lie over its beginning.</param>
    private static float[][] Finish(Score score, float[][] played, int length, bool loops)
    {
        float[][] sound = [played[0][..length], played[1][..length]];
        var room = new Room(score.Room);
        if (loops)
        {
            for (var i = length; i < played[0].Length; i++)
            {
                sound[0][i % length] += played[0][i];
                sound[1][i % length] += played[1][i];
            }
            // The end of the music already rings in its beginning.
            var last = Math.Min(Echo * Rate, length);
            room.Fill([sound[0][^last..], sound[1][^last..]]);
        }
        room.Fill(sound);
        Level(sound, score.Volume, loops);
        if (loops)
            return sound;
        sound = CutSilence(sound);
        FadeOut(sound);
        return sound;
    }

    private static float[][] CutSilence(float[][] sound)
    {
        const float silence = 0.001f;
        var end = sound.Max(static side => Array.FindLastIndex(side, static value => MathF.Abs(value) > silence)) + 1;
        return [.. sound.Select(side => side[..end])];
    }

    private static void FadeOut(float[][] sound)
    {
        const int length = Rate / 40;
        foreach (var side in sound)
            for (var i = 1; i <= Math.Min(length, side.Length); i++)
                side[^i] *= (i - 1) / (float)length;
    }

    /// <summary>Makes single sounds equally loud, so that only their volume tells them apart; loud peaks are pressed together instead of cut off.</summary>
    private static void Level(float[][] sound, float volume, bool isMusic)
    {
        var gain = isMusic ? volume : volume * Loud / Math.Max(Loudest(sound), 1e-4f);
        foreach (var side in sound)
            for (var i = 0; i < side.Length; i++)
                side[i] = Tanh(side[i] * gain);
    }

    /// <summary>Quicker than the one of MathF, and as good to the ear.</summary>
    private static float Tanh(float value) => 1 - 2 / (MathF.Exp(value * 2) + 1);

    /// <summary>The mean level of the loudest moment.</summary>
    private static float Loudest(float[][] sound)
    {
        const int moment = Rate / 20;
        var loudest = 0f;
        for (var start = 0; start < sound[0].Length; start += moment)
        {
            var sum = 0f;
            for (var i = start; i < Math.Min(start + moment, sound[0].Length); i++)
                sum += sound[0][i] * sound[0][i] + sound[1][i] * sound[1][i];
            loudest = Math.Max(loudest, MathF.Sqrt(sum / moment / 2));
        }
        return loudest;
    }
}
