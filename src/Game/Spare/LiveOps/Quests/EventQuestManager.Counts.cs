namespace Quillet.Game;

// How many event quests the player has, and whether there are new quests.
public sealed partial class EventQuestManager
{
    public int CountEvents() => GetCurrentItem().Count;
    public int CountFinishedEvents() => eventQuests?.FinishAndNotRewardCount() ?? 0;
    public bool HasNewEvent() => eventQuests?.hasAnyItemNeverShow == true;
    public bool HasNewDailyQuest() => dailyQuests?.hasAnyItemNeverShow == true;
}
