namespace Quillet.Game;

/// <summary>What every word mode may ask when a level opens, and what it does with a bonus word.</summary>
public static class PerGameInitial
{
    private const string LevelShowRate = "levelShowRate";
    private const string FiveRated = "fiveRatedKey";

    /// <summary>Answers whether something is asked.</summary>
    public static bool GameBeginningCheck()
    {
        if (CheckShowDialog()) return true;
        AppFacade.Instance.GetEmailGatherManager.CheckToShowPanel();
        return DialogController.instance?.current is not null;
    }

    /// <summary>Asks for a rating at two levels, once at each, and never again after five stars.</summary>
    public static bool CheckShowDialog()
    {
        var level = Data.LevelData.CurrentAbsLevel;
        if (Data.BusinessData.ConfigData.ConfigRateDialog is not { } config) return false;
        if (level != config.FirstBeginLevel && level != config.SecondBeginLevel) return false;
        var (asked, rated) = (CPlayerPrefs.GetBool(LevelShowRate + level, false), CPlayerPrefs.GetBool(FiveRated, false));
        if (asked || rated)
        {
            KeelLog.Log.Info($" rateFlag {rated} flag {asked}");
            return false;
        }
        var question = config.IsFilterComment ? DialogType.rate : DialogType.OldRateDialog;
        if (DialogController.instance is not { } dialogs) return false;
        dialogs.ShowDialog(question);
        CPlayerPrefs.SetBool(LevelShowRate + level, dialogs.IsDialogShowing(question));
        return true;
    }

    public static void FindExtraWord() => AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BOUNS, 1);
}
