using Quillet.Tools.Halloween;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Check;

/// <summary>Checks the levels of the Halloween nights, and simulates a thousand games of each turn to find those that are too hard.</summary>
internal sealed class HalloweenCheck : ContentCheck
{
    // How many of a thousand players finish a turn: careful ones at least, on the first and the last night, and careless ones on the first.
    private const int MinCarefulFirstNight = 950, MinCarefulLastNight = 850, MinCareless = 250, MaxCareless = 600;

    public override string Name => "halloween";

    public override IEnumerable<string> FindErrors(string root)
    {
        var levels = Nights.Read(root);
        if (levels.Length != Nights.LevelCount) yield return $"there are {levels.Length} levels instead of {Nights.LevelCount}";
        var rules = CreateRules(root);
        var themeWords = HalloweenTool.ReadWords(root);
        var boards = levels.CountBy(static level => string.Join(' ', level.Level.Words.Select(static word => word.Word).Order()));
        foreach (var repeated in boards.Where(static board => board.Value > 1)) yield return $"{repeated.Key} comes twice";
        foreach (var (index, level) in levels.Index())
            foreach (var error in FindBoardErrors(level.Level, rules, themeWords)) yield return $"level {index + 1}: {error}";
        foreach (var (day, turn, careful, careless) in Nights.PlayAllTurns(root))
        {
            var minCareful = MinCarefulFirstNight - (MinCarefulFirstNight - MinCarefulLastNight) * (day - 1) / (Nights.NightCount - 1);
            if (careful < minCareful) yield return $"night {day}, turn {turn} is too hard: {careful} of 1000 careful players finish it";
            if (day == 1 && careless is < MinCareless or > MaxCareless)
                yield return $"night {day}, turn {turn}: {careless} of 1000 careless players finish it";
        }
    }

    /// <summary>Checks a board without regard to moves, butterflies and other levels.</summary>
    public static IEnumerable<string> FindBoardErrors(Level board, LevelRules rules, string[] themeWords)
    {
        foreach (var error in rules.FindCrosswordErrors(board)) yield return error;
        if (!board.Words.Any(word => themeWords.Contains(word.Word.ToLowerInvariant()))) yield return "there is no Halloween word";
    }

    public override IEnumerable<string> GetSummary(string root) => Nights.Report(root);
}
