using Quillet.Tools.Butterflies;

namespace Quillet.Tools.Check;

/// <summary>
/// Checks the crosswords of the gardens, and simulates a thousand games of each level. Careful players look for words with butterflies, careless ones
/// take any word; careful ones must win more often, and most of them must win.
/// </summary>
internal sealed class GardenCheck : ContentCheck
{
    private const int Players = 1000, MinCarefulWins = 600;

    /// <summary>The least share of careless players who win, in each level of the first garden.</summary>
    public const double MinFirstWinShare = 0.7;

    /// <summary>By how many wins, over all its levels, a garden may be easier than the one before it.</summary>
    private const int WinTolerance = 550;

    public override IEnumerable<string> FindErrors(string root)
    {
        var rules = CreateRules(root);
        var previousWins = double.MaxValue;
        for (var garden = 0; garden < GardenFiles.GardenCount; garden++)
        {
            var levels = GardenFiles.Read(root, garden);
            if (levels.Length != GardenFiles.LevelsPerGarden) yield return $"garden {garden + 1} has {levels.Length} levels";
            var wins = 0;
            foreach (var (index, level) in levels.Index())
            {
                var name = $"garden {garden + 1}, level {index + 1}";
                var allowedWord = level.IsTutorial ? ButterfliesTool.UncommonTutorialWord : null;
                foreach (var error in rules.FindCrosswordErrors(level.Level, allowedWord: allowedWord)) yield return $"{name}: {error}";
                var careful = level.CountWins(Players, careful: true);
                var careless = level.CountWins(Players, careful: false);
                wins += careful;
                if (careful < MinCarefulWins) yield return $"{name}: only {careful} of {Players} careful players win";
                if (garden == 0 && careless < MinFirstWinShare * Players) yield return $"{name}: only {careless} of {Players} careless players win";
                if (careful < careless) yield return $"{name}: careless players win more often than careful ones";
            }
            if (wins > previousWins + WinTolerance) yield return $"garden {garden + 1} is easier than the one before";
            previousWins = wins;
        }
    }

    public override IEnumerable<string> GetSummary(string root) =>
        Enumerable.Range(0, GardenFiles.GardenCount).SelectMany(garden => GardenFiles.Read(root, garden)).Select(ButterfliesTool.Describe);
}
