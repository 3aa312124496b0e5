/*
 * Generates, stores and test-plays the levels of the blocks. CreateBoard passes a level to one of
 * three builders, and each returns a BlockBoard with the table row, the serialized cells and the
 * percentage for hard pieces. Write hands these three values to BlockFiles, and Read gets a board
 * back from them. A BlockBoard creates its tables once and starts a new game from them for each
 * attempt, played by the simple player in TryWin and by the solver in FindErrors.
 */
using Quillet.Game.Blocks;
using Quillet.Game.SideGames;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Blocks;

/// <summary>The levels of the blocks. Three kinds of goals take turns: scores, gems and fixed pieces. Most boards start with a small picture.</summary>
internal sealed class BlockBook : LevelBook
{
    private const int GemKinds = CellData.JOURNEY_ANNEXE_TYPE_COUNT, LastLevelWithoutBattens = 20;

    /// <summary>The number of levels that teach the game, at the start.</summary>
    private const int Tutorials = 2;

    public override string Game => "blocks";
    public override int LevelCount => 60;

    /// <summary>
    /// The tutorials depend on this order, which makes level 1 a score level and level 2 a gem
    /// level. Levels with fixed pieces ignore the hardness and aim at a number of wins instead.
    /// </summary>
    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance) => (level % 3) switch
    {
        1 => CreateScoreLevel(level, hardness),
        2 => CreateGemLevel(level, hardness, chance),
        _ => FixedPieces.CreateBoard(level, DrawPicture(level), LevelPlan.GetTargetWins(level, LevelCount), chance),
    };

    public override PuzzleBoard Read(string root, int level) => new BlockFiles(root).Read(level);

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var blockBoard = (BlockBoard)board;
        new BlockFiles(root).Write(blockBoard.Row, blockBoard.Text, blockBoard.HardFromPercent);
    }

    private BlockBoard CreateScoreLevel(int level, double hardness)
    {
        var easyScore = level == 1 ? 60 : 150 + level * 6;
        // The integer division rounds down to tens. Level 10 with hardness 0.5 has an easy score
        // of 210, which grows to 367.5 and ends as 360.
        var targetScore = (int)(easyScore * (1 + hardness * 1.5)) / 10 * 10;
        var row = CreateRow(level, GameModeType.Journey_AchieveScore, $"{targetScore}");
        return new(new("."), row, DrawPicture(level).Serialize(), GetHardFromPercent(hardness));
    }

    private BlockBoard CreateGemLevel(int level, double hardness, Random chance)
    {
        var isTutorial = level == Tutorials;
        var board = DrawPicture(level);
        var filledCells = board.CellsData.Where(static cell => cell.IsFilled).ToArray();
        // The tutorial needs a gem at a fixed place.
        if (isTutorial) filledCells[2].SetAnnexe(CellAnnexe.Gem1, 1);
        // Must come after the tutorial's gem, whose index counts the filled cells in board order.
        // From here on, gems take cells from the front of the array and battens from its end, so
        // both land at random.
        chance.Shuffle(filledCells);
        var kinds = Enumerable.Range(1, GemKinds).ToArray();
        chance.Shuffle(kinds);
        var kindCount = level switch { < 10 => 1, < 30 => 2, _ => 3 };
        kinds = isTutorial ? [(int)CellAnnexe.Gem1] : kinds[..kindCount];
        // Gem levels are 2, 5, 8 and so on, so only the tutorial goes without random gems. Level 5
        // starts with 2 and level 59 with 6.
        var gemsAtStart = level < 5 ? 0 : 2 + level / 12;
        foreach (var cell in filledCells.Take(gemsAtStart)) cell.SetAnnexe((CellAnnexe)kinds[chance.Next(kinds.Length)], 1);
        if (level > LastLevelWithoutBattens)
        {
            var battenCount = 1 + (int)(hardness * 5);
            // On a board with few filled cells, a batten can fall on a cell with a gem. Passing on
            // the annexe and its count keeps that gem.
            foreach (var cell in filledCells.TakeLast(battenCount))
                cell.SetCellData(cell.State | CellState.FilledOverlay, cell.AnnexeID, CellOverlay.Batten, cell.AnnexeCount, 1);
        }
        var easyGems = isTutorial ? 3 : 4 + level / 12;
        // Level 26 with hardness 0.5 asks for (4 + 2) * 1.5 = 9 gems of each kind. With the kinds
        // 1 and 3, the target starts with 1-9,3-9.
        var gemsPerKind = (int)(easyGems * (1 + hardness));
        var target = $"{string.Join(',', kinds.Order().Select(kind => $"{kind}-{gemsPerKind}"))}_1,2";
        var row = CreateRow(level, GameModeType.Journey_CollectProp, target);
        return new(new("."), row, board.Serialize(), GetHardFromPercent(hardness));
    }

    public static BlockJourneyLevel_Data CreateRow(int level, GameModeType mode, string target) =>
        new() { ID = level, levelID = level, target = (int)mode, offHolder = true, targetParams = target };

    /// <summary>Creates a board with the picture of the level. The first two levels keep theirs in all editions, since their tutorials need them.</summary>
    private ChessboardData DrawPicture(int level)
    {
        var drawing = GetDrawingNumber(level);
        // A later level whose drawing number is 1 or 2 uses its own number instead, so it doesn't
        // repeat a tutorial's picture.
        var belongsToTutorial = level <= Tutorials || drawing <= Tutorials;
        var rows = BlockPictures.GetPicture(belongsToTutorial ? level : drawing);
        var board = new ChessboardData();
        for (var i = 0; i < ChessboardData.CELLS_TOTAL_COUNT; i++)
        {
            var color = rows[i / rows.Length][i % rows.Length];
            if (color == '.') continue;
            board.CellsData[i].OriginalColorID = color - '0';
            board.CellsData[i].SetState(CellState.Filled);
        }
        return board;
    }

    /// <summary>See <see cref="BlockBoard.HardFromPercent"/>.</summary>
    private static int GetHardFromPercent(double hardness) => 100 - (int)(hardness * 80);
}

/// <summary>A level of the blocks.</summary>
/// <param name="text">The board in the format of <see cref="ChessboardData.Serialize"/>.</param>
internal sealed class BlockBoard(BlockFiles files, BlockJourneyLevel_Data row, string text, int hardFromPercent) : PuzzleBoard
{
    private readonly BlockTables tables = files.CreateTables([row], _ => text);

    public BlockJourneyLevel_Data Row => row;
    public string Text => text;

    /// <summary>The progress towards the goal, in per cent, from which the player gets hard pieces.</summary>
    public int HardFromPercent => hardFromPercent;

    public override bool TryWin(Random chance)
    {
        var game = StartGame(chance);
        var won = false;
        game.GameOver += success => won = success;
        BlockPlayer.Simple.Play(game, chance);
        return won;
    }

    public GameManager StartGame(Random chance)
    {
        var game = new GameManager(tables, chance) { HardPiecesFromProgress = hardFromPercent / 100.0 };
        if (!game.StartNewGame(row, TutorialPieces.Get(row.ID, tables.Puzzles)))
            throw new FormatException($"Level {row.ID} of the blocks can't be played");
        return game;
    }

    /// <summary>Checks that a level with fixed pieces can be won, by playing the solver's moves in the game.</summary>
    public override IEnumerable<string> FindErrors(int level)
    {
        // The goal has to be checked first, because PlayBest casts the game mode to the one with
        // fixed pieces. Levels with other goals yield no error and aren't played.
        if (row.target != (int)GameModeType.Journey_EraseCellsCount || FixedPieces.PlayBest(StartGame(new Random(1)))) yield break;
        yield return $"level {level} can't be won with its pieces";
    }

    /// <summary>
    /// The target 24_5-1,7-0,9-2 becomes 24 squares with 3 pieces. Counting commas works because
    /// the goal before the underscore has none.
    /// </summary>
    public override string Describe() => (GameModeType)row.target switch
    {
        GameModeType.Journey_AchieveScore => $"score {row.targetParams}",
        GameModeType.Journey_CollectProp => $"gems {row.targetParams}",
        _ => $"squares {row.targetParams.Split('_')[0]} with {row.targetParams.Split(',').Length} pieces",
    };

    public override void Fill(TileLevelConfig_Data level)
    {
        level.Time1 = hardFromPercent;
        level.ReplayCoin = 0;
    }
}
