namespace Quillet.Game;

/// <summary>The number on the sidebar's quests tab, and the tutorial that explains the tab.</summary>
public static class QuestWindow
{
    public static bool HasQuests => Data.SourceData is { DailyQuestShow: true } or { QuestShow: true };

    private static EventQuestManager QuestManager => AppFacade.Instance.GetEventQuestManager;

    /// <summary>Returns the text on the quests tab: "!" if the player can claim a reward, or else the number of daily quests.</summary>
    public static string GetBadgeText()
    {
        var hasHolidayReward = QuestManager.HolidayQuestController?.HasTaskItemWaitClaim > 0;
        if (QuestManager.HasDailyFinished() || QuestManager.HasQuestFinished() || hasHolidayReward) return "!";
        var dailyCount = QuestManager.GetCurrentDailyQuest().Count;
        return dailyCount > 0 ? $"{dailyCount}" : "";
    }

    /// <summary>Shows the tutorial that explains the sidebar's quests tab. The player sees it only once.</summary>
    public static void ShowTutorial()
    {
        if (SceneComponents.Find<MapSidebar>()?.FindButton(MapTab.Quests) is not { } tab) return;
        Data.GuideData.Quests.Value = true;
        HalloweenGuid.StartHalloweenGuid(tab, "Quests bring coins while you play.\nTwo new ones come every day!", shape: "ui/box-28");
    }
}
