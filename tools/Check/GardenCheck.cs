using Quillet.Tools.Butterflies;

namespace Quillet.Tools.Check;

/// <summary>Plays each level of the butterfly mode a thousand times: care has to pay, and nobody may be lost from the start.</summary>
internal sealed class GardenCheck : ContentCheck
{
    private const int Players = 1000, FewestWins = 600;
    /// <summary>The share of players who take any word and win, in each level of the first garden.</summary>
    public const double FewestFirstWins = 0.7;
    /// <summary>The last gardens are equally hard, give or take as many wins of nine levels.</summary>
    private const int Even = 550;

    public override IEnumerable<string> FindErrors(string root)
    {
        var before = double.MaxValue;
        for (var garden = 0; garden < GardenFiles.Gardens; garden++)
        {
            var levels = GardenFiles.Read(root, garden);
            if (levels.Length != GardenFiles.Levels) yield return $"garden {garden + 1} has {levels.Length} levels";
            var all = 0;
            foreach (var (index, level) in levels.Index())
            {
                var name = $"garden {garden + 1}, level {index + 1}";
                foreach (var fault in LevelRules.FindGridErrors(level.Level)) yield return $"{name}: {fault}";
                var (careful, careless) = (level.CountWins(Players, careful: true), level.CountWins(Players, careful: false));
                all += careful;
                if (careful < FewestWins) yield return $"{name}: only {careful} of {Players} careful players win";
                if (garden == 0 && careless < FewestFirstWins * Players) yield return $"{name}: only {careless} of {Players} win who take any word";
                if (careful < careless) yield return $"{name}: care doesn't pay";
            }
            if (all > before + Even) yield return $"garden {garden + 1} is easier than the one before";
            before = all;
        }
    }

    public override IEnumerable<string> GetSummary(string root) =>
        Enumerable.Range(0, GardenFiles.Gardens).SelectMany(garden => GardenFiles.Read(root, garden)).Select(ButterfliesTool.Describe);
}
