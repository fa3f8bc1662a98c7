/*
 * Creates, shows, hides and removes single buttons of the main bar, and switches the bar as a
 * whole. ShowUIButton needs the container that InitInterface fills and a place reserved in it, and
 * finds existing buttons in _loadedUIElements, which windows share. ShowMainUI weighs the match-3
 * level, active windows and scene loading; ToggleGameInteractions calls it after changing who
 * blocks the world.
 */
using UI.Setup.Bubbles;
using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>The buttons over the world.</summary>
public sealed partial class InterfaceController
{
    private MainUIContainter? _mainUIContainter;

    public bool IsMainUIActive => PanelsVisiblityManager.Instance.IsActive;

    /// <summary>Shows or hides a button of the main bar.</summary>
    public UIBaseElement? ShowUIButton(AbstractMainButtonElement? setup, bool isShow)
    {
        if (setup is null)
            return null;
        if (_mainUIContainter.Alive() is not { } bar)
            return Report("ShowUIButtonIfNeed: mainUIContainter is null");
        string name = setup.GetType().Name;
        if (!bar.IsPlaceForButtonReserved(name))
            return Report($"No reserveed place for button {name}, please check config 'ui/main_ui_container'");
        bool isKnown = _loadedUIElements.ContainsKey(setup.KeyName());
        var element = GetLoadedWindow(setup.KeyName());
        // Hiding a button that was never made is no fault, so it is not reported.
        if (!isShow && !isKnown)
            return null;
        // Only a new button is given the setup, through GetUIButton; a known one is shown again
        // with what it already has.
        if (isShow && !isKnown)
            element = GetUIButton(setup);
        else if (isShow)
            element?.Show();
        else if (setup.IsRemoveOnHide && element is not null)
            RemoveUIButton(element);
        else
            element?.Close();
        // Null here means that loading failed or that a registered button is no longer alive.
        return element ?? Report($" is null, Exist: {isKnown}, isShow: {isShow}");
    }

    public UIBaseElement? GetUIButton(AbstractMainButtonElement? setup)
    {
        if (setup is null || GetWindow(setup) is not { } element)
            return null;
        element.Init(setup);
        element.Show();
        return element;
    }

    /// <summary>A reusable one stays.</summary>
    public void RemoveUIButton(UIBaseElement element)
    {
        if (element.IsReusable)
            return;
        // The key has to go too: if it stayed, ShowUIButton would take the destroyed button for a
        // known one and make no new one.
        RemoveLoadedElement(element);
        element.Destroy();
    }

    /// <summary>Each call makes a new one.</summary>
    public static IBubble? CreateBubble(Bubble setup)
    {
        string key = setup.KeyName();
        // Bubbles are loaded directly because GetWindow refuses them; none is registered, so the
        // caller has to keep the result.
        if (UILoader.Instance.LoadWindow(key) is not IBubble bubble)
        {
            Log.Error("Can't load bubble for key " + key);
            return null;
        }
        bubble.Init(setup);
        bubble.Show();
        return bubble;
    }

    public bool IsPlaceForButtonReserved(string setupName)
    {
        if (_mainUIContainter.Alive() is { } bar)
            return bar.IsPlaceForButtonReserved(setupName);
        Log.Error($"(mainUIContainter == null) while asking for IsPlaceForButtonReserved({setupName})");
        return false;
    }

    public bool IsPlaceForAdvertisementButtonReserved() => IsPlaceForButtonReserved("AdvertisementButton");

    /// <summary>Shows the buttons over the world, unless a window or a match-3 level keeps them away.</summary>
    public void ShowMainUI(bool isShow, bool force)
    {
        // A current level overrides even force, which only lifts the check for a loading scene
        // further down.
        if (InterfaceNeighbours.Match3.IsLevelCurrent)
        {
            InterfaceNeighbours.Match3.Open();
            isShow = false;
        }
        else
        {
            InterfaceNeighbours.Match3.CloseInterface();
            // Windows that still wait for a loading to end count as well. Hiding is not held up by
            // them.
            if (isShow && HasActiveWindows)
                return;
        }
        if (!_mainUIContainter.IsAlive())
            return;
        if (!isShow)
        {
            PanelsVisiblityManager.Instance.HideMainUI();
        }
        else if (force || !InterfaceNeighbours.Course.IsSceneLoading)
        {
            PanelsVisiblityManager.Instance.ShowMainUI();
            InterfaceNeighbours.News.ProcessAutoShowingWindows();
        }
    }

    public void HideMainUI() => ShowMainUI(false, false);

    /// <summary>Gives the player the game back, or takes it away on behalf of somebody.</summary>
    public static void ToggleGameInteractions(bool enable, object blocker)
    {
        // With two blockers, the first to enable again leaves the other in place, so the bar stays
        // hidden until that one enables too.
        if (enable)
            InterfaceNeighbours.World.WorldInteractionEnableBy(blocker);
        else
            InterfaceNeighbours.World.WorldInteractionDisableBy(blocker);
        // What is still being shown ends with the game. Else somebody else may still have something to show.
        if (!Game.Current.HasQuit)
            Instance.ShowMainUI(enable && !InterfaceNeighbours.World.HasWorldInteractionOccupants, force: false);
    }

    /// <summary>
    /// Returns null so that a caller can report and leave in one expression.
    /// </summary>
    private UIBaseElement? Report(string fault)
    {
        BugTrack.NotifyError(BugData.Get(this).Add(fault));
        return null;
    }
}
