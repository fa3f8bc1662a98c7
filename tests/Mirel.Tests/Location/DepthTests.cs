/*
 * Checks the drawing depth of objects in a location: where two pictures meet, the object that
 * stands nearer must have the smaller scene Z. The first test moves a walker over the free cells
 * of a crowded place and gathers the pairs that FindWrong reports after each move; the second
 * compares decorations with one another and with the house they are fixed to. Ground rectangles
 * are measured in cells, while the meeting of pictures is judged by renderer bounds.
 */
using Kernova.Utils.Math;

namespace Mirel.Tests.Location;

public class DepthTests
{
    /// <summary>Wide crowns, long fences and low beds stand around; each walker passes every free cell between them.</summary>
    [Theory]
    [InlineData("[1, 1]", "place/lamp", false)]
    [InlineData("[1, 1]", "place/bush", false)]
    [InlineData("[2, 1]", "place/fence", false)]
    [InlineData("[2, 1]", "place/fence", true)]
    [InlineData("[2, 2]", "place/tree", false)]
    public void What_stands_nearer_hides_what_stands_behind(string size, string picture, bool flip)
    {
        using var place = new PlaceUnderTest()
            .Kind("tree", """{ "size": [2, 2] }""", picture: "place/tree")
            .Kind("fence", """{ "size": [2, 1] }""", picture: "place/fence")
            .Kind("bed", """{ "size": [2, 1] }""", picture: "place/vegetables")
            .Kind("lamp", picture: "place/lamp")
            .Kind("walker", $$"""{ "size": {{size}} }""", picture: picture)
            .Put("tree", 3, 3).Put("fence", 5, 7).Put("fence", 7, 7).Put("fence", 8, 2, flip: true).Put("bed", 2, 8).Put("lamp", 6, 4).Put("tree", 8, 8).Put("lamp", 1, 6)
            .Put("walker", 0, 0, flip)
            .Open();
        var walker = place.Find("walker");
        // The walker is left out, since its own ground would otherwise make the cells around its
        // last position look taken.
        var others = place.Location.Objects.Where(obj => obj != walker).ToArray();

        var wrong = new List<string>();
        for (int x = 0; x <= 10; x++)
        {
            for (int y = 0; y <= 10; y++)
            {
                var cell = new Vector2IntSys(x, y);
                if (others.Any(other => Overlap(Ground(cell, walker.Size), Ground(other.Position, other.Size))))
                    continue;
                walker.SetPosition(cell);
                place.Step();
                // FindWrong is lazy and reads live positions, so AddRange has to drain it before
                // the walker moves again.
                wrong.AddRange(FindWrong(place.Location.Objects));
            }
        }
        Assert.Empty(wrong);
    }

    /// <summary>A house with windows on its walls and a hole in its roof; who comes to the door stands before it.</summary>
    [Fact]
    public void What_is_on_an_object_lies_over_it()
    {
        // The house covers x 2 to 8 and y 2 to 6, so the decorations lie on its ground. Three are
        // put before it and two after it, so the order of placing alone can't give the expected
        // result.
        using var place = new PlaceUnderTest()
            .Kind("house", """{ "size": [6, 4] }""", picture: "place/tree")
            .Kind("window", """{ "size": [2, 1] }""", picture: "place/wall-window")
            .Kind("boards", """{ "size": [2, 1] }""", picture: "place/wall-boarded")
            .Kind("hole", """{ "size": [2, 1] }""", """{ "z_shift": -1 }""", picture: "place/roof-hole")
            .Put("hole", 6, 2).Put("window", 6, 2).Put("boards", 6, 2).Put("house", 2, 2).Put("window", 2, 2).Put("window", 2, 4, flip: true)
            .Open();
        place.Step();

        // X 6 singles out the three that share one cell. The boards, put after the window, come
        // out nearer than it.
        string[] order = [.. place.Location.Objects.Where(obj => obj.Position.X == 6).OrderBy(Z).Select(obj => obj.ShortName)];
        Assert.Equal(["hole", "boards", "window"], order);
        Assert.All(place.Location.Objects.Where(obj => obj.ShortName != "house"), obj => Assert.True(Z(obj) < Z(place.Find("house"))));
    }

    /// <summary>Among all whose pictures meet. Two boxes on the ground are parted along x or along y, and the smaller one is nearer.</summary>
    private static IEnumerable<string> FindWrong(IReadOnlyList<LocationObject> objects)
    {
        foreach (var near in objects)
        {
            foreach (var far in objects)
            {
                var (a, b) = (Ground(near.Position, near.Size), Ground(far.Position, far.Size));
                // A box is nearer when it ends before the other begins on one axis and isn't
                // behind it on the other. A 1x1 box at (2, 2) is nearer than a 2x2 one at (3, 3),
                // as 3 <= 3. At (2, 5) it also lies behind along y, so neither is nearer and the
                // pair is skipped, as is an object paired with itself.
                bool isNearer = (a.Right <= b.X || a.Top <= b.Y) && !(b.Right <= a.X || b.Top <= a.Y);
                if (isNearer && near.GetRenderersBounds().Overlaps(far.GetRenderersBounds()) && Z(near) >= Z(far))
                    yield return $"{near} must hide {far}";
            }
        }
    }

    private static float Z(LocationObject obj) => obj.SceneObject!.Position.Z;

    private static Rect Ground(Vector2IntSys cell, Vector2IntSys size) => new(cell.X, cell.Y, size.X, size.Y);

    private static bool Overlap(Rect a, Rect b) => a.Overlaps(b);
}
