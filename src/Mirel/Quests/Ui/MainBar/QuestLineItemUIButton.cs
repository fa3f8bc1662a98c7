using UI;
using UI.Setup.MainUI;

namespace Mirel.Quests.Ui;

/// <summary>A questline on the main bar.</summary>
public sealed class QuestLineItemUIButton : UIMainButton<QuestLineItemButton>
{
    [Authored] private Button _button;
    [Authored] private UIScaleBounce _bounce;

    /// <summary>Of all but the main questline.</summary>
    [Authored] private Vector2 _sideSize;

    [Authored] private UIPanelQuestLineItem? _item;

    [AlwaysAlive]
    public UIPanelQuestLineItem? Item => _item.Alive();

    /// <summary>Something has flown here.</summary>
    public void BounceImpulse() => _bounce.Impulse();

    public void SetButtonEnabled(bool isEnabled) => _button.Enabled = isEnabled;

    public void ShowQuestLine(GlobalQuestLine questLine)
    {
        if (questLine.Type != QuestLineTypeEnum.MainQuestLine)
            Owner.Area!.Size = _sideSize;
        Item?.Init(questLine);
    }

    protected override void OnButtonClickWhenReady()
    {
        if (Item is { } item)
            item.Click();
        else
            Log.Error(this, "Bad prefab - (item == null)");
    }
}
