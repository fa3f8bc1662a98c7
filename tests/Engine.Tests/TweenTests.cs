/*
 * Checks tweens, the routines that wait for them, and the curves and easings that shape motion.
 * The tween tests create a game, start tweens on scene objects and step by a fixed 0.1 seconds, so
 * each expected position follows from counting frames. Several durations deliberately do not
 * divide by the frame, which shows what becomes of the time left over.
 */
using System.Numerics;

namespace EngineTests;

public class TweenTests
{
    private const float Frame = 0.1f;

    [Fact]
    public void Moves_from_where_the_object_is_when_the_delay_ends()
    {
        using var game = new Game();
        var o = new SceneObject("o");
        var tween = Tween.Move(o, new Vector2(10, 0), 0.4f).After(0.2f);
        game.Step(Frame);
        // Moved during the delay: the tween must start from 2, not from 0. After three frames a
        // quarter of its 0.4 seconds has passed, so x is 2 + 8 / 4 = 4.
        o.LocalPosition = new Vector3(2, 0, 5);
        game.Step(Frame);
        game.Step(Frame);
        Assert.Equal(4, o.LocalPosition.X, 0.01f);
        for (int i = 0; i < 3; i++)
            game.Step(Frame);
        Assert.Equal(10, o.LocalPosition.X);
        Assert.False(tween.IsRunning);
    }

    [Fact]
    public void Chained_tweens_keep_pace_and_routines_go_on_in_the_frame_of_the_end()
    {
        using var game = new Game();
        var o = new SceneObject("o");
        // Walk raises steps at once and again whenever a tween ends, each tween going one unit
        // further in 0.25 seconds.
        int steps = 0, resumed = 0;
        void Walk()
        {
            if (++steps < 20)
                Tween.MoveX(o, steps, 0.25f).Then(Walk);
        }
        Walk();
        IEnumerator<Wait> Follow()
        {
            yield return Tween.Delay(0.25f);
            resumed = steps;
        }
        game.Routines.Start(Follow());
        for (int i = 0; i < 21; i++)
        {
            game.Step(Frame);
            // Tween and delay both end within the third frame. The routine resumes in that same
            // frame and after Walk has run, so it reads 2.
            if (i == 2)
                Assert.Equal(2, resumed);
        }
        // 2.1 seconds at four units a second.
        Assert.Equal(8.4f, o.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void Cancelled_or_orphaned_tweens_never_complete()
    {
        using var game = new Game();
        SceneObject cancelled = new("a"), destroyed = new("b"), other = new("c");
        List<string> completed = [];
        foreach (var o in new[] { cancelled, destroyed, other })
            Tween.Turn(o, by: 720, seconds: 0.3f).Then(() => completed.Add(o.Name));
        // Cancelling by object ends this tween too, but the handle is kept to be used once more
        // below.
        var stale = Tween.Scale(cancelled, 2, 0.3f);
        game.Step(Frame);
        Tween.Cancel(cancelled);
        destroyed.Destroy();
        game.Step(Frame);
        var reused = Tween.Scale(other, 3, 0.1f);
        // A handle whose tween is over must not stop a tween that was started later.
        stale.Cancel();
        Assert.True(reused.IsRunning && Tween.IsMoving(other) && !Tween.IsMoving(cancelled));
        game.Step(Frame);
        game.Step(Frame);
        Assert.Equal(["c"], completed);
        Assert.Equal(3, other.LocalScale.X);
    }

    [Fact]
    public void A_tween_that_throws_ends_and_harms_no_other()
    {
        using var game = new Game();
        var o = new SceneObject("o");
        Tween.MoveX(o, 10, 0.5f);
        // The next one begins with what the first has left of the frame.
        Tween.Delay(0.15f).Then(() => Tween.Value(o, 0, 1, 1, static _ => throw new InvalidOperationException("no")));
        for (int i = 0; i < 6; i++)
            game.Step(Frame);
        Assert.Equal(10, o.LocalPosition.X);
        Assert.False(Tween.IsMoving(o));
    }

    /// <summary>
    /// A key is a time and a value, optionally with two slopes; slopes of 1 throughout give a
    /// straight line. Outside the keys the nearest value holds. Names of easings work in any case,
    /// as "inquad" gives 0.5 * 0.5.
    /// </summary>
    [Theory]
    [InlineData("0 2, 1 4", -1, 2)]
    [InlineData("0 2, 1 4", 9, 4)]
    [InlineData("0 0 2.7 2.7, 0.64 1.06 0 0, 1 1 0 0", 0.64f, 1.06f)]
    [InlineData("0 0 1 1, 1 1 1 1", 0.3f, 0.3f)]
    [InlineData("OutBack", 1, 1)]
    [InlineData("inquad", 0.5f, 0.25f)]
    [InlineData("", 0.5f, 0)]
    public void Curves_go_through_their_keys(string text, float time, float value) => Assert.Equal(value, Curve.Parse(text).At(time), 0.0005f);

    [Fact]
    public void Easings_run_from_zero_to_one_without_jumps()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            // A thousandth of the time may change the value by less than 0.06. The last comparison
            // reaches the end at 1, so a jump there would show too.
            for (float x = 0; x < 1; x += 0.001f)
                Assert.True(Math.Abs(ease.At(x + 0.001f) - ease.At(x)) < 0.06f, $"{ease} jumps at {x}");
        }
    }
}
