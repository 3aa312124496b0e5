/*
 * Reads the tables for opening weeks, levels and shop products, and compares them with the games
 * that PuzzlesTool and PuzzleEconomy define. A game's position in PuzzlesTool.Games is its play
 * mode, and this number links the games to the weeks and to the shop. The errors are produced one
 * by one while the caller reads them, so a later table is only opened when the search gets there.
 */
using Newtonsoft.Json;
using Quillet.Game.SideGames;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>Checks the tables of the puzzle games: one game is open at any time, every level can be played, and all rewards and products exist.</summary>
internal sealed class PuzzleTableCheck : ContentCheck
{
    private static readonly TimeSpan LastMinute = TimeSpan.FromMinutes(1);

    public override string Name => "puzzles";

    public override IEnumerable<string> FindErrors(string root)
    {
        foreach (var error in FindWeekErrors(ReadRows<TileOpenConfig_Data>(root, "TileOpenConfig_Sheet1"))) yield return error;
        foreach (var game in PuzzlesTool.Games)
        {
            var levels = new TileLevelConfig(ReadRows<TileLevelConfig_Data>(root, game.Sheet));
            if (levels.Rows.Count != game.Levels) yield return $"{game.Name} has {levels.Rows.Count} levels and not {game.Levels}";
            foreach (var error in levels.FindErrors()) yield return $"{game.Name}: {error}";
        }
        var products = ReadRows<TileShopConfig_Data>(root, "TileShopConfig_Sheet1");
        foreach (var row in products.Where(static row => !TileLevelConfig.IsRewardList(row.PropString) || row.Price <= 0))
            yield return $"{row.ProductID} has no valid contents or no price";
        // The index serves as the play mode, so changing the order of the games changes which
        // packs and props are expected.
        foreach (var (playMode, game) in PuzzlesTool.Games.Index())
        {
            if (products.Count(row => row.GiftType == "TileShop" && row.ShowLocation == playMode) != 3)
                yield return $"The shop of {game.Name} doesn't have three packs";
            // A prop needs a product of its own, sold singly; packs that contain it don't count.
            foreach (var prop in PuzzleEconomy.GetProps(playMode))
                if (!products.Exists(row => row.GiftType == "TileSingleProp" && row.GiftContent == prop)) yield return $"No product contains the prop {prop}";
        }
    }

    /// <summary>A game can't be entered during the last minute of its week, so the next week has to begin with that minute.</summary>
    private static IEnumerable<string> FindWeekErrors(List<TileOpenConfig_Data> weeks)
    {
        foreach (var (week, next) in weeks.Zip(weeks.Skip(1)))
        {
            // If a week ends at 10:00, the next has to open at 09:59 exactly. A later start leaves
            // a gap, and an earlier one opens two games.
            if (DateTime.Parse(next.OpenTime) != DateTime.Parse(week.EndTime) - LastMinute)
                yield return $"Between the weeks {week.Id} and {next.Id} no game is open, or two are";
            // The remainder leads from the last game back to the first: with three games, play
            // mode 2 is followed by 0.
            if (next.PlayMode != (week.PlayMode + 1) % PuzzlesTool.Games.Length) yield return $"Week {next.Id} has a game that isn't next in turn";
        }
        if (weeks.Any(static week => week.IsNewMap != 1)) yield return "A week continues the map of another game";
    }

    /// <summary>
    /// The rows are in a property dataList, so an anonymous object describes this outer layer and
    /// only the list is returned.
    /// </summary>
    private static List<T> ReadRows<T>(string root, string sheet) => JsonConvert.DeserializeAnonymousType(
        File.ReadAllText(Path.Combine(root, "content", "config", "tile", sheet + ".json")), new { dataList = new List<T>() })!.dataList;
}
