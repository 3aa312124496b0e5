namespace Quillet.Game.Blocks;

/// <summary>
/// Shows the effects after the player has placed a piece, and plays their sounds. They are drawn in front of everything else and don't block clicks. The
/// cells of the board have their own effects.
/// </summary>
public sealed class GameEffects : Node
{
    /// <summary>A sound is played when the player's streak has reached this length.</summary>
    private const int SoundStreak = 2;

    /// <summary>The board shakes when the player's streak has reached this length.</summary>
    private const int ShakeStreak = 3;

    /// <summary>The number of sounds for streaks. Each length of a streak has its own sound; very long streaks use the last one.</summary>
    private const int StreakSoundCount = 5;

    /// <summary>The highest praise is for clearing this number of lines at once. The player also gets it for clearing the whole board.</summary>
    private const int HighestPraise = 7;

    private readonly Chessboard chessboard;
    private GameManager game = null!;

    /// <summary>Whether the player has beaten their best score in the current game.</summary>
    private bool hasBeatenBest;

    public GameEffects(Chessboard chessboard) : base("Effects")
    {
        this.chessboard = chessboard;
        Size = (1080, 1920);
        IgnoresPointer = true;
    }

    /// <summary>Called when a game has been started or loaded.</summary>
    public void OnGameStarted(GameManager newGame)
    {
        game = newGame;
        hasBeatenBest = game.CurrentScore >= game.BaseData.BestScoreWhenStart;
    }

    /// <summary>Shows the effects for the lines that the last piece has cleared.</summary>
    public void ShowClearedLines()
    {
        var erased = game.ChessboardData.Erased;
        if (erased.eraseLinesCount == 0) return;
        Sound.Instance?.Play(erased.HasStrongEffects ? Sound.Block.BlockCombo : Sound.Block.BlockErase, 1);
        if (erased.HasStrongEffects) this.PunchPosition((16, -16), 0.4f, 6);
        else ShowLineEffects(erased);
        // The target of a level has a display of its own.
        var isEndless = game.CurrentGameMode is GameMode_Normal;
        if (isEndless) ShowPoints(erased);
    }

    /// <summary>
    /// Animates the collected gems, which fly to their counters. Gems of the same kind start one after the other, different kinds at the same time.
    /// </summary>
    /// <param name="findCounter">Returns the counter for a kind of gem, or null if the player doesn't have to collect it.</param>
    public void CollectGems(Func<CellAnnexe, UICollectItem?> findCounter)
    {
        if (!game.ChessboardData.Erased.HasGems) return;
        var path = Stage.Random.Between(0, GemFlight.PathCount);
        foreach (var hit in game.ChessboardData.Erased.Hits)
        {
            if (hit.Gem == CellAnnexe.Empty) continue;
            var counter = findCounter(hit.Gem);
            if (counter is null) continue;
            var gem = Add(new Panel("Gem")
            {
                Picture = Cell.GetGemSprite(hit.Gem), Size = (119, 119), Position = chessboard.Position + Chessboard.GetCellPosition(hit.CellIndex),
            });
            gem.FlyToCounter(counter, path);
        }
    }

    /// <summary>Shows the points for cleared lines, and whether the player has beaten their best score.</summary>
    private void ShowPoints(EraseInfo erased)
    {
        var score = game.BaseData;
        var streak = score.StreakTimes;
        PlayStreakEffects(streak);
        var isBoardCleared = score.AddScoreWhenEraseAll > 0;
        if (isBoardCleared)
        {
            Add(new BoardClearedBanner { Y = 440 }).Play();
            ShowPraise(score.AddScoreWhenEraseAll, HighestPraise, streak, (0, 200));
        }
        else ShowPraise(score.AddScoreWhenErase, score.ComboTimes, streak, GetPraisePosition(erased));
        var isNewBest = !hasBeatenBest && game.CurrentScore > score.BestScoreWhenStart;
        if (isNewBest) ShowNewBest(delay: isBoardCleared ? BoardClearedBanner.Duration : 0.6f);
    }

    private void PlayStreakEffects(int streak)
    {
        if (streak >= SoundStreak)
        {
            var soundIndex = Math.Min(streak - SoundStreak, StreakSoundCount - 1);
            Sound.Instance?.Play(Sound.Block.BlockStreak2 + soundIndex, 1);
        }
        if (streak >= ShakeStreak) Parent!.PunchPosition((12, -12), 0.4f, 6);
    }

    private void ShowNewBest(float delay)
    {
        hasBeatenBest = true;
        Sound.Instance?.Play(Sound.Block.BlockBreak, 1);
        Add(new UIEncourageEffect("New best score!", game.CurrentScore, streak: 0, colorId: 2) { Y = 420 }).Play(delay);
    }

    private void ShowLineEffects(EraseInfo erased)
    {
        var color = game.ChessboardData.ColorsId;
        foreach (var row in erased.eraseLinesHorizontal)
        {
            var firstCell = Chessboard.GetCellPosition(row * ChessboardData.CHESSBOARD_SIZE);
            chessboard.Add(new UIEraseEffect(color) { Y = firstCell.Y }).Play();
        }
        foreach (var column in erased.eraseLinesVertical)
        {
            var firstCell = Chessboard.GetCellPosition(column);
            chessboard.Add(new UIEraseEffect(color) { X = firstCell.X, Rotation = -90 }).Play();
        }
    }

    /// <param name="combo">The number of lines that were cleared at once. It decides which word praises the player.</param>
    private void ShowPraise(int points, int combo, int streak, Vec2 position)
    {
        // No shape is large enough to clear more lines than the highest praise requires.
        var (word, sound) = combo switch
        {
            2 or > HighestPraise => ("Good!", Sound.Block.BlockEncourage_Good),
            3 => ("Great!", Sound.Block.BlockEncourage_Great),
            4 => ("Excellent!", Sound.Block.BlockEncourage_Excellent),
            5 => ("Outstanding!", Sound.Block.BlockEncourage_Outstanding),
            6 => ("Amazing!", Sound.Block.BlockEncourage_Amazing),
            HighestPraise => ("Unbelievable!", Sound.Block.BlockEncourage_Unbelievable),
            _ => ("", default),
        };
        if (word != "") Sound.Instance?.Play(sound, 1);
        Add(new UIEncourageEffect(word, points, streak, game.ChessboardData.ColorsId, combo) { Position = position }).Play(0.1f);
    }

    /// <summary>Returns where to show the praise: in the middle of the cleared lines, but always completely inside the page.</summary>
    private Vec2 GetPraisePosition(EraseInfo erased)
    {
        var placedCells = game.ChessboardData.FinallyPlaceCellData;
        var row = GetMiddle(erased.eraseLinesHorizontal) ?? (int)placedCells.Average(static cell => cell.PositionY);
        var column = GetMiddle(erased.eraseLinesVertical) ?? (int)placedCells.Average(static cell => cell.PositionX);
        return chessboard.Position + Chessboard.GetCellPosition(Math.Clamp(column, 2, 5) + row * ChessboardData.CHESSBOARD_SIZE);
    }

    private static int? GetMiddle(List<int> lines) => lines.Count == 0 ? null : (lines[0] + lines[^1]) / 2;
}
