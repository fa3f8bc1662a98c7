using Core.Tests.Connection;
using Mirel.Config;
using Mirel.Content;

namespace Pictures.Tests;

public sealed class ImageLoaderTests : IDisposable
{
    private readonly Network _network = new Network().GoOnline();

    public ImageLoaderTests() => TokenLibObject.ICONS_URL = _network.Server.Address + "icons/";

    private static ImageLoader Loader => ImageLoader.Instance;

    private IEnumerable<string> Asked => _network.Server.Requests.Select(static line => line.Split(' ')[1]).Where(static path => path.StartsWith("/icons/", StringComparison.Ordinal));

    public void Dispose()
    {
        _network.Dispose();
        Directory.Delete(Storage.DataFolder, recursive: true);
    }

    [Fact]
    public void Pictures_of_one_name_in_two_folders_are_two_and_each_is_fetched_once()
    {
        var (cups, hats) = (Serve("cup/red", 3), Serve("hat/red", 5));
        var images = new[] { cups, hats, cups, hats }.Select(static token => (Token: token, Image: NewImage())).ToList();
        foreach (var (token, image) in images)
            Loader.SetSpriteToImage(image, token);
        Assert.All(images, static shown => Assert.Equal(0, shown.Image.Alpha));
        _network.StepUntil(() => images.All(static shown => shown.Image.Alpha == 1));
        Assert.Equal([3, 5, 3, 5], images.Select(static shown => shown.Image.Sprite!.Texture.Width));
        Assert.Equal(["/icons/cup/red.png", "/icons/hat/red.png"], Asked.Order());

        // Now it is in memory, and later on the disk.
        var more = NewImage();
        Loader.SetSpriteToImage(more, cups);
        Assert.Equal((3, 1, 0), (more.Sprite!.Texture.Width, more.Alpha, more.Owner.Children.Count));
        Assert.True(File.Exists(Path.Combine(Storage.DataFolder, "icons/cup/red.png")));
    }

    [Fact]
    public void Only_the_picture_asked_for_last_shows_whatever_arrives_when()
    {
        var gate = new TaskCompletionSource();
        var (slow, quick) = (Serve("a/slow", 3, gate.Task), Serve("a/quick", 5));
        var image = NewImage();
        var told = new List<string>();
        Loader.SetSpriteToImage(image, slow, (error, _) => told.Add("slow" + error));
        Loader.SetSpriteToImage(image, quick, (error, _) => told.Add("quick" + error));
        _network.StepUntil(() => told.Count == 1);
        gate.SetResult();
        _network.StepUntil(() => told.Count == 2);
        Assert.Equal(["quick", "slow"], told);
        Assert.Equal((5, 1), (image.Sprite!.Texture.Width, image.Alpha));
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void A_missing_picture_is_asked_for_twice_unless_it_may_be_absent(bool canBeAbsent, int requests)
    {
        var image = NewImage();
        string? error = null;
        Loader.SetSpriteToImage(image, new TokenLibObject("nothing", "a") { CanBeAbsent = canBeAbsent }, (text, _) => error = text);
        Assert.Equal(1, image.Owner.Children.Count);
        _network.StepUntil(() => error is not null);
        Assert.NotEqual("", error);
        Assert.Equal((0, 0), (image.Alpha, image.Owner.Children.Count));
        Assert.Equal(requests, Asked.Count());
    }

    [Fact]
    public void Without_a_connection_a_missing_picture_is_no_success()
    {
        _network.Settings.CheckFileRepoURL = "";
        string? error = null;
        Loader.SetSpriteToImage(NewImage(), new TokenLibObject("nothing", "a"), (text, _) => error = text);
        Assert.NotEmpty(error!);
    }

    [Fact]
    public void A_damaged_file_is_fetched_again()
    {
        var token = Serve("a/broken", 4);
        string file = ImageLoader.GetFullDiskPath(token.GetPath(), isLocalRepository: false);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "half a pic");
        var image = NewImage();
        Loader.SetSpriteToImage(image, token);
        _network.StepUntil(() => image.Alpha == 1);
        Assert.Equal(4, image.Sprite!.Texture.Width);
        Assert.Equal(4, Texture.FromFile(File.ReadAllBytes(file)).Width);
    }

    [Fact]
    public void A_picture_that_cannot_be_stored_shows_all_the_same()
    {
        var token = Serve("a/unstored", 4);
        Directory.CreateDirectory(ImageLoader.GetFullDiskPath(token.GetPath(), isLocalRepository: false));
        var image = NewImage();
        Loader.SetSpriteToImage(image, token);
        _network.StepUntil(() => image.Alpha == 1);
        Assert.Equal(4, image.Sprite!.Texture.Width);
        Assert.Single(Asked);
    }

    [Theory]
    [InlineData("../../stolen")]
    [InlineData("/tmp/stolen")]
    public void Names_that_lead_to_other_files_are_refused(string name)
    {
        string? error = null;
        var token = new TokenLibObject(name, "");
        Loader.GetSprite(token, (text, _) => error = text);
        Loader.QueueImageToLoad(token);
        Assert.Contains("no name for a picture", error);
        Assert.Empty(Asked);
    }

    [Fact]
    public void A_picture_stays_in_memory_for_as_long_as_somebody_shows_it()
    {
        var image = NewImage();
        var token = Serve("a/shown", 2);
        Loader.SetSpriteToImage(image, token);
        _network.StepUntil(() => image.Alpha == 1);
        var texture = image.Sprite!.Texture;
        var clock = new Microsoft.Extensions.Time.Testing.FakeTimeProvider(DateTimeOffset.UtcNow.AddMinutes(2));
        Time.Clock = clock;
        Sweep();
        Assert.False(texture.IsDestroyed);
        image.Owner.Destroy();
        _network.StepUntil(static () => true);
        Game.Current.Step();
        Sweep();
        Assert.True(texture.IsDestroyed);
    }

    private static void Sweep()
    {
        Game.Current.Step(31);
        Game.Current.Step();
    }

    private static Image NewImage() => new SceneObject("Image").Add<Image>();

    /// <summary>A picture of so many pixels, told apart by its width.</summary>
    private TokenLibObject Serve(string path, int width, Task? until = null)
    {
        byte[] picture = RawServer.Page(Png.Encode(new byte[width * 4], width, 1), headers: "Content-Type: image/png\r\n");
        _network.Server.On($"icons/{path}.png", async (_, stream) =>
        {
            await (until ?? Task.CompletedTask);
            await stream.WriteAsync(picture);
        });
        string[] parts = path.Split('/');
        return new TokenLibObject(parts[1], parts[0]);
    }
}
