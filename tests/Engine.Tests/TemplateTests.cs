using System.Numerics;

namespace EngineTests;

public sealed class Lamp : Component
{
    public int Opened;
    public int Created;

    [Authored] private float _period = 2;
    [Authored] public Lamp? Next { get; set; }
    [Authored] public SceneObject? Target;
    [Authored] public Dial? Template;
    [Authored] public List<Step?> Steps = [];
    [Authored] public Dictionary<string, int> Prices = [];
    [Authored] public Vector2[] Points = [];
    [Authored] public Recipe? Recipe;
    [Authored] public Listeners Click { get; } = new();

    public float Period => _period;

    private void Open(int count) => Opened += count;

    protected override void OnCreated() => Created++;
}

public sealed class Dial : Component
{
    [Authored] public string Text;
    [Authored] public DayOfWeek Day;
    [Authored] public SceneObject Needle;
}

public sealed class Sign : Component
{
    [Authored] public SceneObject Name;
}

public sealed record Step
{
    public string Name { get; set; } = "";
    public int Count = 1;
    public SceneObject? Where;
}

public sealed class Recipe : DataAsset
{
    [Authored] public int Energy = 5;
    [Authored] public string[] Items = [];
}

public sealed class TemplateTests : IDisposable
{
    private const string Dial = """<Dial name="Dial" id="dial" text="Hi" day="Friday" needle="#needle"><Object name="Needle" id="needle" position="1 2"/></Dial>""";

    private const string Lamp = """
        <Object name="Lamp" position="120 80" scale="2" tag="light">
          <Lamp id="lamp" period="1.5" next="#other" target="#dial" template="ui/dial" points="1 2; 3 4" recipe="soup" click="#lamp.Open(3)">
            <steps><item name="a" count="4" where="#other"/><item/><item count="2"/></steps>
            <prices><item key="wood">7</item><item key="stone" value="9"/></prices>
          </Lamp>
          <Lamp name="Other" id="other" active="false"/>
          <Use template="UI/Dial" name="Small" id="dial" angle="90">
            <Dial text="Ho"/>
            <Object name="Needle" position="5 6"/>
            <Add><Lamp name="New"/></Add>
          </Use>
        </Object>
        """;

    private readonly Game _game = new();
    private readonly List<string> _errors = [];

    public TemplateTests() => EngineLog.Written += Note;

    public void Dispose()
    {
        EngineLog.Written -= Note;
        _game.Dispose();
    }

    private void Note(LogEntry entry) => _errors.Add(entry.Text);

    [Fact]
    public void A_template_fills_what_it_names()
    {
        var package = TestPackage.Of(("ui/dial.xml", Dial), ("ui/lamp.xml", Lamp), ("soup.xml", """<Recipe items="egg, salt"/>"""));
        var lamp = package.Get<Lamp>("ui/lamp")!.Copy();

        Assert.Empty(_errors);
        var o = lamp.Owner;
        Assert.Equal((new Vector3(120, 80, 0), new Vector3(2), "light"), (o.LocalPosition, o.LocalScale, o.Tag));
        Assert.Equal(1.5f, lamp.Period);
        Assert.Equal((1, 0), (lamp.Created, lamp.Next!.Created));
        Assert.Same(o.Find("Other"), lamp.Next.Owner);
        Assert.Equal([new Vector2(1, 2), new Vector2(3, 4)], lamp.Points);
        Assert.Equal(new Step { Name = "a", Count = 4, Where = lamp.Next.Owner }, lamp.Steps[0]);
        Assert.Null(lamp.Steps[1]);
        Assert.Equal((7, 9), (lamp.Prices["wood"], lamp.Prices["stone"]));
        Assert.Equal((5, "salt"), (lamp.Recipe!.Energy, lamp.Recipe.Items[1]));
        lamp.Click.Clear();
        lamp.Click.Invoke();
        Assert.Equal(3, lamp.Opened);

        var small = o.Find("Small")!.Get<Dial>()!;
        Assert.Same(small.Owner, lamp.Target);
        Assert.Equal(("Ho", DayOfWeek.Friday, 90), (small.Text, small.Day, MathF.Round(small.Owner.LocalAngle)));
        Assert.Equal(new Vector3(5, 6, 0), small.Needle.LocalPosition);
        Assert.True(small.Needle.IsBelow(small.Owner));
        Assert.NotNull(small.Get<Dial>()!.Owner.Find("New"));
        Assert.Equal(new Vector3(1, 2, 0), lamp.Template!.Needle.LocalPosition);
    }

    [Fact]
    public void A_copy_stands_on_its_own()
    {
        var package = TestPackage.Of(("ui/dial.xml", Dial), ("ui/lamp.xml", Lamp), ("soup.xml", "<Recipe/>"));
        var first = package.Get<Lamp>("ui/lamp")!.Copy();
        first.Steps[0]!.Count = 40;
        first.Opened = 9;
        int heard = 0;
        first.Click.Add(() => heard++);
        var second = first.Copy();
        first.Steps[0]!.Count = 50;

        second.Click.Invoke();
        Assert.Equal((40, 3, 0), (second.Steps[0]!.Count, second.Opened, heard));
        Assert.Same(second.Next!.Owner, second.Steps[0]!.Where);
        Assert.True(second.Next.Owner.IsBelow(second.Owner));
        Assert.Same(first.Recipe, second.Recipe);
        Assert.Same(first.Template, second.Template);
    }

    [Theory]
    [InlineData("<Object name='a'>\n<Lump/></Object>", 2, "Lump")]
    [InlineData("<Lamp name='a' colour='1'/>", 1, "no member 'colour'")]
    [InlineData("<Lamp name='a'\nnext='#b'/>", 2, "no id 'b'")]
    [InlineData("<Lamp name='a' period='long'/>", 1, "'long' is no Single")]
    [InlineData("<Lamp name='a' recipe='none'/>", 1, "no Recipe 'none'")]
    [InlineData("<Lamp name='a' click='#a.Shut'/>", 1, "no id 'a'")]
    [InlineData("<Object name='a'>\n<Dial/></Object>", 2, "needs a value for 'Needle'")]
    [InlineData("<Object name='a'>\n<Sign name='b'/></Object>", 2, "needs another name")]
    [InlineData("<Object name='a'>\n<Use template='x'/></Object>", 2, "no template 'x'")]
    [InlineData("<Object name='a'>\n<Use template='bad'/></Object>", 2, "used inside itself")]
    [InlineData("<Object name='a'>\n<b>", 2, "")]
    public void Faults_are_told_with_file_and_line(string text, int line, string problem)
    {
        TestPackage.Of(("bad.xml", text)).Get<SceneObject>("bad");
        string error = Assert.Single(_errors);
        Assert.StartsWith($"test/bad.xml({line}): ", error);
        Assert.Contains(problem, error);
    }
}
