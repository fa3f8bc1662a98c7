using System.Globalization;
using Kernova.CloudSave;
using Kernova.Connection;
using Kernova.Connection.Http;

namespace Kernova.Google;

/// <summary>Reads and writes the slot. A new request ends the one before.</summary>
public sealed class GoogleCloud(GamesAccount account, CloudSettings settings) : ICloud
{
    private const string Data = "data";
    private const string Description = "description";
    private const int NotFound = 404;

    private IRequest? _request;

    public event Action<byte[]?>? Loaded;

    public event Action? Saved;

    public event Action<string?>? ErrorOccured;

    public bool IsAvailable => account.HasSlot;

    private string Address => $"{account.Service}saved-games/{Uri.EscapeDataString(account.Player)}/{Uri.EscapeDataString(settings.SaveName)}";

    public void Load() => Send(HTTPMethods.Get, Address, "Error reading game: ", bytes => Loaded?.Invoke(bytes));

    public void Save(byte[] bytes) => Send(HTTPMethods.Post, Address, "Error saving game: ", _ => Saved?.Invoke(), new()
    {
        [Data] = Convert.ToBase64String(bytes),
        [Description] = "Saved Game at " + DateTime.Now.ToString(CultureInfo.InvariantCulture),
    });

    /// <summary>The service has no window of its own here: the slot is emptied.</summary>
    public void ShowDeleteSaveUI(string title, uint count)
    {
        if (IsAvailable)
            Send(HTTPMethods.Post, Address + "/delete", "Error deleting game: ", static _ => { });
        else
            Log.Warning("Cloud is not available, skip");
    }

    private void Send(HTTPMethods method, string address, string failure, Action<byte[]> onAnswer, Dictionary<string, string>? fields = null)
    {
        _request?.Abort();
        IRequest? request = null;
        request = ConnectionFacade.CreateRequest(new RequestParams(new Uri(address), method, (answered, response) =>
        {
            if (request != _request)
                return;
            _request = null;
            if (answered.State == RequestStates.Finished && response is { IsSuccess: true })
                onAnswer(response.Data);
            else if (method == HTTPMethods.Get && response?.StatusCode == NotFound)
                onAnswer([]);
            else
                ErrorOccured?.Invoke($"{failure}{answered.State} {response?.StatusCode}");
        }));
        _request = request;
        foreach (var (name, value) in fields ?? [])
            request.AddField(name, value);
        request.Send();
    }
}
