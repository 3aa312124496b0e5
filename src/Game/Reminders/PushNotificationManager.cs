namespace Quillet.Game;

/// <summary>
/// If the system blocks reminders, asks the player at suitable moments to allow them, but not too often. The dialogs handle the answer.
/// </summary>
public sealed class PushNotificationManager : Component
{
    /// <summary>After a question about reminders at the end of a daily puzzle, this time passes before the next one, in seconds.</summary>
    private const int DailyPuzzleInterval = 5 * QuestionLimits.SecondsPerDay;

    /// <summary>How often the player is asked to allow reminders after a good rank in a tournament.</summary>
    private const int MaxRankQuestions = 2;

    /// <summary>
    /// While the newest level is in the third sub-world of a world, the player is asked on the map to allow reminders. Before this level, this happens
    /// only once. From this level on, it happens at each visit to the map.
    /// </summary>
    private const int FirstRepeatingLevel = 500;

    /// <summary>After a tournament, only players up to this rank are asked to allow reminders. One value for each <see cref="PushStage"/>.</summary>
    private static readonly int[] TopRankCounts = [5, 5, 5, 10];

    /// <summary>Whether the player has gone to the system's settings. The result is reported when the player returns to the game.</summary>
    private bool isReportDue;

    /// <summary>Whether the player was asked to allow reminders after an earlier daily puzzle, too. Only used in reports.</summary>
    private bool isDailyQuestionRepeated;

    /// <summary>The dialog that last asked the player to allow reminders.</summary>
    private DialogType lastQuestion = DialogType.PushDialog;

    /// <summary>The dialog that will ask the player on the map to allow reminders; null if there is none.</summary>
    private DialogType? pendingQuestion;

    /// <summary>Whether the player has taken a daily gift, so that the game asks them on the map to allow reminders.</summary>
    private bool shouldAskAfterGift;

    /// <summary>
    /// The dialog that asks the player on the map to allow reminders; null if there is none. Other popups are shown first.
    /// </summary>
    public DialogType? PendingDialog
    {
        get
        {
            if (pendingQuestion is not null && IsBlocked && !QuestionLimits.IsReached) return pendingQuestion;
            return shouldAskAfterGift ? PushLogic.PermissionDialog : null;
        }
    }

    private static PushNotificationData History => Data.PushNotificationData;
    private static LevelData Progress => Data.LevelData;

    private static long LastDailyQuestionTime
    {
        get => History.DailyChallenFinishTimeStamp;
        set => History.DailyChallenFinishTimeStamp = value;
    }

    private static bool IsBlocked => LocalNotification.GetNotificationState() == LocalNotification.Blocked;

    /// <summary>Called at the start of the game.</summary>
    public void StartApp() => QuestionLimits.UpdateStage();

    /// <summary>Shows the <see cref="PendingDialog"/>, if there is one.</summary>
    public void ShowPendingDialog()
    {
        if (PendingDialog is not { } question) return;
        // The limits for how often the player is asked don't apply after a daily gift.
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

    /// <summary>
    /// Called when the player opens the map. If the newest level is in the third sub-world of a world, the player is asked to allow reminders.
    /// </summary>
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

    /// <summary>Called after a daily puzzle. Asks the player to allow reminders after the first puzzle, and then at most every five days.</summary>
    public void CompleteDailyChallenge()
    {
        var now = XUtils.GetTimeStamp();
        if (LastDailyQuestionTime == 0) LastDailyQuestionTime = now;
        var isRepeated = History.DailyChallenge1;
        if (isRepeated)
        {
            if (now - LastDailyQuestionTime < DailyPuzzleInterval) return;
            LastDailyQuestionTime = now;
        }
        History.DailyChallenge1 = true;
        isDailyQuestionRepeated = isRepeated;
        AskIfAllowed(DialogType.PushDailyChallenge);
    }

    /// <summary>Called after a tournament level. After the second one, asks the player once to allow reminders.</summary>
    public void CompleteTourment()
    {
        if (History.Tour_count < 1) History.Tour_count++;
        else if (!History.Tourment1)
        {
            History.Tourment1 = true;
            AskIfAllowed(DialogType.PushFullStaff);
        }
    }

    /// <summary>Called when the player has claimed a tournament's reward. Asks the player to allow reminders after a good rank.</summary>
    /// <param name="rank">The player's rank in the tournament, from 0.</param>
    public void TourmentClaimReward(int rank)
    {
        if (rank < TopRankCounts[(int)History.Stage]) AskIfAllowed(DialogType.PushParStaff);
    }

    /// <summary>Called when a level of the main map starts. Only the very first start is reported.</summary>
    public void EnterGameScene()
    {
        if (History.StartReport) return;
        History.StartReport = true;
        BQAnalyReport.NotificationPop(1);
    }

    /// <summary>
    /// Called when the player has answered whether to allow reminders. If the answer opens the system's settings, the result is reported on return.
    /// </summary>
    public void NeedReportBQ(bool opensSystemSettings) => isReportDue = opensSystemSettings;

    protected override void OnFocus(bool focused)
    {
        if (!focused || !isReportDue) return;
        isReportDue = false;
        BQAnalyReport.NotificationPop(GetReportCode());
    }

    /// <summary>Opens a dialog that asks the player to allow reminders, if the system blocks them and the player wasn't asked too often.</summary>
    private void AskIfAllowed(DialogType question)
    {
        if (!IsBlocked) return;
        if (QuestionLimits.IsReached)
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
        QuestionLimits.CountQuestion();
        lastQuestion = question;
        DialogController.Instance?.ShowDialog(question);
    }

    /// <summary>Returns the number that stands for <see cref="lastQuestion"/> in reports.</summary>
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
