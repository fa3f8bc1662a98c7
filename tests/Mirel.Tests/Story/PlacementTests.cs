using System.Numerics;
using Mirel.Tests.Economy;

namespace Mirel.Tests.Story;

public sealed class PlacementTests : Purse
{
    [Fact]
    public void Persons_keep_their_own_distance_from_the_sides()
    {
        using var run = Start(("dialog_character_pos", """{ "offsets": { "ilvie": [10, 20, -30, -40] } }"""));
        var area = new SceneObject("Person").Add<Area>();
        DialogCharacter.SetCharacterOffset("ilvie", area);
        Assert.Equal((new Vector2(10, 20), new Vector2(-30, -40)), (area.OffsetMin, area.OffsetMax));
        DialogCharacter.SetCharacterOffset("somebody", area);
        Assert.Equal((Vector2.Zero, Vector2.Zero), (area.OffsetMin, area.OffsetMax));
    }
}
