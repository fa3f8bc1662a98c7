/*
 * Checks that a dropped item's bouncing flight completes for short, middling and long frames.
 */
using UI.Drop;

namespace Mirel.Tests.Location;

public class DropTests
{
    [Theory]
    [InlineData(0.016f)]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    public void What_drops_comes_to_rest_and_flies_to_its_counter_however_long_frames_take(float frame)
    {
        using var game = new Game();
        var mover = new BouncingDropMover();
        // The test moves it, not the thing itself.
        mover.Init(new SceneObject("coin") { Active = false }.Add<DropItem>(), null);
        // Even with the shortest frame, 300 steps give the flight 4.8 seconds.
        for (int i = 0; i < 300; i++)
        {
            game.Step(frame);
            mover.Move();
        }
        Assert.True(mover.IsComplete);
    }
}
