namespace Kernova.Analytics;

/// <summary>Messages that have not arrived yet, one copy for each server.</summary>
public sealed class MessageQueue(AnalyticsSettings settings)
{
    /// <summary>Somebody may play for weeks without a connection.</summary>
    public const int MostWaiting = 1000;

    private const string Scheme = "http://";

    /// <summary>What is missed least comes first.</summary>
    private static readonly string[] Dispensable = [nameof(MessageTypes.pgr), nameof(MessageTypes.temp), nameof(MessageTypes.evt)];
    private MessageVO? _inFlight;

    public string ApiKey { get; set; } = "";

    public string UserId { get; set; } = "";

    public Queue<MessageVO> Messages { get; set; } = [];

    /// <summary>Those that the server has not confirmed, the one in flight first.</summary>
    public IEnumerable<MessageVO> Unconfirmed => _inFlight is null ? Messages : Messages.Prepend(_inFlight);

    /// <summary>What is unconfirmed has changed since the last time it was written.</summary>
    public bool IsChanged { get; set; }

    public void Add(MessageVO message)
    {
        message.AddUserInfo(UserId);
        foreach (string url in settings.GetUrls(message.Type))
        {
            var copy = message.Clone();
            copy.Url = GetUrl(url);
            Messages.Enqueue(copy);
        }
        while (Messages.Count > MostWaiting)
            DropOne();
        IsChanged = true;
    }

    /// <summary>Takes the oldest out to send it; <see cref="Confirm"/> or <see cref="PutBack"/> ends that.</summary>
    public MessageVO? Pop()
    {
        _inFlight = Messages.TryDequeue(out var oldest) ? oldest : null;
        return _inFlight;
    }

    /// <summary>The message in flight is done with.</summary>
    public void Confirm() => (_inFlight, IsChanged) = (null, true);

    /// <summary>The message in flight has to be sent once more, to the same server.</summary>
    public void PutBack()
    {
        if (_inFlight is not { } message)
            return;
        // Another thread may still write the ones that it had.
        message.Params = new(message.Params);
        message.AddUserInfo(UserId);
        if (settings.GetUrls(message.Type).FirstOrDefault(url => message.Url.StartsWith(Scheme + url, StringComparison.Ordinal)) is { } url)
            message.Url = GetUrl(url);
        Messages.Enqueue(message);
        Confirm();
    }

    public bool IsHaveMessages() => Messages.Count > 0;

    public int Count() => Messages.Count;

    public void Clear()
    {
        Messages.Clear();
        IsChanged = true;
    }

    private void DropOne()
    {
        var messages = Messages.ToList();
        messages.RemoveAt(Dispensable.Select(type => messages.FindIndex(message => message.Type == type)).FirstOrDefault(static index => index >= 0));
        Messages = new(messages);
    }

    private string GetUrl(string url) => $"{Scheme}{url}{ApiKey}/";
}
