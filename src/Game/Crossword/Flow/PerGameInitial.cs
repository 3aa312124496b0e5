namespace Quillet.Game;

/// <summary>Questions that the player may be asked at the start of a level, and the quest progress for bonus words, in all modes of the word game.</summary>
public static class PerGameInitial
{
    // Keys of stored values. The first one is followed by the level's number.
    private const string RatingAskedKeyPrefix = "levelShowRate";
    private const string FiveStarsKey = "fiveRatedKey";

    /// <summary>Asks for a rating or an email address, if that is due. Returns whether a dialog is open.</summary>
    public static bool GameBeginningCheck()
    {
        if (AskForRating()) return true;
        AppFacade.Instance.GetEmailGatherManager.CheckToShowPanel();
        return DialogController.Instance?.Current is not null;
    }

    /// <summary>Asks for a rating once at each of two configured levels, and never again after five stars. Returns whether it asks now.</summary>
    private static bool AskForRating()
    {
        var level = Data.LevelData.CurrentAbsLevel;
        if (Data.BusinessData.ConfigData.ConfigRateDialog is not { } config) return false;
        if (level != config.FirstBeginLevel && level != config.SecondBeginLevel) return false;
        var askedKey = RatingAskedKeyPrefix + level;
        var wasAsked = CPlayerPrefs.GetBool(askedKey, false);
        var hasGivenFiveStars = CPlayerPrefs.GetBool(FiveStarsKey, false);
        if (wasAsked || hasGivenFiveStars)
        {
            KeelLog.Log.Info($" rateFlag {hasGivenFiveStars} flag {wasAsked}");
            return false;
        }
        if (DialogController.Instance is not { } dialogs) return false;
        var dialog = config.IsFilterComment ? DialogType.RateDialog : DialogType.OldRateDialog;
        dialogs.ShowDialog(dialog);
        CPlayerPrefs.SetBool(askedKey, dialogs.IsDialogShowing(dialog));
        return true;
    }

    /// <summary>Counts a bonus word for the quests.</summary>
    public static void FindExtraWord() => AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BOUNS, 1);
}
