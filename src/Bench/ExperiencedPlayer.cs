namespace Quillet.Bench;

/// <summary>Prepares a player for whom no guides, daily gifts or introductions open.</summary>
internal static class ExperiencedPlayer
{
    public static void SkipGuides()
    {
        var player = AppFacade.Instance.GetDataManager;
        var guides = player.GuideData;
        guides.FirstLevel.Value = guides.DailyWord.Value = guides.Quests.Value = guides.Events.Value = guides.ButterflyEnterBtnClicked.Value = true;
        player.PlayerData.MapDailyGuidIsShowed = true;
        player.GoldpigData.DidfirstWordGuide.Value = player.GoldpigData.CollectPigGuide.Value = true;
        player.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        player.ProcessData.AutoShowActivitysDialogIDs = string.Concat(Enum.GetNames<ActivityEnum>());
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
        (player.LevelData.UnlockedWorld, player.LevelData.UnlockedSubWorld, player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(80);
    }
}
