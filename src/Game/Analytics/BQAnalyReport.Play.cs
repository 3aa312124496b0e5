using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// Reports about what the player does: gains and expenses, levels, tournaments and comments.
public static partial class BQAnalyReport
{
    // ---- gains and expenses ----

    /// <summary>Reports what the player has received.</summary>
    /// <param name="item">The product that the player has bought, or empty if the player hasn't bought anything.</param>
    /// <param name="money">The price of the product.</param>
    /// <param name="isInGame">Not reported.</param>
    public static void Output(int lives, int rebirths, int hint1, int hint2, int hint3, int coins, string source, string item, string money,
        string payType, int isInGame)
    {
        if (AppFacade.Instance is not { GetDataManager: not null, GetSceneLoadManager: not null })
        {
            ReportDataManager.AnlyTag("Output_return");
            return;
        }
        PostToOwnTable("getreward_new", "产出表", "uer reward",
            static succeeded => GameAnalytics.fabricLogEvent(succeeded ? "Output_successful" : "Output_failed"),
            lives, rebirths, hint1, hint2, hint3, coins, source, item, money, payType);
    }

    /// <param name="percentSolved">How much of the level the player has solved, in percent.</param>
    /// <param name="percentOfPrice">How much of the full price the player has paid, in percent.</param>
    public static void HintConsumeNew(int percentSolved, int price, string hintType, int butterflyProgress, int percentOfPrice) =>
        PostToOwnTable("HintConsumeNew", "HintConsumeNew", "HintConsumeNew", onCompleted: null,
            percentSolved, price, hintType, butterflyProgress, percentOfPrice);

    /// <summary>Reports that the player has spent coins, and how many coins are left.</summary>
    /// <param name="coins">The number of spent coins. Not reported.</param>
    /// <param name="name">What the player has bought.</param>
    public static void CoinConsumeNew(int coins, string name)
    {
        if (Data is null) ReportDataManager.AnlyTag("CoinConsumeNew_return");
        else PostToOwnTable("CoinConsumeNew", "金币消耗表", "CoinConsumeNew", onCompleted: null, name);
    }

    /// <summary>
    /// Reports the end of a level, whether it was won or lost. The numbers of shop visits and videos aren't reported, because the table has no
    /// columns for them.
    /// </summary>
    /// <param name="result">
    /// <see cref="Const.WIN"/>, <see cref="Const.FAIL"/> for a level that was lost or given up, or <see cref="Const.DONTWIN"/> for one that was left
    /// unfinished. The column is called "CustomsState".
    /// </param>
    /// <param name="seconds">The time since the level was last opened. Only for won levels, this doesn't include the time without focus.</param>
    public static void LevelPass(int result, int seconds, int bonusWords, int shopOpened, int slides, int videos, int moves, int butterflies) =>
        PostToOwnTable("LevelPass", "LevelPass", "LevelPass", onCompleted: null, result, seconds, bonusWords, slides, moves, butterflies);

    // ---- single features ----

    /// <summary>Reports that the player has seen or clicked the offer of a video, or has watched the video. The reward is a hint: the bees.</summary>
    public static void RewardADFunnel(string step) => PostRow("RewardADFunnel", "小蜜蜂激励表", step);

    public static void NotificationPop(int code) =>
        PostRow("notificationPop", "推送打开优化", code, LocalNotification.GetNotificationState() == 1 ? 1 : 0);

    /// <summary>Reports how far the player has come in the quests of a holiday.</summary>
    public static void HolidayPostInfoToBQ(int levels, int stars, int hints2, int hints3, int cents) =>
        PostRow("2ndquests", "推送打开优化", levels, stars, hints2, hints3, cents);

    /// <summary>Sends the comment of a player who has given the game a bad rating.</summary>
    public static void Comment(int stars, string comment) => PostRow("Comment", "Comment", stars, comment);

    /// <summary>Sends a word that the player suggests as a new bonus word.</summary>
    public static void InsertBonusWord(string word) =>
        Post(OwnTablePath + "mainBase", CreateRow("BonusWord", word), "BonusWord", "bigquery BonusWord result ", "bigquery BonusWord error ");

    /// <summary>Reports the result of a tournament. If this fails, the report is stored and sent later.</summary>
    public static void WeekRankEnd()
    {
        var rank = Data.WeekendRankData;
        SendWeekRankEnd(CreateRow("tournamentEnd", WeekendRankManager.DeviceId, AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex(),
            rank.Star.Value, rank.RankId.Value, rank.RoomId.Value, Settings.PackageId, rank.RankType.Value));
    }

    /// <summary>Sends the result of a tournament. Also used to send a stored report again after a failure.</summary>
    public static void SendWeekRankEnd(JObject record) => PostCommTable("tournamentEnd", record, "锦标赛记录表", succeeded =>
    {
        var unsentRecord = Data.WeekendRankData.WeekRankEndBqRecord;
        if (!succeeded) unsentRecord.Value = record;
        else if (unsentRecord.Value == record) unsentRecord.Value = null;
    });
}
