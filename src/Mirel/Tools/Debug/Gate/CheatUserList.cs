using Kernova.Connection.Http;

namespace Mirel.Debuggers;

/// <summary>Fetches a list of players from the content server.</summary>
public abstract class AbstractGetUserListFromCDNCommand : AbstractServiceCommand
{
    protected AbstractGetUserListFromCDNCommand()
    {
        method = HTTPMethods.Get;
        endpoint = Secure(BuildSettings.ContentServer) + "m3/content/" + Filename;
        ConnectionCheckBehaviour = Kernova.Connection.ConnectionCheckBehaviour.Silent;
    }

    /// <summary>Ids of persons, as their saves have them.</summary>
    public List<string> Ids { get; private set; } = [];

    protected abstract string Filename { get; }

    /// <summary>Nobody on the way may put a name on the list.</summary>
    private static string Secure(string server) =>
        Uri.TryCreate(server, UriKind.Absolute, out var address) && address is { IsLoopback: false, Scheme: "http" }
            ? server.Replace("http://", "https://", StringComparison.OrdinalIgnoreCase)
            : server;

    protected override void ProcessSuccess(string text)
    {
        try
        {
            Ids = JsonConvert.DeserializeObject<List<string>>(text) ?? [];
        }
        catch (JsonException problem)
        {
            LogError(problem.Message);
        }
    }
}

/// <summary>Who may use the cheats.</summary>
public sealed class GetCheatUserListCommand : AbstractGetUserListFromCDNCommand
{
    protected override string Filename => "cheat_android";
}
