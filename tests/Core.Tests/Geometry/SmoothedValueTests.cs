/*
 * Pins down how smoothed values move, finish and respect their limits. A ValueSmooth approaches
 * its Target on each Update, then snaps to it and calls OnComplete; the ranged kind adds limits, a
 * rubber-band overshoot and inertia. Many checks depend on the state left by the steps before
 * them, so statements within a test cannot be reordered freely. The last test covers the range
 * types.
 */
using System.Numerics;
using Kernova.Utils.Math;

namespace Core.Tests.Geometry;

public class SmoothedValueTests
{
    [Fact]
    public void Follows_its_target_like_a_damped_spring()
    {
        int calls = 0;
        var value = new ValueSmooth<float>(0, 10) { Timeout = 1 };
        // Assigned after construction because the callback reads value itself.
        value.OnComplete = () =>
        {
            calls++;
            Assert.False(value.IsFinished); // still before the snap
        };
        (float Place, float Speed)[] steps = [(0.17263f, 3.27579f), (0.61056f, 5.36540f), (1.21205f, 6.59096f), (1.90353f, 7.19687f)];
        foreach (var (place, speed) in steps)
        {
            value.Update(0.1f);
            Assert.Equal(place, value.Current, 0.00002f);
            Assert.Equal(speed, value.Speed, 0.00002f);
        }
        int updates = steps.Length;
        // The cap of 200 turns a value that never settles into a failed assertion instead of an
        // endless loop.
        while (!value.IsFinished && updates < 200)
        {
            value.Update(0.1f);
            updates++;
        }
        Assert.Equal((88, 10f, 0f, 1), (updates, value.Current, value.Speed, calls));

        // A new target reopens a finished value without calling the callback.
        value.Target = 20;
        Assert.False(value.IsFinished);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Tells_when_it_finishes()
    {
        int calls = 0;
        var value = new ValueSmooth<Vector2>(Vector2.One, Vector2.One) { OnComplete = () => calls++ };
        Assert.True(value.IsFinished);
        Assert.Equal(0, calls);

        // The jump calls back at once, yet the value counts as finished only after the next
        // Update, which calls back again.
        value.InstantTo(new Vector2(5, 5));
        Assert.Equal((false, 1), (value.IsFinished, calls));
        value.Update(0.1f);
        Assert.Equal((true, 2), (value.IsFinished, calls));

        value.FinishAt(new Vector2(5, 5));
        Assert.Equal(3, calls);

        value.Current = Vector2.Zero;
        value.FinishAt(new Vector2(0.000001f, 0)); // counts as reached, so the setter finishes first
        Assert.Equal(5, calls);

        value.Target = new Vector2(9, 9);
        // Lands on the target silently, so the count stays at 5.
        value.Finish(executeCallback: false);
        Assert.Equal((5, new Vector2(9, 9)), (calls, value.Current));

        value.IsPaused = true;
        value.Target = Vector2.Zero;
        value.Update(1);
        Assert.Equal(new Vector2(9, 9), value.Current);
        // While paused, even an explicit request for the callback does not run it.
        value.Finish(executeCallback: true);
        Assert.Equal(5, calls);
    }

    /// <summary>
    /// The rows fit delta / (1 + |sensitivity| * over * over), where over is how far value + delta
    /// lies beyond the limit. For 10 + 5 and limit 12, over is 3, so 5 / 10 = 0.5 is added. With
    /// sensitivity 0 only the hard stop at 12 + 2 = 14 remains.
    /// </summary>
    [Theory]
    [InlineData(10, 5, 1, 10.5f)]
    [InlineData(13, 1, 1, 13.2f)]
    [InlineData(10, 50, 0, 14)]
    [InlineData(10, 5, 100, 10.00555f)]
    [InlineData(10, 5, -100, 10.00555f)]
    [InlineData(13, -1, 1, 12)]
    [InlineData(13, 0, 1, 13)]
    public void Drags_like_a_rubber_band(float value, float delta, float sensitivity, float expected) =>
        Assert.Equal(expected, MathExtension.SmoothClampValue(value, delta, 0, 12, -2, 2, sensitivity), 0.00001f);

    [Fact]
    public void Keeps_its_limits()
    {
        var value = new ValueSmoothInRange<float>(10, 10, 0, 12).SetOvershoot(-2, 2, 1);
        value.IsPaused = true;
        // While paused, adding acts as a drag: target and current move together, with the rubber
        // band applied and no speed.
        value.AddToTarget(5);
        Assert.Equal((10.5f, 10.5f, 0f, true), (value.Target, value.Current, value.Speed, value.IsFinished));

        value.IsPaused = false;
        // Unpaused, 10.5 + 5 is simply cut to the limit 12, and the current value has to travel
        // there.
        value.AddToTarget(5);
        Assert.Equal((12f, false), (value.Target, value.IsFinished));

        value.Finish(executeCallback: false);
        // A value at rest gets its target pulled into the new range, while the current one stays
        // at 12 and must move back.
        value.SetRange(0, 10);
        Assert.Equal((10f, 12f, false), (value.Target, value.Current, value.IsFinished));
        value.SetRange(0, 5); // moving: the target stays
        Assert.Equal(10, value.Target);

        var pushed = new ValueSmoothInRange<float>(0, 0, 0, 10).SetOvershoot(-2, 2);
        pushed.SetInertia(1, 2);
        // A push of 0.5 is too weak to start any motion; the push of 3 below does.
        pushed.AddInertia(0.5f);
        Assert.True(pushed.IsFinished);
        pushed.AddInertia(3);
        Assert.Equal((6f, 2f), (pushed.Target, pushed.Speed));
        // 5 is equally far from both bounds, and the tie goes to the upper one.
        Assert.Equal((10f, 0f), (pushed.ClosestRangeBoundsValue(5), pushed.ClosestRangeBoundsValue(4)));
        Assert.Equal(12, pushed.ClampToRangeWithOvershoot(15));
    }

    [Fact]
    public void Ranges_include_their_bounds()
    {
        var days = new Range<int>(1, 5);
        Assert.Equal([false, true, true, false], new[] { 0, 1, 5, 6 }.Select(days.ContainsValue));
        Assert.True(days.ContainsRange(new Range<int>(1, 5)) && days.IsInsideRange(new Range<int>(1, 5)));
        // An inverted range is not contained, although both of its ends lie within 1 to 5.
        Assert.False(days.ContainsRange(new Range<int>(4, 2)));
        Assert.Equal(("[1 - 5]", new Range<int>(1, 5)), (days.ToString(), days));

        var inverted = new Kernova.Utils.Math.Range(10, 0);
        // With min 10 and max 0 the lower bound is tested first: 5 is below 10 and gives 10, while
        // 20 passes that test and gives 0.
        Assert.Equal((false, 10f, 20f > 10 ? 0f : 1f), (inverted.IsValid(), inverted.Clamp(5), inverted.Clamp(20)));

        var box = new ValueRange<Vector2>(Vector2.Zero, new Vector2(10, 10));
        Assert.False(box.IsInside(new Vector2(5, 12)));
        // Vectors are clamped per component, so x keeps its 5.
        Assert.Equal(new Vector2(5, 10), box.Clamp(new Vector2(5, 12)));
        box.Include(new Vector2(-3, 12));
        Assert.Equal((new Vector2(-3, 0), new Vector2(10, 12)), (box.min, box.max));

        // Throws accepts only this exact type, so the failed lookup must not arrive wrapped in
        // another exception.
        var error = Assert.Throws<InvalidOperationException>(() => new ValueRange<int>());
        Assert.StartsWith("Could not find implementation of MathProvider<Int32> in assembly among [2] types: \nFloatMathProvider - ", error.Message);
    }
}
