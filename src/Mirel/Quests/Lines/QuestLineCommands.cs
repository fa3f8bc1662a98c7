/*
 * Commands that offer a questline unasked, note that the player has left one, and finish or
 * prolong one by force. They find questlines through GlobalQuestManager and leave the real work to
 * it, to the questline or to the windows. Each path that doesn't throw ends with a notification,
 * and the forced ones report success after doing their work and plain completion when there was
 * nothing to do.
 */
using Mirel.Debuggers;

namespace Mirel.Quests;

/// <summary>A special questline asks to be started, or, once in each run of the game, the best of the side questlines.</summary>
public sealed class AutoStartQuestLineCommand : AbstractCommand
{
    /// <summary>
    /// Static, because each request is a new command. Another Game object makes the side questlines
    /// eligible again.
    /// </summary>
    private static Game? _askedIn;

    protected override void ExecInternal()
    {
        // Nobody interrupts a tester.
        if (CheatController.IsPanelOpen)
        {
            NotifyComplete();
            return;
        }
        var manager = GlobalQuestManager.Instance;
        // While a special questline is available the side ones have to wait. Their one chance in
        // this run isn't used up by it.
        if (manager.GetAvailableQuestLines(QuestLineTypeEnum.SpecialQuestLine) is [var special, ..])
        {
            Show(() => QuestNeighbours.Windows.ShowAutostart(special));
        }
        else if (_askedIn != Game.Current)
        {
            // Noted before the search, so the chance is gone even if no questline is found or no
            // window can open.
            _askedIn = Game.Current;
            if (FindBest(manager) is { } side)
                Offer(manager, side);
        }
        NotifyComplete();
    }

    /// <summary>New ones first, then by priority.</summary>
    private static GlobalQuestLine? FindBest(GlobalQuestManager manager) =>
        manager.GetAvailableQuestLines(QuestLineTypeEnum.SideQuestLine)
            .OrderByDescending(static questLine => questLine.IsNew)
            .ThenByDescending(static questLine => questLine.QuestLineSettings.QuestPriority)
            .FirstOrDefault();

    private static void Offer(GlobalQuestManager manager, GlobalQuestLine side)
    {
        // With an AutoStartCount of 2, the questline gets the autostart window while 0 or 1 side
        // slots are blocked. From 2 on it is merely offered, if the config wants that and a slot
        // is free.
        if (manager.GetBlockedSideSlotCount() < manager.Config.SlotConfig.Side.AutoStartCount)
            Show(() => QuestNeighbours.Windows.ShowAutostart(side));
        else if (manager.Config.MakeAutoSideQuestLineOffer && manager.HaveFreeSideQuestLineSlot())
        {
            Show(() => QuestNeighbours.Windows.ShowStart(side));
            new TrackOpenAutoStartQuestLineCommand(side.Name).Execute();
        }
    }

    /// <summary>Only when the player is free; it isn't made up for later.</summary>
    private static void Show(Action window)
    {
        // HasInstance is asked first, so that Instance isn't touched without one.
        if (UIAutoShowWindowsController.HasInstance() && UIAutoShowWindowsController.Instance.IsReadyToShowNewWindow)
            window();
    }
}

/// <summary>The player lets an expired questline go.</summary>
public sealed class ExitQuestlineCommand(string questline) : AbstractCommand
{
    protected override void ExecInternal()
    {
        // Writes to the log; the state and the save of the questline stay as they are.
        LogInfo("The player has left", questline);
        NotifyComplete();
    }
}

/// <summary>Makes good what a fault has cost the player.</summary>
public sealed class ForceCompleteQuestlineCommand(string name) : AbstractCommand
{
    protected override void ExecInternal()
    {
        var questLine = GlobalQuestManager.Instance.FindQuestLine(name) ?? throw new ArgumentException("There is no questline " + name);
        // A second Finish would celebrate, report and signal the completion again.
        if (questLine.CurrentState == QuestLineStateEnum.Complete)
        {
            NotifyComplete();
            return;
        }
        questLine.Finish();
        NotifySuccess();
    }
}

/// <inheritdoc cref="ForceCompleteQuestlineCommand"/>
public sealed class ForceProlongQuestlineCommand(string name, int daysCount) : AbstractCommand
{
    protected override void ExecInternal()
    {
        // Covers an unknown name as well as a complete questline; unlike the command above, this
        // one doesn't throw for the former.
        if (GlobalQuestManager.Instance.FindQuestLine(name) is not { CurrentState: not QuestLineStateEnum.Complete } questLine)
        {
            NotifyComplete();
            return;
        }
        GlobalQuestManager.Instance.ForceProlongQuestline(questLine, daysCount);
        NotifySuccess();
    }
}
