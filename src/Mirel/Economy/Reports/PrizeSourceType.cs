namespace Mirel.Economy;

/// <summary>Who has given something to the player. Reports have the names.</summary>
public enum PrizeSourceType
{
    Quest = 0,
    Cluster = 1,
    Boss = 2,
    Achievment = 3,
    Level_Up = 4,
    Autofix = 5,
    Free_Gift = 6,
    Cleaning = 7,
    Advert = 8,
    Offer = 9,
    add_vk_id = 10,
    add_fb_id = 11,
    Quest_Line = 12,
    Daily_Bonus = 13,
    fb_join_group = 14,
    vk_join_group = 15,
    Server_Message_Reward = 16,
    Wheel = 17,
    News_Reward = 18,
    Scripting = 19,
    chest = 20,
    minievent = 21,
}
