using System.Globalization;
using Mirel.App;
using Mirel.Content;
using Mirel.Persistence;
using UI.Setup.Questline;
using UI.Setup.Quests;

namespace Mirel.Quests.Ui;

/// <summary>What the button of a questline shows: its picture, how far its quest is or how long it lasts, and a sign for news.</summary>
public sealed class UIPanelQuestLineItem : Component
{
    [Authored] private Image _icon = null!;

    /// <summary>There is something that the player has not seen.</summary>
    [Authored] private SceneObject _hotBudgeIcon = null!;

    [Authored] private UITimerPanelHolder _timerHolder = null!;

    /// <summary>Tasks that are done, of all; in the place of the time for a questline without an end.</summary>
    [Authored] private Text _progress = null!;

    private GlobalQuestLine? _qline;

    /// <summary>Its name.</summary>
    public string? QuestLine => _qline?.Name;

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

    public void ShowNewQuest() => _hotBudgeIcon.Active = true;

    /// <summary>Some places keep quiet about it.</summary>
    public void ShowTaskComplete()
    {
        if (ObjectScene.CurrentLocation?.Config is not { ShowTaskCompletedMessages: false })
            _hotBudgeIcon.Active = true;
    }

    public void Click()
    {
        _hotBudgeIcon.Active = false;
        if (_qline is { } questLine)
            InterfaceController.Instance.ShowWindow(questLine.IsAvailable || questLine.Type == QuestLineTypeEnum.SpecialQuestLine ? Start.Create(questLine) : Quest.Create(questLine));
    }

    private void ShowProgress(ObjectQuest? quest)
    {
        bool isShown = quest is { Config.TaskList.Count: > 0, TaskList: not null };
        _progress.Owner.Parent!.Active = isShown;
        if (isShown)
            _progress.Value = string.Create(CultureInfo.InvariantCulture, $"{quest!.TaskList!.CompletedCount}/{quest.Config!.TaskList.Count}");
    }
}
