using GameCommands.GUI;
using Kernova.Saves;
using UI.Setup;
using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>
/// The main story is over: its last window, and while other stories are left, a word about them and the way there. The save knows how
/// many of them the player has not closed yet.
/// </summary>
public sealed class StoryEnding
{
    private const string LastQuestline = "quest_lines/dramaturg";
    private const int WindowsCount = 3;

    private bool _isShowing;

    /// <summary>What the story still pays comes first.</summary>
    public static void Begin()
    {
        SaveFacade.MiscInfo.EndingWindowsLeft = WindowsCount;
        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
    }

    /// <summary>For a free player. The window that was shown last has been closed by now.</summary>
    public void ShowNext()
    {
        if (_isShowing)
        {
            _isShowing = false;
            SaveFacade.MiscInfo.EndingWindowsLeft = GlobalQuestManager.Instance.IsAnyOtherStoryLeft ? SaveFacade.MiscInfo.EndingWindowsLeft - 1 : 0;
            SaveLoop.SaveTo(SaveFlags.Disk);
        }
        if (SaveFacade.MiscInfo.EndingWindowsLeft <= 0)
            return;
        _isShowing = true;
        AbstractWindow next = SaveFacade.MiscInfo.EndingWindowsLeft switch
        {
            1 => Navigation.Create(),
            2 => MainQueslineCompleted.Create(null),
            _ => Finish.Create(ConfigManager.GetConfigOrDefault<JConfigGlobalQuestLine>(LastQuestline)),
        };
        new OpenWindowCommand(next).Execute();
    }
}
