using Newtonsoft.Json.Linq;

namespace Quillet.Game;

public static partial class BQAnalyReport
{
    /// <summary>Sends a row to a table.</summary>
    /// <param name="des">What the log calls it.</param>
    public static void PostCommTable(string table, JObject row, string des) { }

    public static void PostUserInitialValue() { }
    public static void PostUserActiveNEW() { }
    public static void LevelPass(int result, int seconds, int bonusWords, int shopOpened, int slides, int videos, int moves, int butterflies) { }
    public static void UserPool() { }
    public static void UpLoadTableLogin() { }
    public static void NotificationPop(int code) { }
    public static void Output(int lives, int rebirths, int hint1, int hint2, int hint3, int coins, string source, string item, string money, string payType, int isInGame) { }
    public static void HintConsumeNew(int checkOutSchedule, int spendCoin, string hintType, int butterflySchedule, int discountNum) { }
    public static void CoinConsumeNew(int coins, string name) { }
    /// <summary>How far players go with the offer of bees.</summary>
    public static void RewardADFunnel(string actiontiming) { }
    /// <summary>A word that a player misses.</summary>
    public static void InsertBonusWord(string word) { }
}
