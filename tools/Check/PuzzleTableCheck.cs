using Newtonsoft.Json;
using Quillet.Game.SideGames;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>The tables that all puzzle games share: a game is open at any time, each level can be entered, and nothing pays what there isn't.</summary>
internal sealed class PuzzleTableCheck : ContentCheck
{
    private static readonly TimeSpan lastMinute = TimeSpan.FromMinutes(1);

    public override string Name => "puzzles";

    public override IEnumerable<string> FindErrors(string root)
    {
        foreach (var fault in Weeks(Rows<TileOpenConfig_Data>(root, "TileOpenConfig_Sheet1"))) yield return fault;
        foreach (var game in PuzzlesTool.Games)
        {
            var levels = new TileLevelConfig(Rows<TileLevelConfig_Data>(root, game.Sheet));
            if (levels.Rows.Count != game.Levels) yield return $"{game.Name} has {levels.Rows.Count} levels and not {game.Levels}";
            foreach (var fault in levels.FindErrors()) yield return $"{game.Name}: {fault}";
        }
        var products = Rows<TileShopConfig_Data>(root, "TileShopConfig_Sheet1");
        foreach (var row in products.Where(static row => !TileLevelConfig.IsRewardList(row.PropString) || row.Price <= 0))
            yield return $"{row.ProductID} can't be sold";
        foreach (var (playMode, game) in PuzzlesTool.Games.Index())
        {
            if (products.Count(row => row.GiftType == "TileShop" && row.ShowLocation == playMode) != 3)
                yield return $"The shop of {game.Name} doesn't have three packs";
            foreach (var prop in PuzzleEconomy.PropsOf(playMode))
                if (!products.Exists(row => row.GiftType == "TileSingleProp" && row.GiftContent == prop)) yield return $"Nothing is offered for {prop}";
        }
    }

    /// <summary>Nobody is let in during the last minute of a week, so the next one has to begin with it.</summary>
    private static IEnumerable<string> Weeks(List<TileOpenConfig_Data> weeks)
    {
        foreach (var (week, next) in weeks.Zip(weeks.Skip(1)))
        {
            if (DateTime.Parse(next.OpenTime) != DateTime.Parse(week.EndTime) - lastMinute)
                yield return $"Between the weeks {week.Id} and {next.Id} no game is open, or two";
            if (next.PlayMode != (week.PlayMode + 1) % PuzzlesTool.Games.Length) yield return $"Week {next.Id} isn't the turn of its game";
        }
        if (weeks.Any(static week => week.IsNewMap != 1)) yield return "A week goes on with the map of another game";
    }

    private static List<T> Rows<T>(string root, string sheet) => JsonConvert.DeserializeAnonymousType(
        File.ReadAllText(Path.Combine(root, "content", "config", "tile", sheet + ".json")), new { dataList = new List<T>() })!.dataList;
}
