namespace EngineTests;

public class AssetTests
{
    [Fact]
    public void One_name_serves_several_kinds()
    {
        using var game = new Game();
        var package = TestPackage.Of(("main.txt", "first"), ("Ui/Lamp.xml", "<Lamp name='L'/>"), ("ui/lamp.bytes", "raw"), ("ui/more/soup.xml", "<Recipe energy='7'/>"));
        Assert.Equal("first", package.Get<string>());
        Assert.Equal("L", package.Get<SceneObject>("UI/lamp")!.Name);
        Assert.Equal("raw"u8, package.Get<byte[]>("ui/lamp")!);
        Assert.Equal("<Lamp name='L'/>", package.Get<string>("ui/lamp"));
        Assert.Equal(7, Assert.Single(package.GetAll<Recipe>("ui")).Energy);
        Assert.Null(package.Get<Recipe>("ui/lamp"));
        Assert.Null(package.Get<SceneObject>("ui/none"));

        var template = package.Get<SceneObject>("ui/lamp")!;
        package.Close(withAssets: false);
        Assert.True(template.IsAlive());
        Assert.Null(package.Get<SceneObject>("ui/lamp"));
    }

    [Fact]
    public void References_look_in_their_own_package_first()
    {
        using var game = new Game();
        var other = TestPackage.Of(("soup.xml", "<Recipe energy='1'/>"), ("bread.xml", "<Recipe energy='2'/>"));
        var own = TestPackage.Of(("soup.xml", "<Recipe energy='3'/>"), ("a.xml", "<Lamp name='a' recipe='soup'/>"), ("b.xml", "<Lamp name='b' recipe='bread'/>"));
        Assert.Equal((3, 2), (own.Get<Lamp>("a")!.Recipe!.Energy, own.Get<Lamp>("b")!.Recipe!.Energy));
        var kept = own.Get<SceneObject>("a")!;
        own.Close(withAssets: true);
        other.Close(withAssets: true);
        Assert.True(kept.IsDestroyed);
    }

    [Fact]
    public void Requests_answer_later()
    {
        using var game = new Game();
        var package = TestPackage.Of(("a.txt", "text"), ("b.xml", "<Lamp name='b'/>"));
        var answers = new List<object?>();
        var text = package.Request<string>("a", answers.Add);
        var lamp = package.Request<Lamp>("b", answers.Add);
        var none = package.Request<Lamp>("c", answers.Add);
        Assert.Empty(answers);
        Patience.Until(() => text.IsDone, () => game.Step());
        Assert.Equal(("text", "b", null, 3), (text.Asset, lamp.Asset?.Owner.Name, none.Asset, answers.Count));
        Assert.True(none.IsDone);
    }

    [Fact]
    public void Bytes_that_are_no_package_are_refused() =>
        Assert.Throws<InvalidDataException>(() => AssetPackage.Open("no zip at all"u8.ToArray()));
}
