using Quillet.Game.Postcards;
using Quillet.Tools.Levels;
using Quillet.Tools.Postcards;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>Sends a thousand players on the journey from postcard to postcard, and looks at its levels.</summary>
internal sealed class PostcardCheck : ContentCheck
{
    private const int Players = 1000, NearlyAll = 950, FirstFull = 3, FewestBetween = 2, MostBetween = 4, Stretch = 30;
    private const int LeastWorth = 450, MostWorth = 550;
    /// <summary>The road's levels around the one from which the journey is open.</summary>
    private const int RoadFrom = 47, RoadTill = 56;
    private const double Alike = 0.8;

    public override IEnumerable<string> FindErrors(string root)
    {
        var (places, lexicon, journey) = (Place.Read(root), new Lexicon(Path.Combine(root, "tools", "Words")), PostcardConfigFile.Read(root));
        var rules = new LevelRules(lexicon);
        var all = places.Select(place => LevelFiles.Read(Place.PathOf(root, place))).ToArray();
        foreach (var (place, levels) in places.Zip(all))
        {
            if (levels.Count != Place.Levels) yield return $"{place.Name} has {levels.Count} levels";
            foreach (var level in levels)
            {
                foreach (var fault in rules.FindCrosswordErrors(level, LevelRules.MostRows, LevelRules.MostColumns)) yield return $"level {level.Number}: {fault}";
                if (!level.Words.Any(word => place.Words.Contains(word.Word.ToLowerInvariant())))
                    yield return $"level {level.Number} ({level.Letters}) has no word of {place.Name}";
            }
        }
        foreach (var fault in TableCheck.OfWheels(places.Select(static place => place.PanColor))) yield return fault;
        if (!PostcardsTool.Guides(all[0][1].Words)) yield return "the second level can't guide";
        var start = all[0].Take(3).Average(rules.Effort);
        if (Math.Abs(start - Road(root, rules)) > Alike) yield return $"it begins at {start:0.0}, and the road is at {Road(root, rules):0.0} by then";
        foreach (var (before, next) in all.Zip(all.Skip(1)))
            if (next.Average(rules.Effort) <= before.Average(rules.Effort)) yield return $"level {next[0].Number} begins an easier postcard";
        foreach (var fault in OfBoxes(journey).Concat(OfPigs(journey, Travel(journey, all)))) yield return fault;
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var (places, rules, journey) = (Place.Read(root), new LevelRules(new Lexicon(Path.Combine(root, "tools", "Words"))), PostcardConfigFile.Read(root));
        var all = places.Select(place => LevelFiles.Read(Place.PathOf(root, place))).ToArray();
        yield return $"The road is at {Road(root, rules):0.0} where the journey begins";
        foreach (var (place, levels) in places.Zip(all))
            yield return $"{place.Name,-16} {levels.Average(rules.Effort):0.0}  {string.Join(' ', levels.Select(level => $"{rules.Effort(level):0}"))}";
        var players = Travel(journey, all);
        yield return $"{players.Count(static player => player.FullBarLevels[0] <= FirstFull)} of {Players} players fill the bar by level {FirstFull}";
        var gaps = Gaps(players).CountBy(static gap => gap).OrderBy(static gap => gap.Key).Select(static gap => $"{gap.Key} {gap.Value / (double)Players:0.0}");
        yield return $"Levels between full bars: {string.Join(", ", gaps)} times on a journey";
        yield return $"Pigs in a level: {players.Min(static player => player.Pigs.Min())} to {players.Max(static player => player.Pigs.Max())}";
        foreach (var (number, worth) in Worth(journey, players).Index())
            yield return $"Levels {number * Stretch + 1} to {(number + 1) * Stretch} bring {worth:0} coins";
    }

    private static IEnumerable<string> OfBoxes(GoldPigConfigData journey)
    {
        var last = -1;
        for (var level = 0; level < journey.LevelCount; level++)
        {
            var (place, box) = (journey.GetLevel(level)!, journey.GetLevel(level)!.gift);
            if (place.LevelIndex == Place.Levels - 1 && box is not { IsLarge: true }) yield return $"level {level + 1} ends a postcard without a large box";
            if (box is null) continue;
            if (level - last is not (3 or 4)) yield return $"the box of level {level + 1} comes {level - last} levels after the one before";
            last = level;
        }
    }

    private static IEnumerable<string> OfPigs(GoldPigConfigData journey, Traveller[] players)
    {
        if (players.Count(static player => player.FullBarLevels[0] <= FirstFull) is var early && early < NearlyAll)
            yield return $"only {early} of {Players} players fill the bar by level {FirstFull}";
        var gaps = Gaps(players).ToArray();
        if (gaps.Count(static gap => gap is >= FewestBetween and <= MostBetween) is var good && good < gaps.Length * NearlyAll / Players)
            yield return $"only {100 * good / gaps.Length} % of the full bars come after two to four levels";
        foreach (var (level, _) in players[0].Pigs.Index().Where(level => players.Any(player => player.Pigs[level.Index] == 0)))
            yield return $"level {level + 1} can be without a pig";
        foreach (var (number, worth) in Worth(journey, players).Index())
            if (worth is < LeastWorth or > MostWorth) yield return $"levels {number * Stretch + 1} to {(number + 1) * Stretch} bring {worth:0} coins";
    }

    private static Traveller[] Travel(GoldPigConfigData journey, IReadOnlyList<Level>[] all)
    {
        Level[] levels = [.. all.SelectMany(static place => place)];
        var players = new Traveller[Players];
        Parallel.For(0, Players, new ParallelOptions { MaxDegreeOfParallelism = 2 },
            player => players[player] = new Traveller(journey, levels, new(player)).Travel());
        return players;
    }

    private static IEnumerable<int> Gaps(Traveller[] players) =>
        players.SelectMany(static player => player.FullBarLevels.Zip(player.FullBarLevels.Skip(1), static (full, next) => next - full));
    private static IEnumerable<double> Worth(GoldPigConfigData journey, Traveller[] players) =>
        Enumerable.Range(0, journey.LevelCount / Stretch).Select(part => players.Average(player => player.Coins.Skip(part * Stretch).Take(Stretch).Sum()));

    private static double Road(string root, LevelRules rules) =>
        LevelFiles.All.Take(5)
            .SelectMany(place => LevelFiles.Read(Path.Combine(root, "content", "level", LevelFiles.Name(place.World, place.Place) + ".json")))
            .Skip(RoadFrom - 1).Take(RoadTill - RoadFrom + 1).Average(rules.Effort);
}
