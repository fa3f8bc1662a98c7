namespace UI.Setup.MainUI;

/// <summary>Leads to the quests of one questline. There is one button for each.</summary>
public sealed class QuestLineItemButton : AbstractMainButtonElement
{
    public override bool AllowMultipleWindows => true;

    public static QuestLineItemButton Create() => new();
}

/// <summary>Leads to the other stories.</summary>
public sealed class CentralNavigatorButton : AbstractMainButtonElement
{
    public static CentralNavigatorButton Create() => new();
}

/// <summary>How far the main story is. It shows for a moment when the story has gone on.</summary>
public sealed class MainLineProgressButton : AbstractMainButtonElement
{
    public override bool IsRemoveOnHide => true;

    public static MainLineProgressButton Create() => new();
}

/// <summary>Stories that have been told, of all.</summary>
public sealed class StoryCounter : AbstractMainButtonElement
{
    public override bool IsRemoveOnHide => true;

    public static StoryCounter Create() => new();
}
