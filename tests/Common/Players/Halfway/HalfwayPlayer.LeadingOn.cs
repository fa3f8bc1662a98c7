using System.Numerics;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Match3;
using Match3.ECS.Listeners;
using Match3.Infrastructure;
using Mirel.Economy;
using Mirel.Quests;
using Mirel.Travel;
using UI.Setup.Error;

namespace Common;

/// <summary>Whatever has been begun comes to its end: windows close, scenes are skipped, levels are won, lost or left.</summary>
public sealed partial class HalfwayPlayer
{
    /// <summary>In frames, without anything new on the screen.</summary>
    private const int Patience = 8000;

    private const int TimeToCalmDown = 60;
    private const int TimeBetweenTouches = 20;
    private const int LongLevel = 24 * 60 * 60;
    private const int SecondsForLife = 1000;

    /// <summary>What leads on where nothing can be closed.</summary>
    private static readonly string[] Forward = ["Skip", "Start", "Take", "Collect", "Tap", "Ok", "Go", "Next", "Close", "Answer", "Yes", "Leave"];

    /// <summary>Lead nowhere, or out of the game.</summary>
    private static readonly string[] Unwanted = ["MainBar", "Wand", "ConfirmExit/Whole/Panel/Buttons/Yes"];

    /// <summary>The board that has been looked at last.</summary>
    private double _seenBoard;
    private double _endedBoard;

    /// <summary>Leads on whatever is open until nothing is left of it.</summary>
    private bool CalmDown()
    {
        var seen = new HashSet<string>();
        int calm = 0, next = TimeBetweenTouches;
        for (int frame = 1; frame < Patience && !_game.HasQuit; frame++)
        {
            _game.IsWaitingForOthers = frame > Patience / 8;
            Step();
            calm = Leftovers.Find().Any() ? 0 : calm + 1;
            if (calm == TimeToCalmDown)
            {
                Screen.Resize(1280, 720);
                Localization.Instance.SetLanguage("English");
                return true;
            }
            if (frame < next)
                continue;
            bool isNew = seen.Add(DescribeScreen() + string.Join('\n', PlayerView.Take()));
            if (isNew)
                frame = 1;
            LeadOn(isNew);
            // Some things take their time, and the player learns to leave it to them.
            next = frame + TimeBetweenTouches + Random.Next(frame / 10 + 1);
        }
        if (!_game.HasQuit)
            Report(DescribeScreen());
        return false;
    }

    private static string DescribeScreen() =>
        $"{string.Join(", ", Leftovers.Find())}; buttons: {string.Join(", ", ScreenButtons.All.Where(static button => button.IsInReach).Select(static button => button.Owner.Path))}";

    /// <param name="isNew">What is on the screen. Else the last touch has led nowhere.</param>
    private void LeadOn(bool isNew)
    {
        // Who is taught a level follows.
        if (!InterfaceController.Instance.HasActiveWindows && UIBorder.Instance?.Owner.Get<M3GuiHelper>()?.WantedGesture is var (start, end))
        {
            Drag(start, end);
            return;
        }
        if (UIBorder.IsGameStarted && !ObjectScene.IsSceneLoading && UIBorder.Instance is { } board && ObjectScene.CurrentM3Level is { } level)
        {
            if (_seenBoard != board.LevelStartTime)
                BeginLevel(board, level);
            else if (InterfaceController.Instance.HasActiveWindows)
                PressForward();
            else if (_endedBoard != _seenBoard)
                EndLevel(board, level);
            return;
        }
        bool canClose = InterfaceController.Instance.HasActiveWindows && !ObjectScene.IsPlaceOutOfSight && !ObjectScene.IsTellingStory;
        if (_eagerness > 0 && Random.Next(12) == 0)
        {
            Interrupt();
        }
        else if (canClose && (_isCareful ? isNew : Random.Next(10) >= _eagerness))
        {
            Tell("goes back");
            InterfaceController.Instance.BackButtonPressed();
        }
        else
        {
            PressForward();
        }
    }

    private void EndLevel(UIBorder board, M3Level level)
    {
        _endedBoard = _seenBoard;
        // Whoever has no life left had better win.
        int end = PortfolioManager.Instance.HasLives ? Random.Next(3) : 2;
        Tell(end switch { 0 => "leaves the level", 1 => "loses", _ => "wins" });
        if (end == 0)
            level.Terminate();
        else
            ((IGameCompleteListener)board).OnGameComplete(isWin: end == 2);
    }

    private void BeginLevel(UIBorder board, M3Level level)
    {
        _seenBoard = board.LevelStartTime;
        // What a level completes is told in the place, and endless lives can end now.
        if (Random.Next(3) == 0)
            GlobalQuestManager.Instance.GetActiveQuest()?.Finish();
        if (!_isCareful && Random.Next(3) == 0)
        {
            Tell("has no life left");
            SynchronousDateTime.DebugTimeShift += LongLevel;
            PortfolioManager.Instance.SetLives(0);
            PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.GetUtcNowTimeStampWithOffset(SecondsForLife);
        }
        Look($"level {level.Name}");
        if ((InterfaceController.Instance.HasActiveWindows && !InterfaceController.Instance.IsWindowSetuped<SaveNotWritten>()) || ObjectScene.IsTellingStory)
            Report($"something of the place lies over the board of level {level.Name}: {DescribeScreen()}");
    }

    private void PressForward()
    {
        // Some buttons wait until a box is ticked.
        if (Random.Next(4) == 0
            && Game.Current.Scenes.FindAll<Toggle>().Find(static box => box is { Interactable: true, Owner.ActiveInTree: true, IsOn: false }) is { } box)
        {
            box.IsOn = true;
            return;
        }
        Button[] buttons = [.. ScreenButtons.All.Where(static button => !Array.Exists(Unwanted, button.IsNamed) && button.IsInReach)];
        if (buttons.Length == 0)
            return;
        var close = Random.Next(3) == 0 ? Array.Find(buttons, static button => button.IsNamed("Close")) : null;
        var known = close ?? Forward.Select(name => Array.Find(buttons, button => button.IsNamed(name))).FirstOrDefault(static button => button is not null);
        // The right one may still be on its way.
        if (known is null && Random.Next(2) == 0)
            return;
        if (known is null || Random.Next(4) == 0)
        {
            known = buttons[Random.Next(buttons.Length)];
            // It may have taken something, and other windows tell of it.
            _first.Clear();
        }
        Touch(known);
    }

    private void Touch(Button button)
    {
        string path = button.Owner.Path;
        Tell($"touches {path}");
        if (!_watch.DoesSomething(button))
            Report($"{path} does nothing");
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        Tell($"touches {_game.FindTarget(from)}");
        _game.Drag(from, to);
    }
}
