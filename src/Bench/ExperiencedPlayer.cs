namespace Quillet.Bench;

/// <summary>A player whom nobody teaches, greets or offers anything.</summary>
internal static class ExperiencedPlayer
{
    public static void SkipGuides()
    {
        var player = AppFacade.Instance.GetDataManager;
        var lessons = player.GuideData;
        lessons.FirstLevel.Value = lessons.DailyWord.Value = lessons.Quests.Value = lessons.Events.Value =
            lessons.ButterflyEnterBtnClicked.Value = player.PlayerData.MapDailyGuidIsShowed = true;
        player.GoldpigData.DidfirstWordGuide.Value = player.GoldpigData.CollectPigGuide.Value = true;
        player.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        player.ProcessData.AutoShowActivitysDialogIDs = string.Concat(Enum.GetNames<ActivityEnum>());
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
        (player.LevelData.UnlockedWorld, player.LevelData.UnlockedSubWorld, player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(80);
    }
}
