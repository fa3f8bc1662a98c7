/*
 * Runs the download commands against the local server of a Network and checks both their results
 * and the files they leave in its temporary folder. Each test scripts the server's answer for a
 * path, runs a command to its end with Network.Run, then compares error code, folder content or
 * request count. Tests that take useStreaming hold both ways of downloading to the same rules. The
 * last test needs no server: it checks which folder names the delete command accepts.
 */
using System.Text;

namespace Core.Tests.Connection;

public sealed class DownloadTests : IDisposable
{
    /// <summary>
    /// The cast keeps the lowest eight bits, so the values wrap: index 37 gives 259 and is stored
    /// as 3. Neighbouring bytes differ, so a lost or shifted piece shows in the comparison.
    /// </summary>
    private static readonly byte[] Body = [.. Enumerable.Range(0, 200_000).Select(i => (byte)(i * 7))];

    private static readonly byte[] Picture = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAAD0lEQVR4nGP4z8DA8J8BAAf/Af8Bf4mnAAAAAElFTkSuQmCC");

    /// <summary>
    /// GoOnline has already sent one request, the internet check. Tests that count requests must
    /// include it.
    /// </summary>
    private readonly Network _network = new Network().GoOnline();

    public void Dispose() => _network.Dispose();

    private string Url(string path) => _network.Server.Address + path;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_whole_file_replaces_the_old_one(bool useStreaming)
    {
        _network.Server.On("file", (_, stream) => stream.WriteAsync(RawServer.Page(Body)).AsTask());
        Directory.CreateDirectory(_network.At("in"));
        File.WriteAllText(_network.At("in/file"), "old");
        // A partial file from an earlier attempt must neither get into the new content nor stay
        // behind: the folder has to hold just the one file at the end.
        File.WriteAllText(_network.At("in/file.part"), "left over");
        var progress = new List<ProgressEvent>();
        var command = new DownloadFileCommand(Url("file"), _network.At("in/file"), useStreaming);
        command.AddProgressHandler(progress.Add);
        Assert.True(_network.Run(command).Success);
        Assert.Equal(Body, File.ReadAllBytes(_network.At("in/file")));
        Assert.Equal([Path.Combine("in", "file")], _network.Files);
        if (useStreaming)
            Assert.Equal((100f, Body.Length, Body.Length), (progress[^1].Progress, progress[^1].BytesReceived, progress[^1].TotalBytesToReceive));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_cut_download_leaves_the_old_file(bool useStreaming)
    {
        // The server sends 100,000 bytes of a page whose body alone has 200,000, then ends, so the
        // command must notice that the body is incomplete.
        _network.Server.On("file", (_, stream) => stream.WriteAsync(RawServer.Page(Body).AsMemory(0, 100_000)).AsTask());
        File.WriteAllText(_network.At("file"), "old");
        var command = _network.Run(new DownloadFileCommand(Url("file"), _network.At("file"), useStreaming));
        Assert.Equal(ErrorCodes.HTTP_ERROR, command.ErrorCode);
        // Only the old file is listed, so the failed attempt has also cleaned up its partial file.
        Assert.Equal(["file"], _network.Files);
        Assert.Equal("old", File.ReadAllText(_network.At("file")));

        // An empty body is a failure too, with another code than a cut one, and must not replace
        // the old file either.
        _network.Server.On("file", "");
        command.Reset();
        Assert.Equal(ErrorCodes.UNKNOWN_ERROR, _network.Run(command).ErrorCode);
        Assert.Equal("old", File.ReadAllText(_network.At("file")));

        // The same command, once more, with a server that is well again.
        _network.Server.On("file", (_, stream) => stream.WriteAsync(RawServer.Page(Body)).AsTask());
        command.Reset();
        Assert.True(_network.Run(command).Success);
        Assert.Equal(Body.Length, new FileInfo(_network.At("file")).Length);
        // The count covers the last attempt only; bytes received in the cut one are not added to
        // it.
        if (useStreaming)
            Assert.Equal(Body.Length, command.DownloadProgress);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Without_a_path_the_body_is_there_for_the_handlers(bool useStreaming)
    {
        _network.Server.On("file", (_, stream) => stream.WriteAsync(RawServer.Page(Body)).AsTask());
        var command = new DownloadFileCommand(Url("file"), useStreaming: useStreaming, cacheToDisk: false);
        byte[]? body = null;
        // The bytes have to be taken inside the handler: the command lets go of them once it has
        // completed, as the last line checks.
        command.AddCompleteHandler(_ => body = command.LoadedBytes);
        _network.Run(command);
        Assert.Equal(Body, body);
        Assert.Null(command.LoadedBytes);
    }

    [Fact]
    public void Bad_targets_fail_before_anything_is_sent()
    {
        File.WriteAllText(_network.At("file"), "in the way");
        // A plain file stands where the path needs a folder, so the target cannot be created and
        // the command gives up with CACHE_ERROR.
        Assert.Equal(ErrorCodes.CACHE_ERROR, _network.Run(new DownloadFileCommand(Url("file"), _network.At("file/below"))).ErrorCode);
        Assert.Equal(ErrorCodes.UNKNOWN_ERROR, _network.Run(new DownloadFileCommand("", _network.At("a"))).ErrorCode);
        // The one request is the internet check from GoOnline, so neither command has reached the
        // server.
        Assert.Single(_network.Server.Requests);
    }

    [Fact]
    public void A_file_with_the_right_checksum_is_not_fetched()
    {
        string md5 = "text".getMD5()!;
        _network.Server.On("file", "text");
        Assert.True(_network.Run(new DownloadAndCheckFileCommand(Url("file"), md5, _network.At("file"))).Success);
        // The file stored by the first run has the wanted checksum, so this one succeeds without a
        // request.
        Assert.True(_network.Run(new DownloadAndCheckFileCommand(Url("file"), md5, _network.At("file"))).Success);
        Assert.Equal(2, _network.Server.Requests.Count); // the internet check and one download

        _network.Server.On("file", "other");
        // The checksum matches neither the stored file nor the new body, so the file is fetched,
        // refused with PARSE_ERROR, and the stored one stays.
        var wrong = _network.Run(new DownloadAndCheckFileCommand(Url("file"), "1234", _network.At("file")));
        Assert.Equal(ErrorCodes.PARSE_ERROR, wrong.ErrorCode);
        Assert.Equal("text", File.ReadAllText(_network.At("file")));
    }

    [Fact]
    public void Only_pictures_are_stored_as_pictures()
    {
        Texture? Load(byte[] body, string type, ErrorCodes expected)
        {
            _network.Server.On("picture", (_, stream) => stream.WriteAsync(RawServer.Page(body, headers: $"Content-Type: {type}\r\n")).AsTask());
            var command = DownloadTextureCommand.Get(Url("picture"), _network.At("picture"));
            // Asking again for an address that is still loading returns the same command. By the
            // time the handlers run the address is free again, which lets the next call of Load
            // get a fresh one.
            Assert.Same(command, DownloadTextureCommand.Get(Url("picture"), _network.At("picture")));
            // A handler may ask for the same address at once.
            command.AddCompleteHandler(_ => Assert.False(DownloadTextureCommand.IsLoading(Url("picture"))));
            Assert.Equal(expected, _network.Run(command).ErrorCode);
            return command.LoadedTexture;
        }

        Assert.Null(Load(Encoding.ASCII.GetBytes("<html>"), "text/html", ErrorCodes.HTTP_ERROR));
        // The bytes are a valid picture, so here the content type alone leads to the refusal. In
        // the next line the type is right and the bytes are not, which gives PARSE_ERROR instead.
        Assert.Null(Load(Picture, "text/html", ErrorCodes.HTTP_ERROR));
        Assert.Null(Load(Encoding.ASCII.GetBytes("no picture"), "image/png", ErrorCodes.PARSE_ERROR));
        Assert.Empty(_network.Files);
        Assert.Equal(2, Load(Picture, "image/png", ErrorCodes.NO_ERROR)!.Width);
        Assert.Equal(["picture"], _network.Files);
        Assert.DoesNotContain(_network.Reported, line => line.Contains("Assert"));
    }

    [Fact]
    public void Only_folders_of_the_game_are_deleted()
    {
        string data = Storage.DataFolder;
        Directory.CreateDirectory(Path.Combine(data, "old/deep"));
        Directory.CreateDirectory(Path.Combine(data, "kept"));
        // These names lead to the data folder itself, to its parent, to a sibling by a detour, or,
        // as an absolute path, right out of it. None may delete anything, while the plain name
        // below removes its folder with all that is in it.
        foreach (string name in (string[])["", ".", "..", "old/../kept", "old/..", _network.Folder, "./"])
            _network.Run(new RemoveCachedFolderCommand(name));
        Assert.True(Directory.Exists(_network.Folder) && Directory.Exists(Path.Combine(data, "kept")) && Directory.Exists(Path.Combine(data, "old")));
        _network.Run(new RemoveCachedFolderCommand("old"));
        Assert.False(Directory.Exists(Path.Combine(data, "old")));
    }
}
