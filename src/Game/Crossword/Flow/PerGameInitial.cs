namespace Quillet.Game;

/// <summary>Asks the player questions at the start of a level, for example for a rating. Also counts bonus words for the quests.</summary>
public static class PerGameInitial
{
    // Keys of stored values. The level's number is appended to the first one.
    private const string RatingAskedKeyPrefix = "levelShowRate";
    private const string FiveStarsKey = "fiveRatedKey";

    /// <summary>Asks the player for a rating or an email address, if necessary. Returns whether a dialog was opened.</summary>
    public static bool GameBeginningCheck()
    {
        if (AskForRating()) return true;
        AppFacade.Instance.GetEmailGatherManager.CheckToShowPanel();
        return DialogController.Instance?.Current is not null;
    }

    /// <summary>Asks for a rating at two configured levels, but never again after five stars. Returns whether the player is asked now.</summary>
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
    public static void FindExtraWord() =>
        AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BOUNS, 1);
}
