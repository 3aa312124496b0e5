namespace Quillet.Game;

/// <summary>Asks the player at suitable moments, and not too often, to allow reminders if the system blocks them. The dialogs handle the answer.</summary>
public sealed class PushNotificationManager : Component
{
    // In seconds.
    private const int Day = 86400, DC_INTERVAL_in_SECONDS = 5 * Day;
    private const int TOUR_MAX = 2;
    /// <summary>The last level of the third stage.</summary>
    private const int LastStageThreeLevel = 200;
    /// <summary>From this level on, the question after a new sub-world is repeated.</summary>
    private const int FirstRepeatingLevel = 500;

    // One value for each stage.
    private static readonly int[] maxQuestionsPerStage = [2, 2, 5, 7], maxQuestionsPerCycle = [2, 2, 2, 2], cycleDays = [1, 1, 5, 7];
    /// <summary>For each stage, how many of the best ranks in a tournament lead to a question.</summary>
    private static readonly int[] topRankCounts = [5, 5, 5, 10];

    /// <summary>Whether the player has gone to the system's settings, so that the result is reported on return.</summary>
    private bool needReport;
    private bool isDailyQuestionRepeated;
    /// <summary>The question that was asked last.</summary>
    private DialogType dialogType = DialogType.PushDialog;
    /// <summary>The question to ask on the map.</summary>
    private DialogType? pendingQuestion;
    private bool asksAfterGift;

    private static PushNotificationData Asked => Data.PushNotificationData;
    private static LevelData Level => Data.LevelData;

    public void StartApp()
    {
        if (Asked.OnlineDay == 0) Asked.OnlineDay = XUtils.GetTimeStamp();
        var elapsed = XUtils.GetTimeStamp() - Asked.OnlineDay;
        Asked.Stage = GetStage(elapsed);
        if (Asked.Stage >= PushStage.Three) Asked.One_stateNumber = (int)(elapsed / (cycleDays[(int)Asked.Stage] * Day));
    }

    private static PushStage GetStage(long secondsSinceFirstStart)
    {
        if (secondsSinceFirstStart < Day) return PushStage.One;
        if (secondsSinceFirstStart < 2 * Day) return PushStage.Two;
        return Level.CurrentAbsUnlockLevel <= LastStageThreeLevel ? PushStage.Three : PushStage.Four;
    }

    /// <summary>The question to ask on the map, when no other popup has priority; null if there is none.</summary>
    public DialogType? PendingDialog
    {
        get
        {
            if (pendingQuestion is not null && CanAsk) return pendingQuestion;
            return asksAfterGift ? PushLogic.PermissionDialog : null;
        }
    }

    private bool CanAsk => LocalNotification.GetNotificationState() == 0 && !IsLimitReached;

    private static bool IsLimitReached => Asked.One_stage_count >= maxQuestionsPerCycle[(int)Asked.Stage]
        || Asked.Stage_count >= maxQuestionsPerStage[(int)Asked.Stage];

    public void ShowPendingDialog()
    {
        if (PendingDialog is not { } question) return;
        // Other questions after a gift don't count towards the limits.
        var isLimited = question == pendingQuestion;
        pendingQuestion = null;
        asksAfterGift = false;
        if (isLimited) TryAsk(question);
        else DialogController.instance?.ShowDialog(question);
    }

    /// <summary>Called when the player has taken a daily gift.</summary>
    public void SignFinishedOpenPushDialog()
    {
        Asked.SignedCount++;
        if (Asked.SignedCount == 1) pendingQuestion = DialogType.PushDailyGift;
        asksAfterGift = PushLogic.ShouldAskAfterGift(Asked.SignedCount);
    }

    /// <summary>Called when the player comes to the map. Asks when the second sub-world of a world is unlocked.</summary>
    public void EnterMap()
    {
        if (Level.UnlockedSubWorld != 2) return;
        var isRepeated = Level.CurrentAbsUnlockLevel >= FirstRepeatingLevel;
        if (!isRepeated && Asked.SubWorld2) return;
        if (!isRepeated) Asked.SubWorld2 = true;
        pendingQuestion = DialogType.PushLevelGift;
    }

    /// <summary>Called after a daily puzzle. Asks after the first one, and then at most every five days.</summary>
    public void CompleteDailyChallenge()
    {
        var now = XUtils.GetTimeStamp();
        if (Asked.DailyChallenFinishTimeStamp == 0) Asked.DailyChallenFinishTimeStamp = now;
        var isRepeated = Asked.DailyChallenge1;
        if (isRepeated && now - Asked.DailyChallenFinishTimeStamp < DC_INTERVAL_in_SECONDS) return;
        if (isRepeated) Asked.DailyChallenFinishTimeStamp = now;
        Asked.DailyChallenge1 = true;
        isDailyQuestionRepeated = isRepeated;
        TryAsk(DialogType.PushDailyChallenge);
    }

    /// <summary>Called after a tournament level. Asks once, after the second one.</summary>
    public void CompleteTourment()
    {
        if (Asked.Tour_count < 1) Asked.Tour_count++;
        else if (!Asked.Tourment1)
        {
            Asked.Tourment1 = true;
            TryAsk(DialogType.PushFullStaff);
        }
    }

    /// <summary>Called when the player has claimed a tournament's reward. Asks after a good rank.</summary>
    /// <param name="rank">The player's rank in the tournament, from 0.</param>
    public void TourmentClaimReward(int rank)
    {
        if (rank < topRankCounts[(int)Asked.Stage]) TryAsk(DialogType.PushParStaff);
    }

    /// <summary>Called when a classic level starts. Reports the first one.</summary>
    public void EnterGameScene()
    {
        if (Asked.StartReport) return;
        Asked.StartReport = true;
        BQAnalyReport.NotificationPop(1);
    }

    /// <summary>Called when a question is answered. If the player goes to the system's settings, the result is reported on return to the game.</summary>
    public void NeedReportBQ(bool toSetting) => needReport = toSetting;

    /// <summary>Asks a question if the limits allow it. Returns whether it did.</summary>
    public bool TryAsk(DialogType aType)
    {
        if (LocalNotification.GetNotificationState() != 0) return false;
        if (IsLimitReached)
        {
            // "Maximum number reached"
            KeelLog.Log.Info("OpenRemidPushDialog 已达到最大次数");
            return false;
        }
        if (aType == DialogType.PushParStaff)
        {
            Asked.Tour_totalCount++;
            if (Asked.Tour_totalCount > TOUR_MAX) return false;
        }
        Asked.One_stage_count++;
        Asked.Stage_count++;
        dialogType = aType;
        DialogController.instance?.ShowDialog(aType);
        return true;
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused || !needReport) return;
        needReport = false;
        BQAnalyReport.NotificationPop(GetReportCode());
    }

    private int GetReportCode() => dialogType switch
    {
        DialogType.PushDailyChallenge => isDailyQuestionRepeated ? 5 : 4,
        DialogType.PushDailyGift => 2,
        DialogType.PushLevelGift => 3,
        DialogType.PushFullStaff => 6,
        DialogType.PushParStaff => 7,
        _ => 0,
    };
}
