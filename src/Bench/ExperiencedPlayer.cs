/*
 * Writes directly into the data of the running game, so the game must have started before either
 * method is called. SkipGuides marks guides as seen and also moves the player to level 80, so a
 * different level must be set after it.
 */
namespace Quillet.Bench;

/// <summary>Prepares an experienced player, so that no tutorials or daily gifts disturb the measurements.</summary>
internal static class ExperiencedPlayer
{
    public static void SkipGuides()
    {
        var data = AppFacade.Instance.GetDataManager;
        var guides = data.GuideData;
        var shownGuides = new[] { guides.ButterflyEnterBtnClicked, guides.Events, guides.Quests, guides.DailyWord, guides.FirstLevel };
        foreach (var guide in shownGuides) guide.Value = true;
        data.PlayerData.MapDailyGuidIsShowed = true;
        data.GoldpigData.CollectPigGuide.Value = true;
        data.GoldpigData.DidfirstWordGuide.Value = true;
        data.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        // One string with the names of all activities, joined without a separator, so it contains
        // each name.
        data.ProcessData.AutoShowActivitysDialogIDs = string.Concat(Enum.GetNames<ActivityEnum>());
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
        SetNewestLevel(80);
    }

    /// <summary>
    /// Replaces the three parts of the position together, since only in combination do they denote
    /// the level. A lower number moves the player back.
    /// </summary>
    public static void SetNewestLevel(int level)
    {
        var levels = AppFacade.Instance.GetDataManager.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelPositions.FromNumber(level);
    }
}
