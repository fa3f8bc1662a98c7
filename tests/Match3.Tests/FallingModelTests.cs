using Match3.ECS;

namespace Match3.Tests;

public class FallingModelTests
{
    /// <param name="falls">Where each cell's item falls straight: an arrow, * through a portal, . nowhere.</param>
    /// <param name="slides">Whether it may slide clockwise of gravity (c), the other way (w), both (x) or not at all.</param>
    [Theory]
    [InlineData("vvv/.../...", "", "vvv/vvv/...", "wxc/wxc/...")]
    [InlineData("v#v/.../...", "", "v.v/vvv/...", "wxc/wxc/...")]
    [InlineData("v../.../...", "gravity 0,2 gravity_r; gravity 1,1 gravity_u", "v.v/v^v/>>.", "")]
    [InlineData("..../....", "gravity 0,0 gravity_r; walls 1,0 wall_r", ">.vv/....", "")]
    [InlineData("..../....", "walls 0,0 wall_d; walls 2,0 wall_r", ".vvv/....", "")]
    [InlineData("v/:/.", "", "v/v/.", "")]
    [InlineData("v:v/:.:/..:/...", "", "vv./vv./vv./...", "")]
    [InlineData("vv./1../..a/...", "", "vvv/*v./vvv/...", "")]
    public void Items_fall_as_the_board_says(string board, string marks, string falls, string slides)
    {
        using var sample = new BoardSample(board, marks: marks);
        var falling = sample.Falling;

        Assert.Equal(falls.Replace("/", "").Count(static sign => sign != '.'), sample.Contexts.board.AllPositions.Count(cell =>
        {
            var target = cell;
            return falling.TryFallDown(ref target) && falling.CanFallDown(cell, target) && !falling.CanFallDown(target, cell);
        }));
        Assert.Equal(falls, sample.Draw(cell =>
        {
            var target = cell;
            if (!falling.TryFallDown(ref target))
                return '.';
            return falling.GetFallManeuver(cell, target) == FallManeuver.Teleport ? '*' : falling.GravityIn(cell).Cast('<', '^', '>', 'v');
        }));
        if (slides.Length > 0)
            Assert.Equal(slides, sample.Draw(cell => (falling.HasAvailableManeuver(cell, FallManeuver.ClockWise), falling.HasAvailableManeuver(cell, FallManeuver.CCW)) switch
            {
                (true, true) => 'x',
                (true, false) => 'c',
                (false, true) => 'w',
                _ => '.',
            }));
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void Items_come_in_from_the_nearest_side()
    {
        using var sample = new BoardSample("..../....");
        Assert.Equal([Direction4.Right, Direction4.Left, Direction4.Down, Direction4.Up],
            new IntVector2[] { new(-1, 1), new(4, 0), new(2, -1), new(2, 2) }.Select(sample.Falling.DirectionToBoardFrom));
    }

    [Fact]
    public void A_table_finds_the_first_cell_of_an_item_also_beyond_the_board()
    {
        var table = new ExtrudedBoardTable<string>(3, 2) { [new(2, 0)] = "gem", [new(1, 2)] = "gem" };
        Assert.Equal(new IntVector2(1, 2), table.KeyFor("gem"));
        Assert.Null(table.KeyFor("bomb"));
    }
}
