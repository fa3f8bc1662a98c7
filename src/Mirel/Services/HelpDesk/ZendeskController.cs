/*
 * Opens the help desk's windows and carries letters to its server. Initialize has to run first;
 * until then Open logs an error and shows nothing. The list of letters is fetched and parsed
 * before its window is made, while the other two windows open without a request. A new letter
 * travels from the sheet through Send, and counts as arrived only if the server answers "taken".
 */
using UI.Setup.HelpDesk;

namespace Kernova.Support;

/// <summary>A letter that the player has written.</summary>
/// <param name="Answer">What the support says; null until then.</param>
public sealed record SupportRequest(string Text, string? Answer);

/// <summary>The help desk's screens. Each new letter takes along who the player is and on what the game runs.</summary>
public sealed class ZendeskController(IZendeskDataProvider provider) : ISupport
{
    private const string Requests = "requests";
    private const string Taken = "taken";

    /// <summary>
    /// Filled once in Initialize, so each letter carries the values of that moment.
    /// </summary>
    private readonly Dictionary<string, string?> _hiddenFields = [];
    private readonly AnswerWindow _requests = new();
    /// <summary>
    /// Made on first use and shown again after that.
    /// </summary>
    private NewRequest? _sheet;

    public bool IsInitied { get; private set; }

    public void Initialize()
    {
        // A second call changes nothing: the fields of the first stay.
        if (IsInitied)
        {
            Log.Error(this, "Zendesk already initied!");
            return;
        }
        foreach (var (field, value) in provider.GetCustomFields())
            _hiddenFields[$"{field}"] = value;
        IsInitied = true;
    }

    /// <summary>The screens are in the game's language anyway.</summary>
    public void SetUserLocale(string locale) { }

    public void ShowRequestCreation() => Open(() => InterfaceController.Instance.ShowWindow(_sheet ??= new NewRequest(Send)));

    public void ShowHelpCenter() => Open(static () => InterfaceController.Instance.ShowWindow(new HelpCenter()));

    public void ShowRequestList() => Open(() => _requests.Open(
        $"{provider.Url}{Requests}?player={Uri.EscapeDataString(SaveFacade.UserInfo.PersonId ?? "")}",
        static answer => Read(answer) is { } requests ? new RequestList(requests) : null));

    private static List<SupportRequest>? Read(string? answer)
    {
        try
        {
            // Drops null entries and those without a text, so the window can rely on Text. An
            // empty array gives an empty list and still opens the window; null gives no setup.
            return answer is null
                ? null
                : JsonConvert.DeserializeObject<List<SupportRequest?>>(answer)?.OfType<SupportRequest>()
                    .Where(static request => request.Text is not null)
                    .ToList();
        }
        catch (JsonException e)
        {
            Log.Warning("The help desk answers nonsense:", e.Message);
            return null;
        }
    }

    private void Open(Action show)
    {
        if (IsInitied)
            show();
        else
            Log.Error(this, "Zendesk not initied!");
    }

    /// <summary>
    /// Copies the hidden fields into a new dictionary, so that one letter's text and player don't
    /// end up in the shared one.
    /// </summary>
    private void Send(string text, Action<bool> onSent) => PartnerRequest.Send(provider.Url + Requests, new(_hiddenFields)
    {
        ["application"] = provider.ApplicationId,
        ["client"] = provider.AuthClientId,
        ["player"] = SaveFacade.UserInfo.PersonId,
        ["email"] = SaveFacade.UserInfo.Email ?? "",
        ["text"] = text,
    }, answer => onSent(answer == Taken));
}
