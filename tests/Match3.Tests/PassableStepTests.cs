using Match3.ECS.Extensions;

namespace Match3.Tests;

public class PassableStepTests
{
    /// <param name="steps">From the middle cell of nine to its neighbours, row by row: . passable, x not.</param>
    [Theory]
    [InlineData(".../.../...", "", ".../.../...")]
    [InlineData(".../.../...", "walls 1,1 wall_r", ".../..x/...")]
    [InlineData(".../.../...", "walls 1,1 wall_ltrd", "xxx/x.x/xxx")]
    [InlineData(".../.../...", "walls 1,1 wall_rd", ".../..x/.xx")]
    [InlineData(".../.../...", "walls 1,1 wall_r; walls 1,2 wall_r", ".../..x/..x")]
    [InlineData("..:/..:/...", "", "..x/.../...")]
    public void Walls_and_pass_through_cells_stop_steps(string board, string marks, string steps)
    {
        using var sample = new BoardSample(board, marks: marks);
        Assert.Equal(steps, sample.Draw(cell => sample.Contexts.board.IsPassableStep(new(1, 1), cell) ? '.' : 'x'));
    }
}
