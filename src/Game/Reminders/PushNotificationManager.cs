namespace Quillet.Game;

/// <summary>
/// If the system blocks reminders, asks the player at suitable moments to allow them, but not too often. The dialogs handle the answer.
/// </summary>
public sealed class PushNotificationManager : Component
{
    /// <summary>In seconds.</summary>
    private const int Day = 86400, DailyPuzzleInterval = 5 * Day;

    /// <summary>How often the player is asked after a good rank in a tournament.</summary>
    private const int MaxRankQuestions = 2;

    /// <summary>The last level of <see cref="PushStage.Three"/>.</summary>
    private const int LastStageThreeLevel = 200;

    /// <summary>Before this level, the player is asked only once after unlocking a new sub-world. From this level on, each time.</summary>
    private const int FirstRepeatingLevel = 500;

    // These arrays have one value for each PushStage.
    private static readonly int[] MaxQuestionsPerStage = [2, 2, 5, 7];
    private static readonly int[] MaxQuestionsPerCycle = [2, 2, 2, 2];
    private static readonly int[] CycleDays = [1, 1, 5, 7];

    /// <summary>How many of the best ranks in a tournament lead to a question.</summary>
    private static readonly int[] TopRankCounts = [5, 5, 5, 10];

    /// <summary>Whether the player has gone to the system's settings, so that the result is reported on return.</summary>
    private bool isReportDue;

    /// <summary>Whether the last question after a daily puzzle wasn't the first one.</summary>
    private bool isDailyQuestionRepeated;

    /// <summary>The question that was asked last.</summary>
    private DialogType lastQuestion = DialogType.PushDialog;

    /// <summary>The question to ask on the map.</summary>
    private DialogType? pendingQuestion;

    /// <summary>Whether to ask on the map because the player has taken a daily gift.</summary>
    private bool shouldAskAfterGift;

    /// <summary>The question to ask on the map, when no other popup has priority; null if there is none.</summary>
    public DialogType? PendingDialog
    {
        get
        {
            if (pendingQuestion is not null && IsBlocked && !IsLimitReached) return pendingQuestion;
            return shouldAskAfterGift ? PushLogic.PermissionDialog : null;
        }
    }

    private static PushNotificationData History => Data.PushNotificationData;
    private static LevelData Progress => Data.LevelData;
    private static int StageIndex => (int)History.Stage;

    private static bool IsBlocked => LocalNotification.GetNotificationState() == LocalNotification.Blocked;

    private static bool IsLimitReached =>
        History.One_stage_count >= MaxQuestionsPerCycle[StageIndex] || History.Stage_count >= MaxQuestionsPerStage[StageIndex];

    /// <summary>Called at the start of the game. Determines the stage and the cycle.</summary>
    public void StartApp()
    {
        if (History.OnlineDay == 0) History.OnlineDay = XUtils.GetTimeStamp();
        var secondsSinceFirstStart = XUtils.GetTimeStamp() - History.OnlineDay;
        History.Stage = GetStage(secondsSinceFirstStart);
        if (History.Stage >= PushStage.Three) History.One_stateNumber = (int)(secondsSinceFirstStart / (CycleDays[StageIndex] * Day));
    }

    /// <summary>Asks the <see cref="PendingDialog"/>, if there is one.</summary>
    public void ShowPendingDialog()
    {
        if (PendingDialog is not { } question) return;
        // Other questions after a gift don't count towards the limits.
        var isLimited = question == pendingQuestion;
        pendingQuestion = null;
        shouldAskAfterGift = false;
        if (isLimited) AskIfAllowed(question);
        else DialogController.Instance?.ShowDialog(question);
    }

    /// <summary>Called when the player has taken a daily gift.</summary>
    public void SignFinishedOpenPushDialog()
    {
        History.SignedCount++;
        if (History.SignedCount == 1) pendingQuestion = DialogType.PushDailyGift;
        shouldAskAfterGift = PushLogic.ShouldAskAfterGift(History.SignedCount);
    }

    /// <summary>Called when the player comes to the map. Asks when the second sub-world of a world is unlocked.</summary>
    public void EnterMap()
    {
        if (Progress.UnlockedSubWorld != 2) return;
        var isAskedOnce = Progress.CurrentAbsUnlockLevel < FirstRepeatingLevel;
        if (isAskedOnce)
        {
            if (History.SubWorld2) return;
            History.SubWorld2 = true;
        }
        pendingQuestion = DialogType.PushLevelGift;
    }

    /// <summary>Called after a daily puzzle. Asks after the first one, and then at most every five days.</summary>
    public void CompleteDailyChallenge()
    {
        var now = XUtils.GetTimeStamp();
        if (History.DailyChallenFinishTimeStamp == 0) History.DailyChallenFinishTimeStamp = now;
        var isRepeated = History.DailyChallenge1;
        if (isRepeated)
        {
            if (now - History.DailyChallenFinishTimeStamp < DailyPuzzleInterval) return;
            History.DailyChallenFinishTimeStamp = now;
        }
        History.DailyChallenge1 = true;
        isDailyQuestionRepeated = isRepeated;
        AskIfAllowed(DialogType.PushDailyChallenge);
    }

    /// <summary>Called after a tournament level. Asks once, after the second one.</summary>
    public void CompleteTourment()
    {
        if (History.Tour_count < 1) History.Tour_count++;
        else if (!History.Tourment1)
        {
            History.Tourment1 = true;
            AskIfAllowed(DialogType.PushFullStaff);
        }
    }

    /// <summary>Called when the player has claimed a tournament's reward. Asks after a good rank.</summary>
    /// <param name="rank">The player's rank in the tournament, from 0.</param>
    public void TourmentClaimReward(int rank)
    {
        if (rank < TopRankCounts[StageIndex]) AskIfAllowed(DialogType.PushParStaff);
    }

    /// <summary>Called when a classic level starts. Reports the first one.</summary>
    public void EnterGameScene()
    {
        if (History.StartReport) return;
        History.StartReport = true;
        BQAnalyReport.NotificationPop(1);
    }

    /// <summary>Called when a question is answered. If the player goes to the system's settings, the result is reported on return to the game.</summary>
    public void NeedReportBQ(bool opensSystemSettings) => isReportDue = opensSystemSettings;

    protected override void OnFocus(bool focused)
    {
        if (!focused || !isReportDue) return;
        isReportDue = false;
        BQAnalyReport.NotificationPop(GetReportCode());
    }

    private static PushStage GetStage(long secondsSinceFirstStart)
    {
        if (secondsSinceFirstStart < Day) return PushStage.One;
        if (secondsSinceFirstStart < 2 * Day) return PushStage.Two;
        return Progress.CurrentAbsUnlockLevel <= LastStageThreeLevel ? PushStage.Three : PushStage.Four;
    }

    /// <summary>Asks a question if the system blocks reminders and the limits allow it.</summary>
    private void AskIfAllowed(DialogType question)
    {
        if (!IsBlocked) return;
        if (IsLimitReached)
        {
            // "Maximum number reached"
            KeelLog.Log.Info("OpenRemidPushDialog 已达到最大次数");
            return;
        }
        if (question == DialogType.PushParStaff)
        {
            History.Tour_totalCount++;
            if (History.Tour_totalCount > MaxRankQuestions) return;
        }
        History.One_stage_count++;
        History.Stage_count++;
        lastQuestion = question;
        DialogController.Instance?.ShowDialog(question);
    }

    /// <summary>Returns the number that stands for the last question in reports.</summary>
    private int GetReportCode() => lastQuestion switch
    {
        DialogType.PushDailyGift => 2,
        DialogType.PushLevelGift => 3,
        DialogType.PushDailyChallenge => isDailyQuestionRepeated ? 5 : 4,
        DialogType.PushFullStaff => 6,
        DialogType.PushParStaff => 7,
        _ => 0,
    };
}
