/*
 * Shows skeletal animation and easing curves. Fill either lays out one animation as a sheet of
 * still poses, when the command line asks for it, or starts the live page: a character whose
 * routine plays one animation after another with computed sounds at its marked moments, and a
 * column of stars, each swinging with its own easing. The live parts run as endless routines that
 * wait on playbacks and tweens.
 */
using System.Numerics;

namespace Gallery;

/// <summary>Ilvie goes through her animations; a row of stars shows easings. With `--show clap` one of hers is laid out pose by pose.</summary>
internal static class MotionPage
{
    private static readonly string[] Turns = ["idle", "talk", "cast", "idle", "clap"];

    public static void Fill(Game game)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.HalfHeight = 360;
        camera.Background = Color.Parse("#4a4f86");
        // Greater than 0 covers both misses: -1 means the word is absent, and index 0 is the
        // program itself. The word after it names the animation.
        if (Environment.GetCommandLineArgs() is var words && Array.IndexOf(words, "--show") is var at and > 0)
        {
            LayOut(words[at + 1]);
            return;
        }
        var ilvie = CreateIlvie(new Vector3(0, -290, 0));
        Sound clap = Compute("clap", 0.09f, static _ => Random.Shared.NextSingle() * 2 - 1);
        // The pitch climbs by 220 Hz twelve times a second, starting at 880 Hz.
        Sound chime = Compute("chime", 0.9f, static time => MathF.Sin(time * 2 * MathF.PI * (880 + 220 * MathF.Floor(time * 12))));
        ilvie.MomentPassed += (_, moment) => game.Audio.Play(moment.Name == "clap" ? clap : chime, 0.3f);
        ilvie.StartRoutine(Perform(ilvie));

        Ease[] eases = [Ease.InOutSine, Ease.OutCubic, Ease.OutBack, Ease.OutElastic, Ease.OutBounce, Ease.InOutBack];
        for (int i = 0; i < eases.Length; i++)
        {
            var star = new SceneObject("Star") { LocalPosition = new Vector3(-560, 250 - i * 90, 0) }.Add<SpriteRenderer>();
            star.Sprite = Assets.Get<Sprite>("ilvie/spark");
            star.StartRoutine(Swing(star, eases[i]));
        }
    }

    private static Skeleton CreateIlvie(Vector3 position)
    {
        var ilvie = new SceneObject("Ilvie") { LocalPosition = position }.Add<Skeleton>();
        ilvie.Data = Assets.Get<SkeletonData>("ilvie/ilvie");
        return ilvie;
    }

    private static Sound Compute(string name, float seconds, Func<float, float> wave)
    {
        const int rate = 44100;
        // The wave gets the time in seconds. The cubed factor fades it from full to silence,
        // leaving an eighth at the halfway point, so the sound doesn't end in a click.
        float[] samples = [.. Enumerable.Range(0, (int)(seconds * rate)).Select(i => wave(i / (float)rate) * MathF.Pow(1 - i / (seconds * rate), 3))];
        return new Sound(samples, 1, rate, name);
    }

    private static void LayOut(string animation)
    {
        const int columns = 6, poses = 12;
        for (int i = 0; i < poses; i++)
        {
            var ilvie = CreateIlvie(new Vector3(-540 + i % columns * 216, i < columns ? 20 : -345, 0));
            ilvie.Owner.LocalScale = new Vector3(0.58f);
            // Frozen, so that the pose stays as set by the single Update below. Pose i stands at i
            // twelfths of the length: pose 3 is a quarter in, and the last stops one twelfth short
            // of the end.
            ilvie.IsFrozen = true;
            if (ilvie.Play(animation) is { } playback)
                ilvie.Update(playback.Length * i / poses);
        }
    }

    private static IEnumerator<Wait> Perform(Skeleton ilvie)
    {
        for (int turn = 0; ; turn++)
        {
            // Played without looping, because the wait below is for the playback to finish. The
            // routine ends if an animation can't be played.
            if (ilvie.Play(Turns[turn % Turns.Length], loop: false) is not { } playback)
                yield break;
            yield return playback;
        }
    }

    private static IEnumerator<Wait> Swing(SpriteRenderer star, Ease ease)
    {
        for (int side = 1; ; side = -side)
        {
            // Not waited for, so turning and moving run side by side for the same second. The sign
            // of side flips each round, so the star rolls right, then back to its old place and
            // angle.
            Tween.Turn(star.Owner, by: -90 * side, seconds: 1).Ease(ease);
            yield return Tween.MoveX(star.Owner, side > 0 ? -360 : -560, 1).Ease(ease);
            yield return Wait.Seconds(0.3f);
        }
    }
}
