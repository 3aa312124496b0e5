using Newtonsoft.Json.Linq;
using Quillet.Game.SideGames;
using Quillet.Tools.Tables;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// Makes what the puzzle games share: their weeks, their shop, and the rows of their levels. With the name of a game it makes the boards
/// of that one first.
/// </summary>
internal static class PuzzlesTool
{
    private const int FirstYear = 2025, LastYear = 2040, Pairs = 2;
    private const string Date = "yyyy-MM-dd HH:mm:ss";

    /// <summary>By play mode: what a game is called on the command line, its table of levels, and how many it has.</summary>
    public static readonly (string Name, string Sheet, int Levels)[] Games =
    [
        ("tiles", "TileLevelConfig_Normal", 60), ("flip", "TileLevelConfig_Memory", 30), ("majiang", "TileLevelConfig_Flip", 30),
        ("3d", "TileLevelConfig_3d", 30), ("blocks", "TileLevelConfig_Block", 60),
    ];

    public static int Run(string[] names)
    {
        foreach (var book in LevelBook.All.Where(book => names.Contains(book.Game))) book.CreateLevels(".");
        Write("TileOpenConfig_Sheet1", Weeks());
        Write("TileShopConfig_Sheet1", PuzzleEconomy.Games.SelectMany(Products));
        foreach (var (playMode, game) in Games.Index()) Write(game.Sheet, Rows(".", playMode));
        return 0;
    }

    /// <summary>Those of a game's levels.</summary>
    public static IEnumerable<JObject> Rows(string root, int playMode) => Levels(root, playMode, Games[playMode].Name, Games[playMode].Levels).Select(Short);

    /// <summary>The games in turn, from Monday to Monday. Nobody is let in during a week's last minute, so the next one begins with it.</summary>
    private static IEnumerable<JObject> Weeks()
    {
        var monday = new DateTime(FirstYear, 1, 1);
        while (monday.DayOfWeek != DayOfWeek.Monday) monday = monday.AddDays(-1);
        for (var week = 1; monday.Year <= LastYear; week++, monday = monday.AddDays(7))
        {
            var playMode = (week - 1) % Games.Length;
            yield return Short(new TileOpenConfig_Data
            {
                Id = week, OpenTime = monday.AddMinutes(-1).ToString(Date), EndTime = monday.AddDays(7).ToString(Date),
                IsNewMap = 1, PlayMode = playMode, AutoFinish = playMode == Pairs ? 1 : 0,
            });
        }
    }

    private static IEnumerable<JObject> Products(int playMode) =>
    [
        // Nobody opens the shop of a game that there isn't.
        .. PuzzleEconomy.Packs(playMode).TakeWhile(_ => playMode < Games.Length).Select((pack, index) => Short(new TileShopConfig_Data
        {
            ProductID = $"quillet.puzzles.{playMode}.{index + 1}", Price = (float)pack.Price, PropString = pack.Contents,
            GiftType = "TileShop", ShowLocation = playMode,
        })),
        .. PuzzleEconomy.Offers(playMode).Select(offer => Short(new TileShopConfig_Data
        {
            ProductID = $"quillet.prop.{offer.Prop}", Price = (float)offer.Price, PropString = offer.Contents,
            GiftType = "TileSingleProp", GiftContent = offer.Prop, ShowLocation = playMode,
        })),
    ];

    private static IEnumerable<TileLevelConfig_Data> Levels(string root, int playMode, string game, int count)
    {
        var book = LevelBook.All.FirstOrDefault(book => book.Game == game);
        var prices = PuzzleEconomy.PlayOnPrices;
        for (var level = 1; level <= count; level++)
        {
            var hasGift = LevelPlan.HasGift(level);
            var row = new TileLevelConfig_Data
            {
                Id = level, LevelReward = PuzzleEconomy.LevelReward(playMode, level),
                Checkpoint = hasGift ? 1 : 0, CheckpointReward = hasGift ? PuzzleEconomy.GiftReward(playMode, level) : "",
                HardMark = LevelPlan.IsHard(level) ? 1 : 0, Chessboard = $"{level}", ReplayCoin = PuzzleEconomy.ReplayPrice,
                PlayonCoin1 = prices[0], PlayonCoin2 = prices[1], PlayonCoin3 = prices[2], PlayonCoin4 = prices[3],
            };
            book?.Read(root, level).Fill(row);
            yield return row;
        }
    }

    /// <summary>Without the columns that say nothing.</summary>
    private static JObject Short(object row) => new(JObject.FromObject(row).Properties().Where(static column => column.Value.ToString() is not ("" or "0")));

    private static void Write(string sheet, IEnumerable<JObject> rows) => TablesTool.Write(Path.Combine("content", "config", "tile", sheet + ".json"), rows);
}
