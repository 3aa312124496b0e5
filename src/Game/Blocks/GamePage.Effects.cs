/*
 * Turns the result of a placed piece into sounds, flying gems, shakes and praise. ShowPlacement is
 * the entry point: it reads what the move erased and its scores from the game, sends off the gems,
 * refreshes the top, and then picks the effects by the number of lines. Levels stop after the line
 * effects, while the endless game goes on to streaks, praise and the best score. Praise and gems
 * are added to the shared effects node, sweeps to the chessboard.
 */
namespace Quillet.Game.Blocks;

// What is seen and heard of a move, besides the board itself.
public sealed partial class GamePage
{
    private const int StrongLines = 3, FirstStreak = 2, ShakingStreak = 3;

    /// <summary>What flies and praises lies over everything, and takes no touch.</summary>
    private readonly Node effects = new("Effects") { Size = (1080, 1920), TouchThrough = true };
    private bool hasBeatenBest;

    /// <summary>
    /// Gems and the top are handled before the early return, so they are also updated by a move
    /// that erases no line.
    /// </summary>
    private void ShowPlacement()
    {
        var (erased, score) = (game.ChessboardData.Erased, game.BaseData);
        CollectGems();
        topRoot.Refresh();
        if (erased.eraseLinesCount == 0) return;
        Sound.instance?.Play(erased.eraseLinesCount >= StrongLines ? Sound.Block.BlockCombo : Sound.Block.BlockErase, 1);
        if (erased.eraseLinesCount < StrongLines) Sweep(erased);
        else effects.PunchPosition((16, -16), 0.4f, 6);
        if (!IsEndless) return;

        var streak = score.StreakTimes;
        // The streak sounds are consecutive ids, capped at the fifth: a streak of 2 adds 0, and 6
        // or more adds 4.
        if (streak >= FirstStreak) Sound.instance?.Play(Sound.Block.BlockStreak2 + Math.Min(streak - FirstStreak, 4), 1);
        if (streak >= ShakingStreak) middle.PunchPosition((12, -12), 0.4f, 6);
        var place = PraisePlace(erased);
        var isCleared = score.AddScoreWhenEraseAll > 0;
        if (isCleared)
        {
            effects.Add(new UIEmptyAll { Y = 440 }).Play();
            Praise(score.AddScoreWhenEraseAll, 7, streak, (0, 200));
        }
        else Praise(score.AddScoreWhenErase, score.ComboTimes, streak, place);
        // The score must exceed the best one from the start of the game, so equalling it isn't
        // enough. The flag keeps later moves from announcing it again.
        if (hasBeatenBest || game.CurrentScore <= score.BestScoreWhenStart) return;
        hasBeatenBest = true;
        Sound.instance?.Play(Sound.Block.BlockBreak, 1);
        effects.Add(new UIEncourageEffect("New best score!", game.CurrentScore, 0, 2) { Y = 420 }).Play(isCleared ? UIEmptyAll.Duration : 0.6f);
    }

    private void Sweep(EraseInfo erased)
    {
        // A row's number times 8 is the index of its first cell. A column's number is already the
        // index of its cell in the first row.
        foreach (var y in erased.eraseLinesHorizontal)
            chessboard.Add(new UIEraseEffect(game.ChessboardData.ColorsId) { Y = Chessboard.GetCellPosition(y * 8).Y }).Play();
        foreach (var x in erased.eraseLinesVertical)
            chessboard.Add(new UIEraseEffect(game.ChessboardData.ColorsId) { X = Chessboard.GetCellPosition(x).X, Rotation = -90 }).Play();
    }

    private void Praise(int points, int combo, int streak, Vec2 place)
    {
        // A combo of 0 or 1 gets no word or sound, but its points are still shown. Above 7 the
        // word falls back to "Good!".
        var (word, sound) = combo switch
        {
            2 => ("Good!", Sound.Block.BlockEncourage_Good),
            3 => ("Great!", Sound.Block.BlockEncourage_Great),
            4 => ("Excellent!", Sound.Block.BlockEncourage_Excellent),
            5 => ("Outstanding!", Sound.Block.BlockEncourage_Outstanding),
            6 => ("Amazing!", Sound.Block.BlockEncourage_Amazing),
            7 => ("Unbelievable!", Sound.Block.BlockEncourage_Unbelievable),
            > 7 => ("Good!", Sound.Block.BlockEncourage_Good),
            _ => ("", default),
        };
        if (word != "") Sound.instance?.Play(sound, 1);
        effects.Add(new UIEncourageEffect(word, points, streak, game.ChessboardData.ColorsId, combo) { Position = place }).Play(0.1f);
    }

    /// <summary>In the middle of what was erased, and not over the edge of the page.</summary>
    private Vec2 PraisePlace(EraseInfo erased)
    {
        var placed = game.ChessboardData.FinallyPlaceCellData;
        // Without an erased row, the average row of the placed cells is used, rounded down. The
        // same goes for columns.
        var row = Middle(erased.eraseLinesHorizontal) ?? (int)placed.Average(static cell => cell.PositionY);
        var column = Middle(erased.eraseLinesVertical) ?? (int)placed.Average(static cell => cell.PositionX);
        // Columns are limited to 2 to 5, so column 0 becomes 2 and the praise stays away from the
        // sides.
        return chessboard.Position + Chessboard.GetCellPosition(Math.Clamp(column, 2, 5) + row * ChessboardData.CHESSBOARD_SIZE);
    }

    /// <summary>
    /// Uses only the first and last entry: rows 2 and 5 give 3, by integer division.
    /// </summary>
    private static int? Middle(List<int> lines) => lines.Count == 0 ? null : (lines[0] + lines[^1]) / 2;

    /// <summary>Gems fly to their counters, which fall when they land. Those of a kind go one after the other, and all kinds at once.</summary>
    private void CollectGems()
    {
        if (!game.ChessboardData.Erased.HasGems) return;
        // Chosen once per move, so that all its gems get the same path number.
        var way = Stage.Random.Between(0, GemFlight.PathCount);
        foreach (var hit in game.ChessboardData.Erased.Hits)
        {
            if (hit.Gem == CellAnnexe.Empty || topRoot.ExpectGem(hit.Gem) is not { } target) continue;
            var gem = effects.Add(new Panel("Gem")
            {
                Picture = Cell.GetGemSprite(hit.Gem), Size = (119, 119), Position = chessboard.Position + Chessboard.GetCellPosition(hit.CellIndex),
            });
            // A FlyingCount of 1 starts at once, and 3 starts after 0.2 seconds.
            var start = (target.FlyingCount - 1) * 0.1f;
            new Sequence(gem)
                .Insert(start, gem.ScaleTo(1.5f, 0.2f).Ease(Ease.SineOut))
                .Insert(start + 0.5f, gem.FlyTo(target.WorldPosition, way, 0.6f))
                .Insert(start + 0.7f, gem.ScaleTo(0.6f, 0.4f))
                .Then(() =>
                {
                    gem.Destroy();
                    target.OnGemLanded();
                });
        }
    }
}
