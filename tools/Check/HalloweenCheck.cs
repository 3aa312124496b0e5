using Quillet.Tools.Halloween;

namespace Quillet.Tools.Check;

/// <summary>Plays each turn of the Halloween nights a thousand times. One that is too hard is named.</summary>
internal sealed class HalloweenCheck : ContentCheck
{
    private const int FirstCareful = 950, LastCareful = 850, FewestCareless = 250, MostCareless = 600;

    public override string Name => "halloween";

    public override IEnumerable<string> FindErrors(string root)
    {
        var levels = Nights.Read(root);
        if (levels.Length != Nights.Levels) yield return $"there are {levels.Length} levels instead of {Nights.Levels}";
        var night = HalloweenTool.Words(root).Select(static word => word.ToUpperInvariant()).ToHashSet();
        var boards = levels.CountBy(static level => string.Join(' ', level.Level.Words.Select(static word => word.Word).Order()));
        foreach (var twice in boards.Where(static board => board.Value > 1)) yield return $"{twice.Key} comes twice";
        foreach (var (index, level) in levels.Index())
        {
            foreach (var fault in LevelRules.FindGridErrors(level.Level)) yield return $"level {index + 1}: {fault}";
            if (!level.Level.Words.Any(word => night.Contains(word.Word))) yield return $"level {index + 1} has no word of the night";
        }
        foreach (var (day, turn, careful, careless) in Nights.PlayAllTurns(root))
        {
            var fewest = FirstCareful - (FirstCareful - LastCareful) * (day - 1) / (Nights.Days - 1);
            if (careful < fewest) yield return $"night {day}, turn {turn} is too hard: {careful} of 1000 careful players finish it";
            if (day == 1 && careless is < FewestCareless or > MostCareless)
                yield return $"night {day}, turn {turn}: {careless} of 1000 careless players finish it";
        }
    }

    public override IEnumerable<string> GetSummary(string root) => Nights.Report(root);
}
