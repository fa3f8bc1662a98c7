/*
 * Fills the quest window and runs it in one of two modes: the plain view of a quest, or reward
 * mode for a completed one. InitWith picks quest and mode through Choose, then fills the progress,
 * the task list and the reward images; OnShow starts the reward scene and allows closing. In
 * reward mode Collect sends the images off, and the last to arrive closes the window. The window
 * is reusable, so InitWith first answers the previous caller's callback and resets the collecting
 * state.
 */
using System.Globalization;
using NewUISystem.Items;
using UI;
using UI.Setup.Quests;

namespace Mirel.Quests.Ui;

/// <summary>
/// A quest: what it is about, its tasks with a way to each, and what it pays. A completed quest lets its reward fly to the
/// counters; the player has had it since the completion.
/// </summary>
public sealed class QuestSection : ViralSection<UI.Setup.Quests.Quest>, IListSource
{
    private const string StartRewardTrigger = "Reward";
    private const string DisappearRewardTrigger = "DisappearReward";

    /// <summary>Of a cell, in the list's own units.</summary>
    private const float CellSize = 229.2f;

    /// <summary>So many fit without scrolling.</summary>
    private const int VisibleTasks = 3;

    /// <summary>In seconds. The rewards pop up one after the other.</summary>
    private const float PopTime = 0.35f, PopsBegin = 0.45f, BetweenPops = 0.13f;

    [Authored] private QuestsItem _cellTemplate;
    [Authored] private Area _progressRectTransform;
    [Authored] private Text _progressText;
    [Authored] private float _progressMaxWidth;
    [Authored] private Text _description;
    [Authored] private Text _questlinePreviewText;
    [Authored] private Image _locationPreview;
    [Authored] private ListView _scroller;
    [Authored] private UIButtonHolder _collectRewardButton;
    [Authored] private SceneObject _questRewardsContainer;
    [Authored] private ItemRewardPrefabsCollection _rewardPrefabs;

    /// <summary>Shows beside a completed quest.</summary>
    [Authored] private SceneObject _feast;
    [Authored] private Image _feastPicture;

    /// <summary>Hears "Reward" and "DisappearReward".</summary>
    [Authored] private StateAnimator _rewardAnimator;

    private readonly List<RewardImageItem> _rewards = [];
    private bool _canBeClosed;
    private bool _isRewardMode;
    /// <summary>
    /// Set by Collect and reset by InitWith; it blocks a second collection and keeps OnShow from
    /// starting the reward scene again.
    /// </summary>
    private bool _isCollecting;
    /// <summary>
    /// Arrivals since InitWith, compared with the number of images in _rewards.
    /// </summary>
    private int _rewardsCollected;
    private Action? _callbackForQuestComplete;
    /// <summary>
    /// Belongs to _showingQuest; Show sets both together, and they must not drift apart.
    /// </summary>
    private JConfigQuest? _questConfig;
    private ObjectQuest? _showingQuest;

    public override bool IsReusable => true;

    protected override bool IsCanClose => _canBeClosed;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    public override void InitWith(UI.Setup.Quests.Quest? setup)
    {
        // Whoever has asked before gets an answer, too.
        WindowClosingCallback();
        // Collect turns this off, so a reused window has to turn it on again.
        UseAnimation = true;
        base.InitWith(setup);
        if (setup is null)
            return;
        (_callbackForQuestComplete, _isCollecting, _rewardsCollected) = (setup.CallBack, false, 0);
        _rewardAnimator.Reset();
        _scroller.Source = this;
        var type = setup.QuestObject.QuestLine.LineType;
        new TrackBookActionCommand(type, setup.QuestObject.Name, TrackBookActionCommand.ActionType.open, TrackBookActionCommand.NoTask).Execute();
        _feast.Active = false;
        // Has to run before ShowRewards, which reads the config set by Show and the mode set by
        // Choose.
        Show(Choose(setup.QuestObject, setup.Parameters));
        // In the plain view Choose returns the given quest, so the one marked here is the one on
        // display. In reward mode another quest may be showing, and nothing is marked.
        if (!_isRewardMode)
            SaveFacade.Quests.SetQuestShown(setup.QuestObject.QuestLine.Self ?? "", setup.QuestObject.Name, shown: true);
        ShowRewards();
    }

    public override void OnShow()
    {
        base.OnShow();
        // Paired with OnHide, so that a hidden window kept for reuse doesn't react to expiry.
        Manager.QuestLineExpired += OnQuestLineExpired;
        if (_isRewardMode && !_isCollecting)
            OnRewardsShown();
        // Three tasks stay fixed and four scroll. Without a config the comparison is false.
        _scroller.Vertical = _questConfig?.TaskList.Count > VisibleTasks;
        _canBeClosed = true;
    }

    public override void OnHide()
    {
        Manager.QuestLineExpired -= OnQuestLineExpired;
        base.OnHide();
    }

    public override void Close()
    {
        base.Close();
        WindowClosingCallback();
    }

    /// <summary>The number that a quest's name ends with, "12" for "quest_12"; empty without one.</summary>
    public static string GetIndex(string questName) => questName[questName.AsSpan().TrimEnd("0123456789").Length..];

    /// <summary>Also for clips of the window.</summary>
    public void WindowClosingCallback() => Once.Tell(ref _callbackForQuestComplete);

    /// <summary>For clips during which the player must not close it.</summary>
    public void ToggleUserInteraction(bool isOn) => _canBeClosed = isOn;

    /// <summary>
    /// Zero without a config, so the list has no cell to ask GetCellView for, which relies on the
    /// config being there.
    /// </summary>
    public int GetNumberOfCells(ListView list) => _questConfig?.TaskList.Count ?? 0;

    public float GetCellViewSize(ListView list, int dataIndex) => CellSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var cell = list.TakeCell(_cellTemplate);
        var tasks = _questConfig!.TaskList;
        var task = tasks[dataIndex];
        // Null when the quest holds no live task with this number; the cell then counts as
        // complete.
        var live = _showingQuest!.TaskList?.FirstOrDefault(other => other.Config.Id == task.Id);
        // Several tasks may share one number, and the first of them lends its words and picture.
        // Find always succeeds, as the task itself matches.
        cell.SetTaskCellView(tasks.Find(other => other.Id == task.Id)!, task, _showingQuest, live, _showingQuest.QuestLine.LineType);
        cell.SetNext(task == FindNextTask());
        // A cell taken from the list may still carry the handler from earlier use. Removing it
        // first keeps it to one call per click, and does nothing on a fresh cell.
        cell.OnDoItClick -= OnDoItClick;
        cell.OnDoItClick += OnDoItClick;
        return cell;
    }

    protected override void SetButtons()
    {
        base.SetButtons();
        _collectRewardButton.GetOrInstantiate()?.InitWith(Collect, Localization.String("mobile.buttons.collectreward"));
    }

    protected override void SetText()
    {
        base.SetText();
        WindowName = "QuestWindow";
        if (_showingQuest is not { } quest)
            return;
        SetHeaderText(Localization.String(_questConfig?.Title ?? ""));
        _questlinePreviewText.Value = Localization.String(quest.QuestLine.Title ?? "");
        _description.Value = Localization.String(_questConfig?.Description ?? "");
    }

    /// <summary>The one that was asked for, or the completed one whose reward nobody has seen.</summary>
    private ObjectQuest Choose(ObjectQuest given, QuestWindowParams? parameters)
    {
        // Reset first, so that each early return below leaves the plain view.
        _isRewardMode = false;
        if (parameters is not { ShowReward: true })
        {
            if (parameters is { ShowNextQuest: true })
                Report("GD Error: Window instruction with show_next is not allowed without show_reward.");
            return given;
        }
        if (Manager.FindQuestToReward(given.GetActualLocation(), given, parameters.Rewarded) is not { } last)
        {
            Report("Can't show quest reward: no finished quest data. It might be either a GD error or normal behaviour if the game has been reset.");
            return given;
        }
        // OnRewardsShown saves this flag, so asking again for the same reward falls back to the
        // given quest.
        if (SaveFacade.Quests.GetQuest(last.QuestLine.Self ?? "", last.Name) is { IsRewardShown: true })
        {
            Report("GD Error: Tried to show a reward more than once for the same quest.");
            return given;
        }
        _isRewardMode = true;
        return last;
    }

    private void Report(string fault) => BugTrack.NotifyError(BugData.Get(this).Add(fault));

    private void Show(ObjectQuest quest)
    {
        (_showingQuest, _questConfig) = (quest, quest.Config);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_locationPreview, _questConfig?.Lib?.Icon);
        int total = _questConfig?.TaskList.Count ?? 0, finished = total == 0 ? 0 : quest.TaskList?.CompletedCount ?? 0;
        _progressRectTransform.Owner.Active = finished > 0;
        // With a full width of 300, two of five tasks give 300 * 2 / 5 = 120. The width is a
        // float, so the division loses no fraction, and zero tasks never reach it.
        _progressRectTransform.SizeDelta = _progressRectTransform.SizeDelta with { X = total == 0 ? 0 : _progressMaxWidth * finished / total };
        _progressText.Value = string.Create(CultureInfo.InvariantCulture, $"{finished}/{total}");
        _scroller.Reload();
        // The jump comes after Reload, when the list has the cells of this quest. With no next
        // task the list isn't moved.
        if (FindNextTask() is { } next)
            _scroller.JumpTo(_questConfig!.TaskList.IndexOf(next));
    }

    private TokenTask? FindNextTask() => _showingQuest?.FindNextTask()?.Config;

    private void ShowRewards()
    {
        foreach (var old in _rewards)
        {
            if (old.IsAlive())
                old.Owner.Destroy();
        }
        _rewards.Clear();
        foreach (var reward in _questConfig?.RewardList ?? [])
        {
            // A reward without a prefab is skipped, so _rewards can be shorter than the config's
            // list. Collect therefore counts against _rewards.
            if (_rewardPrefabs.GetPrefabForItem(reward.Item ?? "")?.Copy(_questRewardsContainer).Get<RewardImageItem>() is not { } view)
                continue;
            view.SetImageAndCount(reward, isNeedShowCount: true);
            view.SetGlow(_isRewardMode);
            view.Animate(null);
            _rewards.Add(view);
        }
        _questRewardsContainer.Parent!.Active = _rewards.Count > 0 || _isRewardMode;
    }

    /// <summary>It never comes a second time, whatever happens now.</summary>
    private void OnRewardsShown()
    {
        SaveFacade.Quests.SetQuestRewardShown(_showingQuest!.QuestLine.Self ?? "", _showingQuest.Name, shown: true);
        SaveFacade.Quests.ClearMultitaskSessions(_showingQuest.Name);
        _rewardAnimator.SetTrigger(StartRewardTrigger);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_feastPicture, _questConfig?.Lib?.Icon);
        _feast.Active = true;
        for (int i = 0; i < _rewards.Count; i++)
        {
            // Starts at zero so that each image stays unseen until its turn. The third one (i = 2)
            // starts at 0.45 + 2 * 0.13 = 0.71 seconds and stands at 1.06.
            _rewards[i].Owner.LocalScale = Vector3.Zero;
            Tween.Scale(_rewards[i].Owner, 1, PopTime).Ease(Ease.OutBack).After(PopsBegin + i * BetweenPops).InRealTime();
        }
        AudioManager.PlaySound(SoundEnum.QuestComplete);
    }

    private void Collect()
    {
        // Ignores further clicks, the plain view, and clicks while the window itself is still
        // moving.
        if (_isCollecting || !_isRewardMode || IsAnimating)
            return;
        (_isCollecting, UseAnimation) = (true, false);
        _feast.Active = false;
        _rewardAnimator.SetTrigger(DisappearRewardTrigger);
        // With no images no arrival would ever close the window, so it closes here.
        if (_rewards.Count == 0)
        {
            Close();
            return;
        }
        // Kept for the callbacks below: an image that arrives after the window has moved on to
        // another quest must not count for that one.
        var opened = _showingQuest;
        // Works on a copy, so that a change to _rewards during the loop can't break it.
        foreach (var view in _rewards.ToArray())
        {
            view.CollectAnimated(
                () =>
                {
                    // The counter is raised only if both checks before it hold. With three images,
                    // the third arrival closes the window.
                    if (_isCollecting && opened == _showingQuest && ++_rewardsCollected == _rewards.Count)
                        Close();
                },
                animationDelay: 0);
        }
    }

    /// <summary>
    /// The cell has already asked the manager to focus on the target before it raises this, so the
    /// window only has to get out of the way.
    /// </summary>
    private void OnDoItClick(QuestsItem cell)
    {
        // Quick players don't wait until it stands.
        if (IsAnimating)
            Close();
        else
            CloseWindowAnimated();
    }

    private void OnQuestLineExpired(GlobalQuestLine questLine) => CloseWindowAnimated();
}
