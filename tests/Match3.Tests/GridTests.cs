using System.Numerics;
using Newtonsoft.Json;

namespace Match3.Tests;

public class GridTests
{
    [Theory]
    [InlineData(0, 0, "Up")]
    [InlineData(1, 1, "Down")]
    [InlineData(-1, 1, "Down")]
    [InlineData(1, -1, "Up")]
    [InlineData(2, 1, "Right")]
    [InlineData(-2, 1, "Left")]
    public void A_step_points_to_the_side_it_leans_to(int x, int y, string side) =>
        Assert.Equal(side, ((Direction4)new IntVector2(x, y)).ToString());

    [Fact]
    public void Directions_step_and_turn_round()
    {
        foreach (var side in new[] { Direction4.Down, Direction4.Left, Direction4.Up, Direction4.Right })
        {
            Assert.Equal(side, (Direction4)(IntVector2)side);
            Assert.Equal(-(IntVector2)side, (IntVector2)(-side));
            Assert.Equal(IntVector2.One, IntVector2.One + side - side);
            Assert.Equal(side.ToString(), side.Cast("Left", "Up", "Right", "Down"));
        }
        Assert.Equal(Direction4.Down, default);
    }

    [Fact]
    public void Cells_compare_by_place_and_keep_their_form()
    {
        var (a, b) = (new IntVector2(1, 0), new IntVector2(0, 256));
        Assert.Equal(a.GetHashCode(), b.GetHashCode());
        Assert.NotEqual(a, b);
        Assert.Equal("(3,-1)", new IntVector2(3, -1).ToString());
        Assert.Equal(new Vector2(3, 4).Length(), new IntVector2(3, 4).Magnitude);
        var json = JsonConvert.SerializeObject(new IntVector2(3, -1));
        Assert.Equal("""{"x":3,"y":-1}""", json);
        Assert.Equal(new IntVector2(3, -1), JsonConvert.DeserializeObject<IntVector2>(json));
    }
}
