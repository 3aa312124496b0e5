namespace Quillet.Game;

/// <summary>
/// Asks at good moments whether reminders may be shown, where they can't be, and not too often. What the player answers is
/// the matter of the dialogs.
/// </summary>
public sealed class PushNotificationManager : Component
{
    private const int Day = 86400, DC_INTERVAL_in_SECONDS = 5 * Day, TOUR_MAX = 2;
    private const int ManyLevels = 200, EndlessLevels = 500;

    // By stage.
    private static readonly int[] stage_max_count = [2, 2, 5, 7], one_stage_count = [2, 2, 2, 2], one_stage_day = [1, 1, 5, 7], tour_stage_rank = [5, 5, 5, 10];

    private bool needReport, c_after5;
    private DialogType dialogType = DialogType.PushDialog;
    private DialogType? wanted;
    private bool gaveGift;

    private static PushNotificationData Asked => Data.PushNotificationData;
    private static LevelData Level => Data.LevelData;

    public void StartApp()
    {
        if (Asked.OnlineDay == 0) Asked.OnlineDay = XUtils.GetTimeStamp();
        var elapsed = XUtils.GetTimeStamp() - Asked.OnlineDay;
        Asked.Stage = elapsed < Day ? PushStage.One : elapsed < 2 * Day ? PushStage.Two
            : Level.CurrentAbsUnlockLevel <= ManyLevels ? PushStage.Three : PushStage.Four;
        if (Asked.Stage >= PushStage.Three) Asked.One_stateNumber = (int)(elapsed / (one_stage_day[(int)Asked.Stage] * Day));
    }

    /// <summary>What it wants to ask on the map, when that has its turn.</summary>
    public DialogType? PendingDialog => wanted is not null && MayAsk ? wanted : gaveGift ? PushLogic.PermissionDialog : null;

    private bool MayAsk => LocalNotification.GetNotificationState() == 0
        && Asked.One_stage_count < one_stage_count[(int)Asked.Stage] && Asked.Stage_count < stage_max_count[(int)Asked.Stage];

    public void ShowPendingDialog()
    {
        if (PendingDialog is not { } question) return;
        var counts = question == wanted;
        (wanted, gaveGift) = (null, false);
        if (counts) OpenRemidPushDialog(question);
        else DialogController.instance?.ShowDialog(question);
    }

    /// <summary>After a gift of the day, which counts once and asks once.</summary>
    public void SignFinishedOpenPushDialog()
    {
        var gifts = ++Asked.SignedCount;
        if (gifts == 1) wanted = DialogType.PushDailyGift;
        gaveGift = PushLogic.ShouldAskAfterGift(gifts);
    }

    public void EnterMap()
    {
        if (Level.UnlockedSubWorld != 2) return;
        var often = Level.CurrentAbsUnlockLevel >= EndlessLevels;
        if (!often && Asked.SubWorld2) return;
        if (!often) Asked.SubWorld2 = true;
        wanted = DialogType.PushLevelGift;
    }

    public void CompleteDailyChallenge()
    {
        var now = XUtils.GetTimeStamp();
        if (Asked.DailyChallenFinishTimeStamp == 0) Asked.DailyChallenFinishTimeStamp = now;
        var again = Asked.DailyChallenge1;
        if (again && now - Asked.DailyChallenFinishTimeStamp < DC_INTERVAL_in_SECONDS) return;
        if (again) Asked.DailyChallenFinishTimeStamp = now;
        (Asked.DailyChallenge1, c_after5) = (true, again);
        OpenRemidPushDialog(DialogType.PushDailyChallenge);
    }

    /// <summary>The first tournament only counts.</summary>
    public void CompleteTourment()
    {
        if (Asked.Tour_count < 1) Asked.Tour_count++;
        else if (!Asked.Tourment1)
        {
            Asked.Tourment1 = true;
            OpenRemidPushDialog(DialogType.PushFullStaff);
        }
    }

    /// <param name="rank">The player's place in the tournament, from 0.</param>
    public void TourmentClaimReward(int rank)
    {
        if (rank < tour_stage_rank[(int)Asked.Stage]) OpenRemidPushDialog(DialogType.PushParStaff);
    }

    public void EnterGameScene()
    {
        if (Asked.StartReport) return;
        Asked.StartReport = true;
        BQAnalyReport.NotificationPop(1);
    }

    /// <summary>The player went to the computer's settings; what comes of it is reported on return.</summary>
    public void NeedReportBQ(bool toSetting) => needReport = toSetting;

    /// <summary>Whether a question was asked.</summary>
    public bool OpenRemidPushDialog(DialogType aType)
    {
        var stage = (int)Asked.Stage;
        if (LocalNotification.GetNotificationState() != 0) return false;
        if (Asked.One_stage_count >= one_stage_count[stage] || Asked.Stage_count >= stage_max_count[stage])
        {
            KeelLog.Log.Info("OpenRemidPushDialog 已达到最大次数");
            return false;
        }
        if (aType == DialogType.PushParStaff && Asked.Tour_totalCount++ >= TOUR_MAX) return false;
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
        BQAnalyReport.NotificationPop(dialogType switch
        {
            DialogType.PushDailyChallenge => c_after5 ? 5 : 4,
            DialogType.PushDailyGift => 2,
            DialogType.PushLevelGift => 3,
            DialogType.PushFullStaff => 6,
            DialogType.PushParStaff => 7,
            _ => 0,
        });
    }
}
