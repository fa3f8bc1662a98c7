using Kernova.UI.Setup;
using UI.Setup.Message;
using UI.Setup.Quests;

namespace Mirel.Story;

/// <summary>
/// All that the story tells goes through here, one item at a time: <c>InterfaceController.Instance.UIQueue.Add(line, GoOn)</c>.
/// Items that belong together have the same callback, which is called once, after the last of them. However an item ends
/// — read, skipped, closed by a loading, without a window — the next one follows.
/// </summary>
public sealed class UIQueue
{
    private readonly Queue<UIInstructionData> _queue = [];

    /// <summary>What shows, or is about to.</summary>
    private UIInstructionData? _current;

    private SkipReason? _skipReason;
    private string _queueAnalitycsId = "";

    public enum SkipReason
    {
        User = 0,
        Migration = 1,
    }

    public bool IsIdle => _current is null;

    /// <param name="endCutsceneShown">Gets the key of the answer that the player gave to the last item, if any.</param>
    public void Add(AbstractUIInstructionData data, Action<string?>? endCutsceneShown)
    {
        var item = new UIInstructionData(data, endCutsceneShown);
        if (_current is not null)
        {
            _queue.Enqueue(item);
            return;
        }
        _current = item;
        if (InterfaceNeighbours.Course.IsSceneLoading)
            InterfaceNeighbours.Course.Ready += ShowAfterLoading;
        else
            ShowCurrentUIInstruction();
    }

    public void ShowCurrentUIInstruction()
    {
        if (_current is not { } item)
        {
            TrackQueueEnd();
            return;
        }
        // A window that has closed asks for the next item, which may show already.
        if (item.IsShown)
            return;
        item.IsShown = true;
        if (_queueAnalitycsId.Length == 0)
            _queueAnalitycsId = item.Data.AnalyticsId;
        if (_skipReason is not null && item.Data.Skipable)
        {
            End(item, null, null);
            return;
        }
        if (CreateWindow(item) is not { } window)
        {
            Log.Error("Unknown cutscne type " + item);
            End(item, null, null);
        }
        else if (!InterfaceController.HasWindowForKey(window.KeyName()))
        {
            Log.Error("No window for " + item);
            End(item, null, null);
        }
        else
        {
            InterfaceController.Instance.ShowWindow(window);
        }
    }

    /// <param name="presenter">The window that is still open and could show the next item.</param>
    public void EndCurrentInstruction(string? answerKey, IUIInstructionPresenter? presenter)
    {
        if (_current is { } item)
            End(item, answerKey, presenter);
        else
            Log.Error("End current cutscene but current is empty");
    }

    /// <summary>Nothing of what waits is shown, nor what is added by those who are told of the end.</summary>
    public void SkipQueueByUser()
    {
        if (_current is null)
            Log.Error("Skipping UI queue by user, but current is empty!");
        else
            SkipQueue(SkipReason.User);
    }

    public void SkipQueueByMigration()
    {
        if (_current is not null)
            SkipQueue(SkipReason.Migration);
    }

    public void SkipQueue(SkipReason reason)
    {
        var outer = _skipReason;
        _skipReason = reason;
        try
        {
            EndCurrentInstruction(null, null);
        }
        finally
        {
            _skipReason = outer;
        }
    }

    private void ShowAfterLoading()
    {
        InterfaceNeighbours.Course.Ready -= ShowAfterLoading;
        ShowCurrentUIInstruction();
    }

    private AbstractSetup? CreateWindow(UIInstructionData item)
    {
        return item.Data switch
        {
            CutsceneBubbleData bubble => CutsceneBubble.Create(bubble, OnComplete, OnSkip),
            CutsceneDialogData line => CutsceneDialog.Create(line, OnComplete, OnSkip),
            CutsceneDialogEffectData effect => CutsceneDialog.Create(effect, OnComplete, OnSkip),
            ComixChapterData chapter => Chapter.Create(chapter, OnComplete),
            _ => null,
        };

        void OnComplete(string? answerKey, IUIInstructionPresenter? presenter) => End(item, answerKey, presenter);

        void OnSkip() => Skip(item);
    }

    private void Skip(UIInstructionData item)
    {
        if (_current == item)
            SkipQueueByUser();
    }

    /// <summary>Each item ends once. Windows may say so again, or late.</summary>
    private void End(UIInstructionData item, string? answerKey, IUIInstructionPresenter? presenter)
    {
        if (_current != item || item.HasEnded)
            return;
        item.HasEnded = true;
        try
        {
            if (!_queue.TryPeek(out var next) || next.OnEndInstructionAction != item.OnEndInstructionAction)
                item.OnEndInstructionAction?.Invoke(answerKey);
        }
        finally
        {
            // What was added just now is next.
            _current = _queue.TryDequeue(out var following) ? following : null;
            HandOver(presenter);
        }
    }

    private void HandOver(IUIInstructionPresenter? presenter)
    {
        if (presenter is null)
        {
            ShowCurrentUIInstruction();
        }
        else if (_current is { } item && presenter.CanShowUIInstruction(item.Data))
        {
            item.IsShown = true;
            presenter.ShowUIInstruction(item.Data, (answerKey, window) => End(item, answerKey, window), () => Skip(item));
        }
        else
        {
            presenter.CloseUIInstruction(ShowCurrentUIInstruction);
        }
    }

    private void TrackQueueEnd()
    {
        if (_queueAnalitycsId.Length == 0)
            return;
        if (_skipReason == SkipReason.User)
            new TrackDialogCommand(_queueAnalitycsId, TrackDialogCommand.DialogEvent.Skip).Execute();
        _queueAnalitycsId = "";
    }

    private sealed class UIInstructionData(AbstractUIInstructionData data, Action<string?>? onEndInstructionAction)
    {
        public AbstractUIInstructionData Data { get; } = data;

        public Action<string?>? OnEndInstructionAction { get; } = onEndInstructionAction;

        public bool IsShown { get; set; }

        public bool HasEnded { get; set; }

        public override string ToString() => Data.ToString();
    }
}
