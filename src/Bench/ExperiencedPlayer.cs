namespace Quillet.Bench;

/// <summary>Prepares a player for whom no guides, daily gifts or introductions open.</summary>
internal static class ExperiencedPlayer
{
    public static void SkipGuides()
    {
        var data = AppFacade.Instance.GetDataManager;
        var guides = data.GuideData;
        guides.FirstLevel.Value = guides.DailyWord.Value = guides.Quests.Value = guides.Events.Value = guides.ButterflyEnterBtnClicked.Value = true;
        data.PlayerData.MapDailyGuidIsShowed = true;
        data.GoldpigData.DidfirstWordGuide.Value = data.GoldpigData.CollectPigGuide.Value = true;
        data.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        data.ProcessData.AutoShowActivitysDialogIDs = string.Concat(Enum.GetNames<ActivityEnum>());
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
        SetNewestLevel(80);
    }

    public static void SetNewestLevel(int level)
    {
        var levels = AppFacade.Instance.GetDataManager.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
    }
}
