using System.Numerics;

namespace EngineTests;

public sealed class LayoutTests : IDisposable
{
    private readonly Game _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Each child is "left top width height" from the upper left corner of the group.</summary>
    [Theory]
    [InlineData("a row keeps its children's sizes and aligns them", "200 100",
        """<Row spacing="10" padding="5" align="Left"/><Object name="a" size="30 20"/><Object name="b" size="40 60"/>""",
        "5 40 30 20, 45 20 40 60")]
    [InlineData("a column from the bottom up, to the right", "200 100",
        """<Column reversed="true" align="BottomRight"/><Object name="a" size="30 20"/><Object name="b" size="40 30"/>""",
        "170 80 30 20, 160 50 40 30")]
    [InlineData("inactive, ignoring and destroyed children take no room", "200 100",
        """<Row/><Object name="a" size="30 20" active="false"/><Object name="b" size="10 10"><LayoutElement ignore="true"/></Object><Object name="gone" size="9 9"/><Object name="c" size="40 30"/>""",
        "85 40 30 20, 95 45 10 10, 0 0 40 30")]
    [InlineData("what is left over is shared by flexible widths", "200 50",
        """<Row controlsWidth="true" controlsHeight="true" expandsHeight="true"/><Object name="a"><LayoutElement preferredWidth="50" flexibleWidth="1"/></Object><Object name="b"><LayoutElement minWidth="30" flexibleWidth="2"/></Object>""",
        "0 0 90 50, 90 0 110 50")]
    [InlineData("with too little room all go down towards their minimum", "100 50",
        """<Row controlsWidth="true"/><Object name="a" size="0 10"><LayoutElement minWidth="20" preferredWidth="100"/></Object><Object name="b" size="0 10"><LayoutElement minWidth="40" preferredWidth="80"/></Object>""",
        "0 0 46.67 10, 46.67 0 53.33 10")]
    [InlineData("a grid fills its rows, and aligns the last one as well", "110 200",
        """<Grid cellSize="50 20" spacing="10 5" align="Top"/><Image name="a"/><Image name="b"/><Image name="c"/>""",
        "0 0 50 20, 60 0 50 20, 30 25 50 20")]
    [InlineData("a grid of two lines fills its columns", "300 200",
        """<Grid cellSize="50 20" byColumns="true" perLine="2" align="BottomRight"/><Image name="a"/><Image name="b"/><Image name="c"/>""",
        "200 160 50 20, 200 180 50 20, 250 180 50 20")]
    [InlineData("a fitted group inside a group is measured first", "300 200",
        """<Column controlsWidth="true" controlsHeight="true"/><Object name="a"><Row padding="10" controlsWidth="true"/><Object name="x" size="0 30"><LayoutElement preferredWidth="70"/></Object></Object><Object name="b"><LayoutElement preferredWidth="20" preferredHeight="5"/></Object>""",
        "0 0 90 50, 0 50 20 5")]
    public void Groups_place_their_children(string what, string size, string inside, string expected)
    {
        var package = TestPackage.Of(("group.xml", $"""<Object name="Group" size="{size}">{inside}</Object>"""));
        var template = package.Get<SceneObject>("group")!;
        var group = template.Copy();
        group.Find("gone")?.Destroy();
        _game.Step();
        Assert.Equal((what, expected), (what, Describe(group)));

        // An inactive copy can be laid out before it shows.
        template.Active = false;
        var hidden = template.Copy();
        hidden.Find("gone")?.Destroy();
        hidden.Area!.LayOut();
        Assert.Equal((what, expected), (what, Describe(hidden)));
    }

    [Fact]
    public void Changes_reach_the_groups_around_them_within_the_frame()
    {
        var package = TestPackage.Of(("list.xml", """
            <Object name="List" size="100 0">
              <Column controlsHeight="true" spacing="10"/>
              <Fitter height="true"/>
              <Object name="Entry" size="100 0">
                <Column/>
                <Object name="A" size="100 20"/>
                <Object name="B" size="100 30"/>
              </Object>
              <Object name="Last" size="100 0"><LayoutElement preferredHeight="40"/></Object>
            </Object>
            """));
        var list = package.Get<SceneObject>("list")!.Copy();
        _game.Step();
        Assert.Equal(100, list.Area!.Size.Y);

        var told = new List<float>();
        list.Area.SizeChanged += () => told.Add(list.Area.Size.Y);
        list.Find("A")!.Area!.Size = new Vector2(100, 50);
        list.Find("B")!.Active = false;
        _game.Step();
        Assert.Equal("0 0 100 50, 0 60 100 40", Describe(list));
        list.Find("Last")!.Destroy();
        _game.Step();
        Assert.Equal([50f], told);

        // A group that is switched off leaves everything where it is.
        list.Get<Column>()!.Enabled = false;
        list.Find("A")!.Area!.Size = new Vector2(100, 90);
        _game.Step();
        Assert.Equal("0 0 100 50", Describe(list));
    }

    [Fact]
    public void A_layout_that_chases_itself_ends_with_an_error()
    {
        var errors = new List<string>();
        void Note(LogEntry entry) => errors.Add(entry.Text);
        EngineLog.Written += Note;
        var area = new SceneObject("Restless").Add<Area>();
        area.SizeChanged += () => area.Size += Vector2.One;
        area.Size = Vector2.One;
        _game.Step();
        EngineLog.Written -= Note;
        Assert.Contains("Restless", Assert.Single(errors));
    }

    private static string Describe(SceneObject group)
    {
        var corner = new Vector2(group.Area!.Rect.X, group.Area.Rect.Top);
        var parts = new List<string>();
        foreach (var child in group.Children)
        {
            var rect = child.Area!.Rect;
            var place = child.LocalPosition;
            parts.Add(FormattableString.Invariant(
                $"{Round(place.X + rect.X - corner.X)} {Round(corner.Y - place.Y - rect.Top)} {Round(rect.Width)} {Round(rect.Height)}"));
        }
        return string.Join(", ", parts);
    }

    private static double Round(float number) => Math.Round(number, 2) + 0.0;
}
