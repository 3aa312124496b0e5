/*
 * Reads the postcards' places, levels and reward configuration, then checks them in two ways.
 * Fixed rules cover the single levels, the rise in effort from postcard to postcard and the
 * spacing of the boxes. What depends on the players' luck is measured by SimulatePlayers, whose
 * travellers record their full bars, pigs and coins, and FindPigErrors compares these records with
 * the limits below. GetSummary prints the same measurements without judging them, so both use the
 * same helpers.
 */
using Quillet.Game.Postcards;
using Quillet.Tools.Levels;
using Quillet.Tools.Postcards;

namespace Quillet.Tools.Check;

/// <summary>Checks the levels of the postcards, and simulates a thousand players who play all of them to check the rewards.</summary>
internal sealed class PostcardCheck : ContentCheck
{
    private const int Players = 1000;

    /// <summary>Of a thousand. This many players must fill the bar early, and this many gaps between full bars must have the right length.</summary>
    private const int NearlyAll = 950;

    /// <summary>In levels: when the bar is full for the first time, and how far apart full bars are after that.</summary>
    private const int FirstFullBar = 3, MinBarGap = 2, MaxBarGap = 4;

    /// <summary>Each section of this many levels must bring about the same number of coins.</summary>
    private const int SectionLength = 30, MinSectionCoins = 450, MaxSectionCoins = 550;

    /// <summary>The levels of the map around the one that opens the postcards.</summary>
    private const int FirstMapLevel = 47, LastMapLevel = 56;

    /// <summary>How much the effort of the first postcard levels may differ from that of these map levels.</summary>
    private const double EffortTolerance = 0.8;

    public override IEnumerable<string> FindErrors(string root)
    {
        var places = Place.Read(root);
        var config = PostcardConfigFile.Read(root);
        var rules = CreateRules(root);
        var all = places.Select(place => LevelFiles.Read(Place.GetPath(root, place))).ToArray();
        // Zip pairs by position, which works because the levels were read in the order of the
        // places.
        foreach (var (place, levels) in places.Zip(all))
        {
            if (levels.Count != Place.LevelsPerPlace) yield return $"{place.Name} has {levels.Count} levels";
            foreach (var level in levels)
                foreach (var error in FindLevelErrors(level, rules, place)) yield return $"level {level.Number} ({level.Letters}): {error}";
        }
        foreach (var error in TableCheck.FindWheelErrors(places.Select(static place => place.PanColor))) yield return error;
        // The guide belongs to the second level of the first postcard, so that postcard needs at
        // least two levels here.
        if (!PostcardsTool.SuitsGuide(all[0][1].Words)) yield return "the second level doesn't suit its guide";
        // The first three postcard levels are compared with the map levels that a player meets
        // around the opening. A difference in either direction counts, so a start that is too easy
        // is reported as well.
        var start = all[0].Take(3).Average(rules.GetEffort);
        var mapEffort = GetMapEffort(root, rules);
        if (Math.Abs(start - mapEffort) > EffortTolerance)
            yield return $"the first levels have an effort of {start:0.0}, and the map has {mapEffort:0.0} when the postcards open";
        // The average effort has to rise strictly from one postcard to the next; an equal average
        // is reported too.
        foreach (var (before, next) in all.Zip(all.Skip(1)))
            if (next.Average(rules.GetEffort) <= before.Average(rules.GetEffort)) yield return $"level {next[0].Number} begins an easier postcard";
        // The simulation is the last step, and it runs before the first error of the boxes is
        // returned, because it is an argument of the concatenated call.
        foreach (var error in FindBoxErrors(config).Concat(FindPigErrors(config, SimulatePlayers(config, all)))) yield return error;
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var places = Place.Read(root);
        var config = PostcardConfigFile.Read(root);
        var rules = CreateRules(root);
        var all = places.Select(place => LevelFiles.Read(Place.GetPath(root, place))).ToArray();
        yield return $"Effort of the map's levels when the postcards open: {GetMapEffort(root, rules):0.0}";
        foreach (var (place, levels) in places.Zip(all))
            yield return $"{place.Name,-16} {levels.Average(rules.GetEffort):0.0}  {string.Join(' ', levels.Select(level => $"{rules.GetEffort(level):0}"))}";
        var players = SimulatePlayers(config, all);
        yield return $"{players.Count(static player => player.FullBarLevels[0] <= FirstFullBar)} of {Players} players fill the bar by level {FirstFullBar}";
        // Dividing by the number of players gives an average for one journey: 2500 gaps of three
        // levels among 1000 players are printed as "3 2.5".
        var gaps = GetBarGaps(players).CountBy(static gap => gap).OrderBy(static gap => gap.Key)
            .Select(static gap => $"{gap.Key} {gap.Value / (double)Players:0.0}");
        yield return $"Levels between full bars: {string.Join(", ", gaps)} times on a journey";
        yield return $"Pigs in a level: {players.Min(static player => player.Pigs.Min())} to {players.Max(static player => player.Pigs.Max())}";
        // Sections are counted from 0 and levels from 1, so section 1 is printed as levels 31 to
        // 60.
        foreach (var (number, worth) in GetSectionCoins(config, players).Index())
            yield return $"Levels {number * SectionLength + 1} to {(number + 1) * SectionLength} bring {worth:0} coins";
    }

    /// <summary>Checks a level without regard to its difficulty and the other levels.</summary>
    public static IEnumerable<string> FindLevelErrors(Level level, LevelRules rules, Place place)
    {
        // The messages don't name the level; FindErrors puts its number and letters in front.
        foreach (var error in rules.FindCrosswordErrors(level)) yield return error;
        // One fitting word is enough. Only the level's word is put into lower case, so the place's
        // words have to be in lower case already.
        if (!level.Words.Any(word => place.Words.Contains(word.Word.ToLowerInvariant()))) yield return $"there is no word of {place.Name}";
    }

    private static IEnumerable<string> FindBoxErrors(GoldPigConfigData config)
    {
        // Starting at -1 treats the start as if a box had come just before the first level. The
        // first box then has to be at index 2 or 3, which is level 3 or 4.
        var last = -1;
        for (var level = 0; level < config.LevelCount; level++)
        {
            var place = config.GetLevel(level)!;
            var box = place.Gift;
            var endsPostcard = place.LevelIndex == Place.LevelsPerPlace - 1;
            // This comes before the test for null, since a postcard that ends without any box is
            // an error too.
            if (endsPostcard && box is not { IsLarge: true }) yield return $"level {level + 1} ends a postcard without a large box";
            if (box is null) continue;
            // Both numbers are indexes, so their difference is the distance in levels. Boxes at
            // levels 4 and 7 are 3 apart and pass; levels 4 and 9 are reported.
            if (level - last is not (3 or 4)) yield return $"the box of level {level + 1} comes {level - last} levels after the one before";
            last = level;
        }
    }

    private static IEnumerable<string> FindPigErrors(GoldPigConfigData config, Traveller[] players)
    {
        var early = players.Count(static player => player.FullBarLevels[0] <= FirstFullBar);
        if (early < NearlyAll)
            yield return $"only {early} of {Players} players fill the bar by level {FirstFullBar}";
        var gaps = GetBarGaps(players).ToArray();
        var good = gaps.Count(static gap => gap is >= MinBarGap and <= MaxBarGap);
        // The limit is a share in thousandths: of 20,000 gaps, 19,000 have to be good. Without any
        // gaps this compares 0 with 0, so the division in the message isn't reached. The
        // percentage is rounded down, so 18,999 good gaps appear as 94 %.
        if (good < gaps.Length * NearlyAll / Players)
            yield return $"only {100 * good / gaps.Length} % of the full bars come {MinBarGap} to {MaxBarGap} levels after the one before";
        // The first player only supplies the level indexes. A single player without a pig is
        // enough for an error.
        foreach (var (level, _) in players[0].Pigs.Index().Where(level => players.Any(player => player.Pigs[level.Index] == 0)))
            yield return $"level {level + 1} has no pig for some players";
        // The limits themselves are allowed: an average of exactly 450 or 550 coins passes.
        foreach (var (number, worth) in GetSectionCoins(config, players).Index())
            if (worth is < MinSectionCoins or > MaxSectionCoins)
                yield return $"levels {number * SectionLength + 1} to {(number + 1) * SectionLength} bring {worth:0} coins";
    }

    private static Traveller[] SimulatePlayers(GoldPigConfigData config, IReadOnlyList<Level>[] all)
    {
        Level[] levels = [.. all.SelectMany(static place => place)];
        var players = new Traveller[Players];
        // Each player is created from their own number and is written only to their own place in
        // the array, so no lock is needed. The configuration and the levels are shared between the
        // threads, so a journey must not change them.
        Parallel.For(0, Players, new ParallelOptions { MaxDegreeOfParallelism = 2 },
            player => players[player] = new Traveller(config, levels, new(player)).Travel());
        return players;
    }

    /// <summary>
    /// Full bars at levels 3, 6 and 10 give the gaps 3 and 4. A player with a single full bar adds
    /// none.
    /// </summary>
    private static IEnumerable<int> GetBarGaps(Traveller[] players) =>
        players.SelectMany(static player => player.FullBarLevels.Zip(player.FullBarLevels.Skip(1), static (full, next) => next - full));
    /// <summary>
    /// Coins are added up for each player and section, then averaged over the players. The integer
    /// division leaves out an incomplete last section: 100 levels give three sections, and the last
    /// ten levels aren't counted.
    /// </summary>
    private static IEnumerable<double> GetSectionCoins(GoldPigConfigData config, Traveller[] players) =>
        Enumerable.Range(0, config.LevelCount / SectionLength)
            .Select(section => players.Average(player => player.Coins.Skip(section * SectionLength).Take(SectionLength).Sum()));

    /// <summary>
    /// The levels of the first five places are joined into one row, so that Skip and Take can count
    /// along the map: skipping 46 and taking 10 gives levels 47 to 56. If the places had fewer than
    /// 47 levels, Average would throw.
    /// </summary>
    private static double GetMapEffort(string root, LevelRules rules) =>
        LevelFiles.All.Take(5)
            .SelectMany(place => LevelFiles.Read(LevelFiles.GetPath(root, place.World, place.Place)))
            .Skip(FirstMapLevel - 1).Take(LastMapLevel - FirstMapLevel + 1).Average(rules.GetEffort);
}
