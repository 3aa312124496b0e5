namespace Quillet.Game;

/// <summary>
/// Limits how often the player is asked to allow reminders. Each <see cref="PushStage"/> has its own limits: for the whole stage, and for each cycle of
/// some days.
/// </summary>
internal static class QuestionLimits
{
    public const int SecondsPerDay = 86400;

    /// <summary>After two days, players are in <see cref="PushStage.Three"/> up to this level, and in <see cref="PushStage.Four"/> above it.</summary>
    private const int LastStageThreeLevel = 200;

    // Each array has one value for each PushStage.
    private static readonly int[] MaxQuestionsPerStage = [2, 2, 5, 7];
    private static readonly int[] MaxQuestionsPerCycle = [2, 2, 2, 2];
    private static readonly int[] CycleDays = [1, 1, 5, 7];

    /// <summary>Whether the player was already asked as often as is allowed now.</summary>
    public static bool IsReached =>
        History.One_stage_count >= MaxQuestionsPerCycle[StageIndex] || History.Stage_count >= MaxQuestionsPerStage[StageIndex];

    private static PushNotificationData History => Data.PushNotificationData;
    private static int StageIndex => (int)History.Stage;

    /// <summary>Updates the player's stage and cycle. A new stage or cycle allows further questions.</summary>
    public static void UpdateStage()
    {
        if (History.OnlineDay == 0) History.OnlineDay = XUtils.GetTimeStamp();
        var secondsSinceFirstStart = XUtils.GetTimeStamp() - History.OnlineDay;
        History.Stage = GetStage(secondsSinceFirstStart);
        if (History.Stage >= PushStage.Three) History.One_stateNumber = (int)(secondsSinceFirstStart / (CycleDays[StageIndex] * SecondsPerDay));
    }

    public static void CountQuestion()
    {
        History.One_stage_count++;
        History.Stage_count++;
    }

    private static PushStage GetStage(long secondsSinceFirstStart)
    {
        if (secondsSinceFirstStart < SecondsPerDay) return PushStage.One;
        if (secondsSinceFirstStart < 2 * SecondsPerDay) return PushStage.Two;
        return Data.LevelData.CurrentAbsUnlockLevel <= LastStageThreeLevel ? PushStage.Three : PushStage.Four;
    }
}
