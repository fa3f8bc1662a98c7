using Match3.Hud;

namespace Match3;

/// <summary>Shows one step of a tutorial: a phrase, a hand, darkness with holes. And does what the hand shows once the player has done it.</summary>
internal sealed class TutorialPointer(SectionMatch3Game display, AwaitedGesture gesture, bool isDisplayBright)
{
    private const float CellRadius = 26;
    private const float ToolRadius = 45;
    private const float PanelOffset = -5;
    private const float PanelBorder = 5;
    private const float PanelRadius = 15;

    /// <summary>In cells: fingers are not exact.</summary>
    private const float TapSize = 1.2f;

    private readonly HelpFaderInterface _fader = isDisplayBright ? display.BoardFader : display.GuideFader;

    private TokenTutorialStep? _step;

    /// <summary>Null for what is no tool.</summary>
    public static BOOSTER_TYPE? GetTool(SelectableElement element) => element switch
    {
        SelectableElement.Tool1 => BOOSTER_TYPE.SINGLE_BREAKER,
        SelectableElement.Tool2 => BOOSTER_TYPE.COLUMN_BREAKER,
        SelectableElement.Tool3 => BOOSTER_TYPE.OVEN_BREAKER,
        SelectableElement.Tool4 => BOOSTER_TYPE.ROW_BREAKER,
        _ => null,
    };

    public void Show(TokenTutorialStep step)
    {
        if (step.IsOnlyFreeMoves)
            return;
        _step = step;
        Speak(step);
        Point(step);
    }

    /// <summary>The window has another shape: what the step speaks of stands somewhere else now.</summary>
    public void Follow()
    {
        if (_step is { } step && gesture.IsAwaited)
            Point(step);
    }

    public void Hide()
    {
        _step = null;
        display.HelperDialog.Hide();
        display.HelperHand.Hide();
        _fader.Hide();
    }

    private void Point(TokenTutorialStep step)
    {
        gesture.AwaitAnything();
        ShowGesture(step);
        ShowHoles(step);
        gesture.Limit(step.WaitTime);
    }

    private void Speak(TokenTutorialStep step)
    {
        var person = step.SayingCharacter is { } name ? Assets.Get<Sprite>("icons/person/" + name) : null;
        var cells = step.Nodes?.Select(TutorialCells.Read);
        if (step.DefaultHelpPhrase is { } phrase)
            display.HelperDialog.Show(Localization.String(phrase), person, cells: cells);
        if (step.PositionedHelpPhrase is { } placed)
            display.HelperDialog.Show(Localization.String(placed), person, new Vector2(step.HelpPhrasePosition.X, step.HelpPhrasePosition.Y), cells);
        if ((step.DefaultHelpPhrase ?? step.PositionedHelpPhrase) is not null)
            gesture.GiveTimeToRead();
    }

    private void ShowGesture(TokenTutorialStep step)
    {
        float size = TapSize * BoardPlaces.CellSize;
        if (step.Swipe is [var first, var second])
        {
            var (from, to) = (TutorialCells.Read(first), TutorialCells.Read(second));
            display.HelperHand.ShowSwipe(BoardPlaces.Of(from), BoardPlaces.Of(to));
            gesture.AwaitDrag(BoardPlaces.Of(from), BoardPlaces.Of(to), size, () => SwapGems(from, to));
        }
        else if (step.Touch is { } touched)
        {
            var cell = TutorialCells.Read(touched);
            display.HelperHand.ShowClick(BoardPlaces.Of(cell));
            gesture.AwaitTap(BoardPlaces.Of(cell), size, () => UIBorder.Instance?.UseWandFromTutorial(cell));
        }
        else if (step.DoubleTouch is { } doubleTouched)
        {
            var cell = TutorialCells.Read(doubleTouched);
            display.HelperHand.ShowDoubleClick(BoardPlaces.Of(cell));
            gesture.AwaitTap(BoardPlaces.Of(cell), size, () =>
                gesture.AwaitTap(BoardPlaces.Of(cell), size, () => UIBorder.Instance?.UseDoubleTouchFromTutorial(cell)));
        }
        else if (GetTool(step.Gui) is not null)
        {
            var place = display.GetElementPosition(step.Gui);
            display.HelperHand.ShowClick(place);
            gesture.AwaitTap(place, size, display.SelectWandForTutorial);
        }
    }

    private void ShowHoles(TokenTutorialStep step)
    {
        if (GetTool(step.Gui) is not null)
            _fader.ShowCircle(display.GetElementPosition(step.Gui), ToolRadius);
        else if (step.Gui == SelectableElement.ObjectivesPanel)
            _fader.ShowInterfaceRect(display.ObjectivesRect, PanelOffset, PanelBorder, PanelRadius);
        else if (step.Circle is { } cell)
            _fader.ShowCircle(TutorialCells.Read(cell), CellRadius);
        else if (step.Nodes is { } cells)
            _fader.ShowCells(cells.ConvertAll(TutorialCells.Read));
    }

    private static void SwapGems(IntVector2 from, IntVector2 to)
    {
        if (UIBorder.Instance is { IsBonusTime: false })
            Contexts.sharedInstance.reactions.CreateSwap(from, to);
    }
}
