using System.Diagnostics;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>
/// Checks the levels of a puzzle game. The recorded win counts must fit the <see cref="LevelPlan"/>. As many levels as time allows are
/// simulated again to confirm their counts, the hardest first, since a level that can't be won is the worst error.
/// </summary>
internal sealed class LevelBookCheck(LevelBook book, int edition = 0) : ContentCheck
{
    /// <summary>How far a win count may be from the recorded one. The same tries may end a little differently on another computer.</summary>
    private const int WinTolerance = 4;

    public override string Name => edition == 0 ? book.Game : $"{book.Game}-{edition}";

    public override IEnumerable<string> FindErrors(string root)
    {
        if (edition == 0) return FindErrorsIn(root);
        var copy = Editions.Unpack(root, book, edition);
        try { return [.. FindErrorsIn(copy)]; }
        finally { Directory.Delete(copy, recursive: true); }
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        if (edition > 0) yield break;
        foreach (var (index, won) in book.ReadWinCounts(root).Index())
        {
            var level = index + 1;
            yield return $"{level,3}  {GetKind(level),-4}  {won,3}  {new string('#', won / 2),-50}  {book.Read(root, level).Describe()}".TrimEnd();
        }
    }

    private static string GetKind(int level)
    {
        if (LevelPlan.HasGift(level)) return "gift";
        return LevelPlan.IsHard(level) ? "hard" : "";
    }

    private IEnumerable<string> FindErrorsIn(string root)
    {
        var wins = book.ReadWinCounts(root);
        if (wins.Length != book.LevelCount)
        {
            yield return $"{Name}: {wins.Length} of {book.LevelCount} levels exist. Run tools/make {(edition == 0 ? book.Game : "fresh")}";
            yield break;
        }
        foreach (var error in LevelPlan.FindErrors(wins)) yield return $"{Name}: {error}";
        for (var level = 1; level <= wins.Length; level++)
            foreach (var error in book.Read(root, level).FindErrors(level)) yield return $"{Name}: level {level}: {error}";

        var clock = Stopwatch.StartNew();
        foreach (var (index, recorded) in wins.Index().OrderBy(static level => level.Item))
        {
            if (clock.Elapsed.TotalSeconds > TimeLimit) yield break;
            var won = LevelBook.CountWins(book.Read(root, index + 1));
            if (Math.Abs(won - recorded) > WinTolerance)
                yield return $"{Name}: level {index + 1} is won {won} times now, and not {recorded}. Run tools/make {(edition == 0 ? book.Game : "fresh")}";
        }
    }
}
