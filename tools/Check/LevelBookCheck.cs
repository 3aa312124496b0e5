using System.Diagnostics;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>
/// Judges the levels of a puzzle game by how often careful players won them when they were made, and plays as many again as there is
/// time for: those that were won least first, since one that can't be won is the worst.
/// </summary>
internal sealed class LevelBookCheck(LevelBook book, int edition = 0) : ContentCheck
{
    /// <summary>The same tries may end a little differently on another computer.</summary>
    private const int Leeway = 4;

    public override string Name => edition == 0 ? book.Game : $"{book.Game}-{edition}";

    public override IEnumerable<string> FindErrors(string root)
    {
        if (edition == 0) return BreaksOf(root);
        var copy = Editions.Unpack(root, book, edition);
        try { return [.. BreaksOf(copy)]; }
        finally { Directory.Delete(copy, recursive: true); }
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        foreach (var (index, won) in edition > 0 ? [] : book.ReadWinCounts(root).Index())
        {
            var kind = LevelPlan.HasGift(index + 1) ? "gift" : LevelPlan.IsHard(index + 1) ? "hard" : "";
            yield return $"{index + 1,3}  {kind,-4}  {won,3}  {new string('#', won / 2),-50}  {book.Read(root, index + 1).Describe()}".TrimEnd();
        }
    }

    private IEnumerable<string> BreaksOf(string root)
    {
        var wins = book.ReadWinCounts(root);
        if (wins.Length != book.LevelCount)
        {
            yield return $"{Name}: {wins.Length} of {book.LevelCount} levels are made. Run tools/make {(edition == 0 ? book.Game : "fresh")}";
            yield break;
        }
        foreach (var fault in LevelPlan.FindErrors(wins)) yield return $"{Name}: {fault}";
        for (var level = 1; level <= wins.Length; level++)
            foreach (var fault in book.Read(root, level).FindErrors(level)) yield return $"{Name}: level {level}: {fault}";

        var clock = Stopwatch.StartNew();
        foreach (var (index, noted) in wins.Index().OrderBy(static level => level.Item))
        {
            if (clock.Elapsed.TotalSeconds > TimeLimit) yield break;
            var won = LevelBook.CountWins(book.Read(root, index + 1));
            if (Math.Abs(won - noted) > Leeway)
                yield return $"{Name}: level {index + 1} is won {won} times now, and not {noted}. Run tools/make {(edition == 0 ? book.Game : "fresh")}";
        }
    }
}
