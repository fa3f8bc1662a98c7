/*
 * Sets the caption, the counter and the click handler of a button for side quests, depending on
 * whether the player is in the initial location. Refresh has to be called to install the handler
 * and pick the state; assigning the state redraws the texts, and a change of localization redraws
 * them for the state already held. CleanUp drops the handler alone and leaves the state as it is.
 */
using System.Globalization;

namespace Mirel.Quests.Ui;

/// <summary>What the button of the other stories says. At home it counts those that the player has not looked at; elsewhere it tells of special ones.</summary>
public sealed class UIQuestlineLayerSwitcher : Component
{
    [Authored] private Text _buttonText;
    [Authored] private Image _counter;
    [Authored] private Text _counterText;

    public enum SwitcherState
    {
        SimpleLocation = 0,
        HousesLayer = 1,
        /// <summary>
        /// Holds until the first Refresh; the caption is empty and the counter hidden.
        /// </summary>
        Unknown = 2,
    }

    /// <summary>For the button that it stands on.</summary>
    public Action? OnClick { get; private set; }

    public SwitcherState State
    {
        get;
        // Redraws even when the value stays the same, which is how a repeated Refresh brings the
        // count up to date.
        set
        {
            field = value;
            RefreshView();
        }
    } = SwitcherState.Unknown;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    private static bool IsAtHome => ObjectScene.GetCurrentLocationName() == StartSettingsConfig.Instance.InitLocation;

    public void Refresh()
    {
        OnClick = static () =>
        {
            new TrackManualOpenQuestLinesNavigationCommand().Execute();
            InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Navigation.Create());
        };
        State = IsAtHome ? SwitcherState.HousesLayer : SwitcherState.SimpleLocation;
    }

    public void CleanUp() => OnClick = null;

    protected override void OnCreated() => Localization.Instance.OnLocalizationUpdate += RefreshView;

    protected override void OnDestroyed() => Localization.Instance.OnLocalizationUpdate -= RefreshView;

    private void RefreshView()
    {
        (string title, string count) = State switch
        {
            SwitcherState.SimpleLocation => ("mobile.button.side_quests.title_2", Manager.HasAnySpecialQuestlineAvailable() ? "!" : ""),
            SwitcherState.HousesLayer => ("mobile.button.side_quests.title", CountNewStories()),
            _ => ("", ""),
        };
        _buttonText.Value = title.Length > 0 ? Localization.String(title) : "";
        // An empty count hides the whole counter, so the cases above need no flag of their own.
        _counter.Owner.Active = count.Length > 0;
        _counterText.Value = count;
    }

    /// <summary>
    /// Three new questlines give "3"; zero gives an empty string rather than "0", so that the
    /// counter disappears.
    /// </summary>
    private static string CountNewStories() =>
        Manager.GetAvailableQuestLines(QuestLineTypeEnum.SideQuestLine).Count(static questLine => questLine.IsNew) is > 0 and var count
            ? count.ToString(CultureInfo.InvariantCulture)
            : "";
}
