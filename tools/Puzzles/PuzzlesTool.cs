using Newtonsoft.Json.Linq;
using Quillet.Game.SideGames;
using Quillet.Tools.Tables;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// Makes the tables of the puzzle games: their weeks, their shops and the rows of their levels. For games named on the command line, it makes
/// the boards first.
/// </summary>
internal static class PuzzlesTool
{
    private const int FirstYear = 2025, LastYear = 2040, PairsPlayMode = 2;
    private const string DateFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>By play mode: a game's name on the command line, its table of levels, and the number of levels.</summary>
    public static readonly (string Name, string Sheet, int Levels)[] Games =
    [
        ("tiles", "TileLevelConfig_Normal", 60), ("flip", "TileLevelConfig_Memory", 30), ("majiang", "TileLevelConfig_Flip", 30),
        ("3d", "TileLevelConfig_3d", 30), ("blocks", "TileLevelConfig_Block", 60),
    ];

    public static int Run(string[] names)
    {
        foreach (var book in LevelBook.All.Where(book => names.Contains(book.Game))) book.CreateLevels(".");
        Write("TileOpenConfig_Sheet1", CreateWeeks());
        Write("TileShopConfig_Sheet1", PuzzleEconomy.PlayModes.SelectMany(CreateProducts));
        foreach (var (playMode, game) in Games.Index()) Write(game.Sheet, CreateRows(".", playMode));
        return 0;
    }

    /// <summary>Returns the rows of a game's levels.</summary>
    public static IEnumerable<JObject> CreateRows(string root, int playMode) => CreateLevelRows(root, playMode).Select(ToShortJson);

    /// <summary>
    /// Creates the weeks, from Monday to Monday, in which the games take turns. A game can't be entered during the last minute of its week, so
    /// the next week begins with that minute.
    /// </summary>
    private static IEnumerable<JObject> CreateWeeks()
    {
        var monday = new DateTime(FirstYear, 1, 1);
        while (monday.DayOfWeek != DayOfWeek.Monday) monday = monday.AddDays(-1);
        for (var week = 1; monday.Year <= LastYear; week++, monday = monday.AddDays(7))
        {
            var playMode = (week - 1) % Games.Length;
            yield return ToShortJson(new TileOpenConfig_Data
            {
                Id = week, OpenTime = monday.AddMinutes(-1).ToString(DateFormat), EndTime = monday.AddDays(7).ToString(DateFormat),
                IsNewMap = 1, PlayMode = playMode, AutoFinish = playMode == PairsPlayMode ? 1 : 0,
            });
        }
    }

    private static IEnumerable<JObject> CreateProducts(int playMode) =>
    [
        // PuzzleEconomy has one game more than there is. That game gets no shop, only offers for its props.
        .. PuzzleEconomy.GetPacks(playMode).TakeWhile(_ => playMode < Games.Length).Select((pack, index) => ToShortJson(new TileShopConfig_Data
        {
            ProductID = $"quillet.puzzles.{playMode}.{index + 1}", Price = (float)pack.Price, PropString = pack.Contents,
            GiftType = "TileShop", ShowLocation = playMode,
        })),
        .. PuzzleEconomy.GetOffers(playMode).Select(offer => ToShortJson(new TileShopConfig_Data
        {
            ProductID = $"quillet.prop.{offer.Prop}", Price = (float)offer.Price, PropString = offer.Contents,
            GiftType = "TileSingleProp", GiftContent = offer.Prop, ShowLocation = playMode,
        })),
    ];

    private static IEnumerable<TileLevelConfig_Data> CreateLevelRows(string root, int playMode)
    {
        var (game, _, count) = Games[playMode];
        var book = LevelBook.All.FirstOrDefault(book => book.Game == game);
        var prices = PuzzleEconomy.PlayOnPrices;
        for (var level = 1; level <= count; level++)
        {
            var hasGift = LevelPlan.HasGift(level);
            var row = new TileLevelConfig_Data
            {
                Id = level,
                LevelReward = PuzzleEconomy.GetLevelReward(playMode, level),
                Checkpoint = hasGift ? 1 : 0,
                CheckpointReward = hasGift ? PuzzleEconomy.GetGiftReward(playMode, level) : "",
                HardMark = LevelPlan.IsHard(level) ? 1 : 0,
                Chessboard = $"{level}",
                ReplayCoin = PuzzleEconomy.ReplayPrice,
                PlayonCoin1 = prices[0], PlayonCoin2 = prices[1], PlayonCoin3 = prices[2], PlayonCoin4 = prices[3],
            };
            book?.Read(root, level).Fill(row);
            yield return row;
        }
    }

    /// <summary>Leaves out columns that are 0 or empty, which are the defaults.</summary>
    private static JObject ToShortJson(object row) =>
        new(JObject.FromObject(row).Properties().Where(static column => column.Value.ToString() is not ("" or "0")));

    private static void Write(string sheet, IEnumerable<JObject> rows) => TablesTool.Write(Path.Combine("content", "config", "tile", sheet + ".json"), rows);
}
