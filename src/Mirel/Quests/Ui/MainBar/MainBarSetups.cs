namespace UI.Setup.MainUI;

/// <summary>Leads to the quests of one questline. There is one button for each.</summary>
public sealed class QuestLineItemButton : AbstractMainButtonElement
{
    public override bool AllowMultipleWindows => true;

    public static QuestLineItemButton Create() => new();
}
