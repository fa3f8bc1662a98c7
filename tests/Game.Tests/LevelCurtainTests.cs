using Match3;

namespace Mirel.Tests.App;

/// <summary>What covers the way between a place and a level.</summary>
public sealed class LevelCurtainTests
{
    [Theory]
    [InlineData("match3/loading/clouds", false)]
    [InlineData("match3/loading/wallpapers", false)]
    [InlineData("match3/loading/wallpapers", true)]
    public void It_closes_and_opens_as_often_as_it_is_asked_and_answers_each_time(string template, bool isPrepared)
    {
        using var run = new InterfaceUnderTest();
        var made = Assets.Get<SceneObject>(template)!.Copy();
        made.Active = false;
        var curtain = made.Get<ILoadingScreen>()!;
        for (int level = 1; level <= 2; level++)
        {
            int answers = 0;
            if (isPrepared)
            {
                curtain.Prepare();
                run.Step(0.05f, times: 60);
                Assert.True(curtain.IsPrepared);
            }
            curtain.ShowTips(() => answers++);
            run.Step(0.05f, times: 120);
            Assert.Equal((1, true), (answers, made.Active));
            if (made.Find("Parent") is { } rolls)
                Assert.Equal((0, true), (rolls.LocalPosition.Y, rolls.Find("Mask")!.ActiveInTree));
            curtain.Hide(() => answers++);
            run.Step(0.05f, times: 120);
            Assert.Equal((2, false), (answers, made.Active));
        }
        Assert.Empty(run.Faults);
    }
}
