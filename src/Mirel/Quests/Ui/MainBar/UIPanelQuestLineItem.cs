using System.Globalization;
using UI.Setup.Questline;
using UI.Setup.Quests;

namespace Mirel.Quests.Ui;

/// <summary>What the button of a questline shows: its picture, how far its quest is or how long it lasts, and a sign for news.</summary>
public sealed class UIPanelQuestLineItem : Component
{
    /// <summary>In seconds: before a movement of the sign, and before one that has waited until the button shows again.</summary>
    private const float MIN_ROUTINE_DELAY = 0.1f, ROUTINE_DELAY = 1;

    private const string NewTrigger = "New";

    [Authored] private Image _icon;

    /// <summary>There is something that the player has not seen.</summary>
    [Authored] private SceneObject _hotBudgeIcon;

    /// <summary>Moves the sign when something is new.</summary>
    [Authored] private StateAnimator _labelsAnimator;

    [Authored] private UITimerPanelHolder _timerHolder;

    /// <summary>Tasks that are done, of all; in the place of the time for a questline without an end.</summary>
    [Authored] private Text _progress;

    private GlobalQuestLine? _qline;
    private string? _cachedTrigger;
    private AnimatorMoment _cachedAnimState;
    private Routine? _triggerRoutine;

    /// <summary>Its name.</summary>
    public string? QuestLine => _qline?.Name;

    private bool CanAnimate => _labelsAnimator is { Enabled: true, Owner.ActiveInTree: true };

    public void Init(GlobalQuestLine questLine)
    {
        var quest = questLine.GetActiveQuests().FirstOrDefault();
        bool isSeen = quest is null ? !questLine.IsNew : SaveFacade.Quests.GetQuest(questLine.Name, quest.Name) is { IsQuestShown: true };
        if (_qline is null && !isSeen)
            ShowNewQuest();
        _qline = questLine;
        if (questLine.Type != QuestLineTypeEnum.MainQuestLine && (questLine.QuestLine.Lib?.WaitIcon ?? questLine.QuestLine.Lib?.Icon) is { } picture)
            ImageLoader.Instance.SetSpriteToImage(_icon, picture);
        bool hasEnd = questLine is { HasEndTime: true };
        if (hasEnd && _timerHolder.GetOrInstantiate() is { } timer)
            CountdownTimer.Init(timer, questLine.EndTime!.Value, questLine.QuestLine.StartWarning, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays);
        else
            _timerHolder.DestroyElement();
        ShowProgress(hasEnd ? null : quest);
    }

    public void ShowNewQuest()
    {
        _hotBudgeIcon.Active = true;
        ActivateTrigger(NewTrigger, immediately: false);
    }

    /// <summary>Some places keep quiet about it.</summary>
    public void ShowTaskComplete()
    {
        if (ObjectScene.CurrentLocation?.Config is not { ShowTaskCompletedMessages: false })
            ShowNewQuest();
    }

    /// <summary>Of the sign's animator. While that can't play, the last trigger waits for it.</summary>
    public void ActivateTrigger(string triggerName, bool immediately)
    {
        _cachedTrigger = triggerName;
        if (!CanAnimate)
            return;
        if (immediately)
            _labelsAnimator.SetTrigger(triggerName);
        else
            TriggerAfter(MIN_ROUTINE_DELAY);
    }

    public void Click()
    {
        (_cachedAnimState, _cachedTrigger) = (default, null);
        StopTrigger();
        _hotBudgeIcon.Active = false;
        if (_qline is { } questLine)
            InterfaceController.Instance.ShowWindow(questLine.IsAvailable ? Start.Create(questLine, () => QuestWindows.ShowFirstQuest(questLine)) : Quest.Create(questLine));
    }

    protected override void OnEnabled()
    {
        if (_cachedAnimState.State is not null)
            _labelsAnimator.Play(_cachedAnimState);
        if (_cachedTrigger is not null)
            TriggerAfter(ROUTINE_DELAY);
    }

    protected override void OnDisabled() => StopTrigger();

    protected override void OnFrame() => _cachedAnimState = _labelsAnimator.Moment;

    private void TriggerAfter(float seconds)
    {
        StopTrigger();
        _triggerRoutine = StartRoutine(Trigger(seconds));
    }

    private void StopTrigger()
    {
        _triggerRoutine?.Stop();
        _triggerRoutine = null;
    }

    private IEnumerator<Wait> Trigger(float delay)
    {
        yield return Wait.RealSeconds(delay);
        if (_cachedTrigger is { } trigger && CanAnimate)
        {
            _labelsAnimator.SetTrigger(trigger);
            _cachedTrigger = null;
        }
    }

    private void ShowProgress(ObjectQuest? quest)
    {
        bool isShown = quest is { Config.TaskList.Count: > 0, TaskList: not null };
        _progress.Owner.Parent!.Active = isShown;
        if (isShown)
            _progress.Value = string.Create(CultureInfo.InvariantCulture, $"{quest!.TaskList!.CompletedCount}/{quest.Config!.TaskList.Count}");
    }
}
