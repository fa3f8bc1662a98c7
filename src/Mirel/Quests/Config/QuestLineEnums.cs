namespace Mirel.Quests;

public enum QuestLineTypeEnum
{
    Unknown = 0,
    MainQuestLine = 1,
    SideQuestLine = 2,
    SpecialQuestLine = 3,
    DailyQuestLine = 4,
    Any = 5,
}

public enum QuestLineStateEnum
{
    Active = 1,
    Available = 2,
    Locked = 3,
    Complete = 4,
    Expired = 5,
}
