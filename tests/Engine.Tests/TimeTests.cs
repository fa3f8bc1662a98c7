/*
 * Checks that a screen's rate is divided by the largest whole number that leaves about 60 or more:
 * 165 / 2 gives 82.5, as 165 / 3 is too low. Slower screens get 60.
 */
namespace EngineTests;

public class TimeTests
{
    [Theory]
    [InlineData(60, 60)]
    [InlineData(59.94f, 59.94f)]
    [InlineData(75, 75)]
    [InlineData(90, 90)]
    [InlineData(100, 100)]
    [InlineData(119.88f, 59.94f)]
    [InlineData(144, 72)]
    [InlineData(165, 82.5f)]
    [InlineData(240, 60)]
    [InlineData(50, 60)]
    [InlineData(0, 60)]
    public void Frames_come_in_an_even_share_of_the_screens_rate(float screen, float frames)
    {
        using var game = new Game();
        Assert.Equal(frames, Time.FrameRateOn(screen), 0.01f);
    }
}
