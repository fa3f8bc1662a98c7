/*
 * Creates, fills, shows and hides the questline buttons of the main bar as GlobalQuestManager
 * reports changes. Init subscribes to its events and calls UpdateBar; the event handlers and
 * ChangePanelState lead to the same method, which makes missing buttons, hands them their
 * questlines and then decides what is visible. The main button has its own field and the others
 * share a list, and both are checked for being alive before use. ShowPassiveButton forces the main
 * button visible but disabled until ShowButtonActiveIfNeed, which also ends each UpdateBar,
 * applies the usual rule again.
 */
using UI.Drop;
using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>
/// Keeps the buttons of questlines on the main bar: the daily one everywhere, the others where they take place, and everywhere once
/// the main story is over. What has no counter of its own flies there.
/// </summary>
public sealed class UIQuestlineController : UnlockableMainUIPanelController<UIQuestlineController, QuestLineItemButton>, IPassiveCounter, IDropAcceptor
{
    /// <summary>
    /// Destroyed buttons stay in this list, so whoever reads it has to check that an entry is
    /// alive.
    /// </summary>
    private readonly List<QuestLineItemUIButton> _sideLineItems = [];
    private QuestLineItemUIButton? _mainLineItem;

    [AlwaysAlive]
    public QuestLineItemUIButton? MainLineItem => _mainLineItem.Alive();

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    /// <summary>
    /// TrueForAll holds for an empty list, so without any main questline the story counts as over.
    /// </summary>
    private static bool IsMainStoryOver =>
        Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine).TrueForAll(static story => story.CurrentState == QuestLineStateEnum.Complete);

    public static GlobalQuestLine? GetCurrentQuestline(string id) => Manager.FindQuestLine(id);

    public void UpdateBar()
    {
        // Takes the first active main questline. With none, an existing button keeps the last one
        // it was given, and only its visibility is decided anew below.
        if (Manager.GetActiveQuestLines(QuestLineTypeEnum.MainQuestLine) is [var main, ..])
        {
            if (MainLineItem is null && NeedToShowPanel)
                _mainLineItem = MakeButton();
            MainLineItem?.ShowQuestLine(main);
        }
        // Those that still wait for the player are taken on by their button.
        foreach (var side in Manager.GetAllActiveQuestLines().Concat(Manager.GetAvailableQuestLines(QuestLineTypeEnum.Any)))
        {
            // Main questlines use the separate button above and must not get a second one in the
            // list.
            if (side.Type == QuestLineTypeEnum.MainQuestLine)
                continue;
            var button = GetButton(side);
            // A new button needs a visible panel and the right place, but an existing one is
            // updated below even while hidden. If MakeButton returns null, nothing is stored and
            // the next update tries again.
            if (button is null && NeedToShowPanel && IsPlaceOf(side) && (button = MakeButton()) is not null)
                _sideLineItems.Add(button);
            button?.ShowQuestLine(side);
        }
        // Goes over the buttons rather than the questlines above, so that a button whose questline
        // has dropped out of both lists is hidden, too.
        foreach (var button in _sideLineItems)
            button.Alive()?.Show(NeedToShowPanel && IsPlaceOf(button.Item?.QuestLine));
        ShowButtonActiveIfNeed();
    }

    /// <summary>Something flies there, whatever else shows.</summary>
    public void ShowPassiveButton()
    {
        MainLineItem?.Show(true);
        MainLineItem?.SetButtonEnabled(false);
    }

    public void ShowButtonActiveIfNeed()
    {
        MainLineItem?.Show(NeedToShowPanel && IsPlaceOf(MainLineItem.Item?.QuestLine));
        MainLineItem?.SetButtonEnabled(true);
    }

    /// <summary>
    /// Null without a living main button.
    /// </summary>
    public Vector2? GetDropPosition() => MainLineItem?.Owner.Position.AsVector2();

    public void DropStarted(string item, int amount) { }

    public void DropFinished(string item, int amount) => MainLineItem?.BounceImpulse();

    protected override void Init()
    {
        base.Init();
        Manager.QuestLineStateChanged += OnQuestLineChanged;
        Manager.QuestStarted += OnQuestStarted;
        Manager.QuestChanged += OnQuestChanged;
        Manager.QuestCompleted += OnQuestCompleted;
        UpdateBar();
    }

    protected override void ChangePanelState(bool needShowPanel) => UpdateBar();

    protected override void OnDestroyed()
    {
        // The manager can be gone before this panel is, and then there is nothing to unsubscribe
        // from.
        if (GlobalQuestManager.HasInstance())
        {
            Manager.QuestLineStateChanged -= OnQuestLineChanged;
            Manager.QuestStarted -= OnQuestStarted;
            Manager.QuestChanged -= OnQuestChanged;
            Manager.QuestCompleted -= OnQuestCompleted;
        }
        base.OnDestroyed();
    }

    private static QuestLineItemUIButton? MakeButton() =>
        InterfaceController.Instance.ShowUIButton(QuestLineItemButton.Create(), isShow: true) as QuestLineItemUIButton;

    /// <summary>
    /// A missing or unknown name belongs nowhere, which hides its button.
    /// </summary>
    private static bool IsPlaceOf(string? questLine) => questLine is not null && Manager.FindQuestLine(questLine) is { } found && IsPlaceOf(found);

    /// <summary>Daily quests can be done everywhere.</summary>
    private static bool IsPlaceOf(GlobalQuestLine questLine) => questLine switch
    {
        { Type: QuestLineTypeEnum.DailyQuestLine } => questLine.GetActiveQuests().Count > 0,
        { IsActive: false, IsAvailable: false } => false,
        _ => IsMainStoryOver || questLine.Name == ObjectScene.GetCurrentQuestlineName() || GetPlace(questLine) == ObjectScene.GetCurrentLocationName(),
    };

    /// <summary>A place belongs to one questline, and others can take place there, too.</summary>
    private static string GetPlace(GlobalQuestLine questLine) =>
        questLine.GetActiveQuests().FirstOrDefault()?.GetActualLocation() ?? questLine.QuestLine.DefaultLocation;

    /// <summary>
    /// Passing over destroyed buttons gives null for their questline, which lets UpdateBar make a
    /// replacement.
    /// </summary>
    private QuestLineItemUIButton? GetButton(GlobalQuestLine questLine) => questLine.Type == QuestLineTypeEnum.MainQuestLine
        ? MainLineItem
        : _sideLineItems.Find(button => button.IsAlive() && button.Item?.QuestLine == questLine.Name);

    private UIPanelQuestLineItem? GetItem(ObjectQuest quest) =>
        Manager.FindQuestLine(quest.QuestLine.Self) is { } questLine ? GetButton(questLine)?.Item : null;

    private void OnQuestLineChanged(GlobalQuestLine questLine) => UpdateBar();

    private void OnQuestStarted(TokenQuest quest, ObjectQuest started)
    {
        // Comes first, so that a button made just now is found by GetItem and can announce the
        // quest.
        UpdateBar();
        GetItem(started)?.ShowNewQuest();
    }

    private void OnQuestChanged(TokenQuest quest, ObjectQuest changed)
    {
        UpdateBar();
        GetItem(changed)?.ShowTaskComplete();
    }

    private void OnQuestCompleted(TokenQuest quest, ObjectQuest completed) => UpdateBar();
}
