using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// What players do in the puzzle games. Each row ends with all props that they have.
public static partial class BQAnalyReport
{
    private const int MemoryGame = 1;

    /// <summary>One row for each thing that was given.</summary>
    public static void PutTileGetReward(string sceneName, string source, int RewardId, int RewardCount, int spendCoin) =>
        PutTile("Tile_GetReward", spendCoin, sceneName, source, RewardId, RewardCount);

    /// <summary>The same for all that was given at once, and one row for the purse of the word game.</summary>
    /// <param name="from">What that one calls the source.</param>
    public static void PutTilePrizes(IReadOnlyList<Prize> prizes, string sceneName, string source, string from)
    {
        foreach (var prize in prizes) PutTileGetReward(sceneName, source, TileRewardItemData.GetId(prize.Kind), prize.Count, 0);
        if (prizes.Count > 0) Output(0, 0, Sum(PrizeKind.NormalHints), Sum(PrizeKind.SpecificHints), Sum(PrizeKind.MultiHints), 0, from, "", "", "Tile", 0);

        int Sum(PrizeKind kind) => prizes.Where(prize => prize.Kind == kind).Sum(static prize => prize.Count);
    }

    public static void PutTileLevelEntry(int isReplay) => PutTile("Tile_LevelEntry", Replay(isReplay));

    public static void PutTileLevelPass(int isReplay, int playTime, int playOnTimes, int clickNum) =>
        PutTile("Tile_LevelPass", playTime, Replay(isReplay), playOnTimes, clickNum);

    public static void PutTileLevelLosePopup(int isReplay, int playTime, int pLevel, int clickNum, int leftTile) =>
        PutTile("Tile_LevelLosePopup", pLevel, playTime, Replay(isReplay), clickNum, leftTile);

    /// <param name="isChooseReplay">0 gives up, 1 plays the level again, 2 goes on, 3 declines to play again, 4 buys time.</param>
    public static void PutTileLevelChoose(int isChooseReplay, int isReplay, int spendCoin, int pLevel) =>
        PutTile("Tile_LevelChoose", pLevel, isChooseReplay, Replay(isReplay), spendCoin);

    public static void PutTileHintConsume(int hintID) => PutTile("Tile_HintConsume", hintID);

    /// <summary>As for most tables, but that a test build can't pass for a release here.</summary>
    public static void PostTileTable(string table, JObject row, string des, Action<bool>? resultCallback = null) =>
        PostTable(table, row, des, PlatformUtil.GetAppIsRelease(true), resultCallback);

    private static void PutTile(string table, params object?[] given) => PostTileTable(table, Row(table, given)(), table);

    /// <summary>In the memory game it always tells whether the level had been passed.</summary>
    private static int Replay(int isReplay)
    {
        var hub = AppFacade.Instance.AdditionalGameManager;
        return hub.PlayMode != MemoryGame ? isReplay : hub.IsRepeatPlay ? 1 : 0;
    }
}
