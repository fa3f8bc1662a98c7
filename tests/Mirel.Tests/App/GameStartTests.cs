using Engine;
using Mirel.App;
using Mirel.Persistence;

namespace Mirel.Tests.App;

public sealed class GameStartTests
{
    [Fact]
    public void A_new_player_gets_to_the_first_place_and_finds_it_again_at_the_next_start()
    {
        using (var first = new GameUnderTest())
        {
            first.EnterPlace();
            Assert.Equal("location/grandfather", ObjectScene.GetCurrentLocationName());
            Assert.True(SaveFacade.IsFirstGameSession);
            Assert.Matches("^[0-9a-f]{32}mr3$", SaveFacade.UserInfo.PersonId);
            Assert.Equal(first.Progress.Order(), first.Progress);
            Assert.Empty(first.Faults);
        }
        using var second = new GameUnderTest();
        second.EnterPlace();
        Assert.False(SaveFacade.IsFirstGameSession);
        Assert.Equal("location/grandfather", ObjectScene.GetCurrentLocationName());
        Assert.Empty(second.Faults);
    }
}
