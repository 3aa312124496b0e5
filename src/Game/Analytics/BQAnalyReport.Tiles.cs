using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// Reports about the puzzle games. ReportDefinitions.Tables adds values that all of these reports contain.
public static partial class BQAnalyReport
{
    /// <summary>The <see cref="AdditionalGameManager.PlayMode"/> of the memory game.</summary>
    private const int MemoryGame = 1;

    /// <param name="price">The number of coins that the player has paid for the reward.</param>
    public static void PutTileGetReward(string sceneName, string source, int rewardId, int rewardCount, int price) =>
        PutTile("Tile_GetReward", price, sceneName, source, rewardId, rewardCount);

    /// <summary>Reports several rewards of a puzzle game. Hints are also reported in the table of the word game.</summary>
    /// <param name="outputSource">The name of the rewards' source in the table of the word game.</param>
    public static void PutTileRewards(IReadOnlyList<Prize> prizes, string sceneName, string source, string outputSource)
    {
        foreach (var prize in prizes) PutTileGetReward(sceneName, source, TileRewardItemData.GetId(prize.Kind), prize.Count, price: 0);
        if (prizes.Count == 0) return;
        Output(0, 0, Sum(PrizeKind.NormalHints), Sum(PrizeKind.SpecificHints), Sum(PrizeKind.MultiHints), 0, outputSource, "", "", "Tile", 0);

        int Sum(PrizeKind kind) => prizes.Where(prize => prize.Kind == kind).Sum(static prize => prize.Count);
    }

    public static void PutTileLevelEntry(int isReplay) => PutTile("Tile_LevelEntry", GetReplayFlag(isReplay));

    public static void PutTileLevelPass(int isReplay, int playSeconds, int playOnCount, int clickCount) =>
        PutTile("Tile_LevelPass", playSeconds, GetReplayFlag(isReplay), playOnCount, clickCount);

    public static void PutTileLevelLosePopup(int isReplay, int playSeconds, int level, int clickCount, int tilesLeft) =>
        PutTile("Tile_LevelLosePopup", level, playSeconds, GetReplayFlag(isReplay), clickCount, tilesLeft);

    /// <param name="choice">What the player has chosen: 0 to give up, 1 to play again, 2 to play on, 3 not to play again, 4 to buy time.</param>
    public static void PutTileLevelChoose(int choice, int isReplay, int price, int level) =>
        PutTile("Tile_LevelChoose", level, choice, GetReplayFlag(isReplay), price);

    public static void PutTileHintConsume(int propId) => PutTile("Tile_HintConsume", propId);

    /// <summary>Sends a row about a puzzle game. Unlike with <see cref="PostCommTable"/>, rows from test builds are always marked as tests.</summary>
    public static void PostTileTable(string table, JObject row, string description, Action<bool>? onCompleted = null) =>
        PostTable(table, row, description, PlatformUtil.GetAppIsRelease(true), onCompleted);

    private static void PutTile(string table, params object?[] arguments) => PostTileTable(table, CreateRow(table, arguments), table);

    /// <summary>
    /// Returns 1 if the player repeats a level, otherwise 0. Only the memory game stores this. For other games, the caller's value is returned.
    /// </summary>
    private static int GetReplayFlag(int isReplay)
    {
        var manager = AppFacade.Instance.AdditionalGameManager;
        if (manager.PlayMode != MemoryGame) return isReplay;
        return manager.IsRepeatPlay ? 1 : 0;
    }
}
