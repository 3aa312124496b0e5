namespace Quillet.Game;

/// <summary>What every word mode does at a level's start, and with a bonus word.</summary>
public static class PerGameInitial
{
    private const string LevelShowRate = "levelShowRate";
    private const string FiveRated = "fiveRatedKey";

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    public static void GameBeginningCheck()
    {
        CheckShowDialog();
        AppFacade.Instance.GetEmailGatherManager.CheckToShowPanel();
    }

    /// <summary>Asks for a rating at two levels, once at each, and never again after five stars.</summary>
    public static void CheckShowDialog()
    {
        var level = Data.LevelData.CurrentAbsLevel;
        if (Data.BusinessData.ConfigData.ConfigRateDialog is not { } config || (level != config.FirstBeginLevel && level != config.SecondBeginLevel)) return;
        var (asked, rated) = (CPlayerPrefs.GetBool(LevelShowRate + level, false), CPlayerPrefs.GetBool(FiveRated, false));
        if (asked || rated)
        {
            KeelLog.Log.Info($" rateFlag {rated} flag {asked}");
            return;
        }
        DialogController.instance?.ShowDialog(config.IsFilterComment ? DialogType.rate : DialogType.OldRateDialog);
        CPlayerPrefs.SetBool(LevelShowRate + level, true);
    }

    public static void FindExtraWord() => AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BOUNS, 1);
}
