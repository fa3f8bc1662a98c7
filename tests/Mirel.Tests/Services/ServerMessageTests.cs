/*
 * Fetches messages for one player from a local server and follows what they bring: gifts, figures,
 * a mended save or the save of somebody else. Commands go through Run, which steps the game until
 * they are complete, and Answer gives the signed replies that the message command accepts. The
 * manager, the save and the cloud facade are reached through static instances, so a test sets them
 * up before it runs a command. Small clients in memory stand for the table and the file store.
 */
using Kernova.AWS;
using Kernova.AWS.DDB;
using Kernova.AWS.S3;
using Kernova.Bundles;
using Kernova.Commands;
using Kernova.Connection;
using Kernova.Extensions;
using Kernova.Saves;
using Kernova.ServerMessage;
using Kernova.Utils.Files;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Debuggers;
using Mirel.Tests.Ui;
using Newtonsoft.Json;
using ServerMessages;

namespace Mirel.Tests.Services;

/// <summary>What the makers of the game have for one player.</summary>
public sealed class ServerMessageTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();
    private readonly RawServer _server = new();

    public ServerMessageTests()
    {
        _server.On("connection", "cdn_avaliable");
        ConnectionFacade.Settings.CheckFileRepoURL = _server.Address;
        // The object is not kept, as the tests reach it by ServerMessageManager.Instance. The
        // connection is checked last, when the server and its address are set.
        _ = new ServerMessageManager(new ServerMessageDataProvider(_server.Address + "api/key"), SaveFacade.Instance);
        Run(new CheckInternetCommand());
    }

    public void Dispose()
    {
        _interface.Dispose();
        _server.Dispose();
        SavedGames.Delete();
    }

    [Fact]
    public void Gifts_wait_in_the_save_and_others_where_they_are_asked_for()
    {
        // Three messages in one answer, each for another taker. The one without a type holds only
        // a figure, and the "hot_header" is shown in place of the header "h".
        Answer("""
            [{ "type": "Reward", "header": "h", "hot_header": { "en": "Hello" }, "reward": [{ "item": "resources/coin", "value": 7 }] },
             { "type": "recovery", "save": "mended" }, { "level": 5, "payments": null }]
            """);
        Assert.True(Run(new GetServerMessagesCommand()).Success);
        ServerGifts.Keep();
        Assert.Equal("Hello", Assert.Single(SaveFacade.MiscInfo.Gifts).GetHeader());
        Assert.Equal(5L, Assert.Single(new ServerStatistics().Take()!).Value);
        Assert.Equal("mended", ServerMessageManager.Instance.PopMessage<RecoveryServerMessageToken>()!.Save);
        // Asks for a message of any kind, so null means that the gift, the figure and the recovery
        // have all been taken out.
        Assert.Null(ServerMessageManager.Instance.PopMessage<AbstractServerMessageToken>());

        // A single message may also come without a list around it.
        Answer("""{ "type": "recovery", "save": "another" }""");
        Run(new GetServerMessagesCommand());
        Assert.Equal("another", ServerMessageManager.Instance.PopMessage<RecoveryServerMessageToken>()!.Save);
    }

    [Theory]
    [InlineData("{}", true, ErrorCodes.NO_ERROR)]
    [InlineData("""{ "data": "[]", "hash": "forged" }""", false, ErrorCodes.WRONG_RESPONSE)]
    [InlineData("oops", false, ErrorCodes.PARSE_ERROR)]
    [InlineData("broken data", false, ErrorCodes.PARSE_ERROR)]
    public void Whatever_the_server_says_what_is_there_stays(string answer, bool success, ErrorCodes code)
    {
        // This case is signed by Answer, so it passes the check of the hash and fails only when
        // the data inside is parsed. "oops" fails earlier, as the answer itself is no JSON, and
        // "{}" is a success without messages.
        if (answer == "broken data")
            Answer("[{ \"type\": ");
        else
            _server.On("api/key/" + SaveFacade.UserInfo.PersonId, answer);
        // Put there before the command runs, to show that neither an empty answer nor a failed one
        // removes waiting messages.
        ServerMessageManager.Instance.AddMessage(new RecoveryServerMessageToken());
        var command = Run(new GetServerMessagesCommand());
        Assert.Equal((success, code), (command.Success, command.ErrorCode));
        Assert.NotNull(ServerMessageManager.Instance.PopMessage<RecoveryServerMessageToken>());
    }

    [Fact]
    public void A_mended_save_that_cannot_be_fetched_is_fetched_later_and_once()
    {
        var files = new Files();
        var player = new AwsIdentifyClient(new AwsServices(""));
        player.SetIdentity("id", "token");
        _ = new AwsFacade(player, files, null!, null!, [], new IdentifySettings("http://identity/", "", ""), new S3Settings("key", "bucket", "save", "progress", "recovery"), null!);
        SaveFacade.UserInfo.UserName = "mended";
        Assert.True(SaveFacade.Instance.Save());
        // The bytes are taken while the name is "mended" and before there is a gift, so the gift
        // counted later can only come from the save that was being played.
        byte[] mended = SaveFacade.Instance.GetPackedBytes()!;
        SaveFacade.UserInfo.UserName = "broken";
        SaveFacade.MiscInfo.Gifts.Add(new("h", "d", "i", []));

        ServerMessageManager.Instance.AddMessage(new RecoveryServerMessageToken { Save = "mended" });
        // The store has no content yet and answers with a timeout. The save stays as it is and the
        // message stays too, or the next run would have nothing to fetch.
        Run(new CheckRecoveryCommand());
        Assert.Equal("broken", SaveFacade.UserInfo.UserName);
        files.Content = mended;
        Run(new CheckRecoveryCommand());
        // The name comes from the fetched save, but the one gift is carried over from the save it
        // replaces.
        Assert.Equal(("mended", 1), (SaveFacade.UserInfo.UserName, SaveFacade.MiscInfo.Gifts.Count));

        SaveFacade.UserInfo.UserName = "played on";
        // The message was used up by the run that succeeded. Were it still there, the name would
        // go back to "mended".
        Run(new CheckRecoveryCommand());
        Assert.Equal("played on", SaveFacade.UserInfo.UserName);
    }

    [Fact]
    public void New_messages_can_take_the_place_of_all_others()
    {
        var messages = ServerMessageManager.Instance;
        messages.AddMessage(new RecoveryServerMessageToken { Save = "old" });
        messages.SetMessages([new RecoveryServerMessageToken { Save = "new" }]);
        // Popped twice: the first gives "new", and the null after it shows that "old" is gone and
        // was not merely put behind.
        Assert.Equal(("new", null), (messages.PopMessage<RecoveryServerMessageToken>()!.Save, messages.PopMessage<RecoveryServerMessageToken>()));
    }

    /// <summary>Names that lead elsewhere are not even asked for.</summary>
    [Theory]
    [InlineData("player.7z", true)]
    [InlineData("unknown.7z", false)]
    [InlineData("../player.7z", false)]
    public void A_save_can_be_fetched_from_the_server(string name, bool isThere)
    {
        string save = Path.Combine(Storage.DataFolder, "save.db"), archive = Path.Combine(Storage.DataFolder, "packed.7z");
        File.WriteAllText(save, "all that a player has");
        // A real archive is packed, since the command has to unpack what it fetches and leave
        // save.db in its folder.
        FileFacade.Make7zArchiveExternal([save], archive, Storage.DataFolder);
        _server.On("saves/player.7z", (_, stream) => stream.WriteAsync(RawServer.Page(File.ReadAllBytes(archive))).AsTask());
        _ = new BundlesModel(new BundlesSettings { repositoryURL = _server.Address }, GameServices.Provider.GetRequiredService<IFiles>());
        Assert.Equal(isThere, Run(new LoadRemoteSaveCommand(name)).Success);
        string fetched = Path.Combine(LoadRemoteSaveCommand.Folder, "save.db");
        // For a name that is unknown or leads out of the folder, no file may be left either, so
        // null is expected.
        Assert.Equal(isThere ? "all that a player has" : null, File.Exists(fetched) ? File.ReadAllText(fetched) : null);
    }

    /// <summary>The servers know the player by the id, so nobody else plays under it.</summary>
    [Fact]
    public void Developers_play_on_with_another_save_and_keep_their_own()
    {
        var save = SaveFacade.Instance;
        string fetched = Path.Combine(Storage.DataFolder, "save_fetched.db");
        (SaveFacade.UserInfo.UserName, SaveFacade.UserInfo.PersonId) = ("a player", "1");
        Assert.True(save.Save());
        File.WriteAllBytes(fetched, save.GetPackedBytes()!);
        (SaveFacade.UserInfo.UserName, SaveFacade.UserInfo.PersonId) = ("a developer", "2");

        // A file that is no save must be refused before anything is replaced, so the developer's
        // name is still there.
        File.WriteAllText(fetched + "~", "no save");
        Assert.False(SavesDebugger.PlayOn(fetched + "~"));
        Assert.Equal("a developer", SaveFacade.UserInfo.UserName);
        Assert.True(SavesDebugger.PlayOn(fetched));

        // The path is taken before WhoIsIn runs. The developer's own save is not overwritten but
        // set aside as Replaced.
        string own = Assert.Single(save.GetPaths.GetAsideFiles(SetAsideReason.Replaced)).FullName;
        // The name of the player comes along but the id "1" does not, while the save set aside
        // keeps its id "2".
        Assert.Equal(("a player", null), WhoIsIn(save.GetPaths.MainPath));
        Assert.Equal(("a developer", "2"), WhoIsIn(own));

        (string? Name, string? Id) WhoIsIn(string file)
        {
            // Loads the file into the running save to read it, which overwrites what was there, so
            // this is used only at the end.
            Assert.True(save.Update(File.ReadAllBytes(file)));
            return (SaveFacade.UserInfo.UserName, SaveFacade.UserInfo.PersonId);
        }
    }

    [Fact]
    public void Tables_give_rows_and_take_them()
    {
        var player = new AwsIdentifyClient(new AwsServices(""));
        player.SetIdentity("id", "token");
        var table = new Table();
        _ = new AwsFacade(player, null!, null!, table, [], new IdentifySettings("http://identity/", "", ""), new S3Settings("key", "bucket", "save", "progress", "recovery"), null!);
        Assert.True(Run(new SaveToDbCommand<RecoveryServerMessageToken>(new RecoveryServerMessageToken { Save = "one" })).Success);
        var query = Run(new QueryDbCommand<RecoveryServerMessageToken>(new DbQueryOperationConfig("saves", "#p = :p", [], [])));
        Assert.Equal((true, "one"), (query.Success, Assert.Single(query.ResultList).Save));
        // A list of numbers cannot be read as the text that Save holds, so the query has to fail
        // rather than give half a row.
        table.Row["save"] = new[] { 1 };
        Assert.False(Run(new QueryDbCommand<RecoveryServerMessageToken>(new DbQueryOperationConfig("saves", "#p = :p", [], []))).Success);
    }

    /// <summary>
    /// The hash depends on the "sig" of the request, so the answer can only be made when the
    /// request is there. The sig ends at the next space, and "m" is added before hashing: a sig of
    /// "ab" gives the MD5 of "abm".
    /// </summary>
    private void Answer(string data) => _server.On("api/key/" + SaveFacade.UserInfo.PersonId, (request, stream) =>
    {
        string sig = request.Split("sig=")[1].Split(' ')[0];
        string answer = JsonConvert.SerializeObject(new { data, hash = (sig + "m").getMD5() });
        return stream.WriteAsync(RawServer.Page(System.Text.Encoding.UTF8.GetBytes(answer))).AsTask();
    });

    /// <summary>
    /// Gives the command back once it is complete, so that the caller can read Success, ErrorCode
    /// or the results from it.
    /// </summary>
    private T Run<T>(T command) where T : AbstractCommand
    {
        command.Execute();
        Patience.Until(() => command.Complete, () => _interface.Step(0.001f));
        return command;
    }

    /// <summary>Has one row.</summary>
    private sealed class Table : IDbClient
    {
        public Dictionary<string, object?> Row { get; private set; } = [];

        /// <summary>
        /// Answers at once and with the same row whatever the query says, so the conditions in the
        /// test have no effect.
        /// </summary>
        public void FromQuery(DbQueryOperationConfig query, Action<Exception?, List<Dictionary<string, object?>>?> whenDone) => whenDone(null, [Row]);

        public void LoadObject<T>(string hashKey, Action<Exception?, T?> whenDone) => throw new NotSupportedException();

        public void SaveObject<T>(T saved, Action<Exception?> whenDone)
        {
            // Goes through JSON to turn an object into columns, so the row has the names that the
            // serializer gives, such as "save".
            Row = JsonConvert.DeserializeObject<Dictionary<string, object?>>(JsonConvert.SerializeObject(saved))!;
            whenDone(null);
        }
    }

    /// <summary>One file under every name, or nothing that answers.</summary>
    private sealed class Files : IS3Client
    {
        public byte[]? Content { get; set; }

        /// <summary>
        /// Without content the handler gets an error and no bytes, so a test lets the store recover
        /// by setting Content.
        /// </summary>
        public void GetObject(string key, Action<Exception?, byte[]?> handler) => handler(Content is null ? new TimeoutException() : null, Content);

        public void PostObject(string key, Stream stream, Action<Exception?> handler) => handler(null);

        public void ListObjects(string prefix, Action<Exception?, List<S3ObjectVO>> handler) => handler(null, []);
    }
}
