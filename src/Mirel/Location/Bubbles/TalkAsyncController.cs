namespace Mirel.Location;

/// <summary>Lets people of a place say something beside the game: two at a time, and each one thing after the other.</summary>
public sealed class TalkAsyncController : MBSingleton<TalkAsyncController>
{
    private const int MAX_SIMULTANEOUSLY_DISPLAYED = 2;
    private const int MAX_QUEUED = 3;

    private readonly List<TalkUnit> _queuedTalk = [];
    private readonly List<TalkUnit> _activeTalk = [];

    /// <summary>Or is about to.</summary>
    public bool IsAnybodySpeaking => _activeTalk.Count + _queuedTalk.Count > 0;

    /// <summary>Somebody has begun or ended.</summary>
    public event Action? SpeakersChanged;

    /// <param name="text">Key of what is said.</param>
    /// <param name="duration">In seconds.</param>
    public void EnqueueTalk(LocationObject obj, string text, float duration)
    {
        if (_queuedTalk.Count >= MAX_QUEUED)
        {
            _queuedTalk.Clear();
            Log.Error(LogSegment.GD, $"Too much 'talk async' enqueued ({MAX_QUEUED}) !");
        }
        _queuedTalk.Add(new TalkUnit(obj, text, duration));
    }

    /// <summary>It is being said, or will be.</summary>
    public bool IsTalkKnown(LocationObject obj, string textKey) =>
        _queuedTalk.Concat(_activeTalk).Any(talk => talk.Object == obj && talk.MessageKey == textKey && talk.Duration > 0);

    public bool IsSpeaking(LocationObject obj) => _activeTalk.Exists(talk => talk.Object == obj);

    /// <param name="text">Null for all that it says.</param>
    public void ClearObjectTalks(LocationObject obj, string? text = null)
    {
        _activeTalk.FindAll(IsMeant).ForEach(static talk => talk.Remove());
        _queuedTalk.RemoveAll(IsMeant);

        bool IsMeant(TalkUnit talk) => talk.Object == obj && (text is null || talk.MessageKey == text);
    }

    public void ClearAllTalks()
    {
        _activeTalk.ForEach(static talk => talk.Remove());
        _activeTalk.Clear();
        _queuedTalk.Clear();
        SpeakersChanged?.Invoke();
    }

    protected override void OnFrame()
    {
        for (int i = _activeTalk.Count - 1; i >= 0; i--)
        {
            _activeTalk[i].Duration -= Time.Delta;
            if (_activeTalk[i] is not ({ Duration: <= 0 } or { IsSpeakerGone: true }))
                continue;
            _activeTalk.RemoveAt(i);
            SpeakersChanged?.Invoke();
        }
        if (_queuedTalk.Count > 0)
            ShowNext();
    }

    private void ShowNext()
    {
        _queuedTalk.RemoveAll(static talk => talk.IsSpeakerGone);
        if (_activeTalk.Count >= MAX_SIMULTANEOUSLY_DISPLAYED)
            return;
        if (_queuedTalk.Find(next => !_activeTalk.Exists(talk => talk.Object == next.Object)) is not { } next)
            return;
        _queuedTalk.Remove(next);
        // Behind a window nobody hears it, and later it would be stale.
        if (!InterfaceController.Instance.CanShowAsyncBubble)
            return;
        next.ShowTalk();
        _activeTalk.Add(next);
        SpeakersChanged?.Invoke();
    }
}

/// <summary>One thing that somebody says.</summary>
public sealed class TalkUnit(LocationObject obj, string messageKey, float duration)
{
    private IBubble? _bubble;

    public LocationObject Object { get; } = obj;

    public string MessageKey { get; } = messageKey;

    /// <summary>Seconds that are left.</summary>
    public float Duration { get; set; } = duration;

    public bool IsSpeakerGone => Object.SceneObject is null;

    public void ShowTalk()
    {
        AudioManager.PlayVoice(Object.Name[(Object.Name.LastIndexOf('/') + 1)..]);
        _bubble = InterfaceController.CreateBubble(UI.Setup.Bubbles.TalkBubble.Create(Object, MessageKey, Duration));
    }

    public void Remove()
    {
        Duration = 0;
        _bubble.Alive()?.Destroy();
    }
}
