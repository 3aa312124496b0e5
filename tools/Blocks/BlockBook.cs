using Quillet.Game.Blocks;
using Quillet.Game.SideGames;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Blocks;

/// <summary>The levels of the blocks. Scores, gems and fixed pieces take turns, most of them on a small picture.</summary>
internal sealed class BlockBook : LevelBook
{
    private const int Kinds = CellData.JOURNEY_ANNEXE_TYPE_COUNT, FirstBattens = 20, Lessons = 2;

    public override string Game => "blocks";
    public override int LevelCount => 60;

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance) => (level % 3) switch
    {
        1 => Score(level, hardness, chance),
        2 => Gems(level, hardness, chance),
        _ => FixedPieces.Draw(level, Picture(level), LevelPlan.GetTargetWins(level, LevelCount), chance),
    };

    public override PuzzleBoard Read(string root, int level) => new BlockFiles(root).Read(level);

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var made = (BlockBoard)board;
        new BlockFiles(root).Write(made.Row, made.Text, made.HardFromPercent);
    }

    private BlockBoard Score(int level, double hardness, Random chance)
    {
        var target = (int)((level == 1 ? 60 : 150 + level * 6) * (1 + hardness * 1.5)) / 10 * 10;
        return new(new("."), Row(level, GameModeType.Journey_AchieveScore, $"{target}"), Picture(level).Serialize(), Time(hardness));
    }

    private BlockBoard Gems(int level, double hardness, Random chance)
    {
        var board = Picture(level);
        var filled = board.CellsData.Where(static cell => cell.IsFilled).ToArray();
        // The lesson shows a line with one, always the same.
        if (level == Lessons) filled[2].SetAnnexe(CellAnnexe.Gem1, 1);
        chance.Shuffle(filled);
        var kinds = Enumerable.Range(1, Kinds).ToArray();
        chance.Shuffle(kinds);
        kinds = level == Lessons ? [(int)CellAnnexe.Gem1] : kinds[..(level < 10 ? 1 : level < 30 ? 2 : 3)];
        foreach (var cell in filled.Take(level < 5 ? 0 : 2 + level / 12)) cell.SetAnnexe((CellAnnexe)kinds[chance.Next(kinds.Length)], 1);
        if (level > FirstBattens)
            foreach (var cell in filled.TakeLast(1 + (int)(hardness * 5)))
                cell.SetCellData(cell.State | CellState.FilledOverlay, cell.AnnexeID, CellOverlay.Batten, cell.AnnexeCount, 1);
        var each = (int)((level == Lessons ? 3 : 4 + level / 12) * (1 + hardness));
        var target = $"{string.Join(',', kinds.Order().Select(kind => $"{kind}-{each}"))}_1,2";
        return new(new("."), Row(level, GameModeType.Journey_CollectProp, target), board.Serialize(), Time(hardness));
    }

    public static BlockJourneyLevel_Data Row(int level, GameModeType mode, string target) =>
        new() { ID = level, levelID = level, target = (int)mode, offHolder = true, targetParams = target };

    /// <summary>The first two levels have those of their lessons, in every edition.</summary>
    private ChessboardData Picture(int level)
    {
        var drawn = GetDrawingNumber(level);
        var rows = BlockPictures.GetPicture(level <= Lessons || drawn <= Lessons ? level : drawn);
        var board = new ChessboardData();
        for (var i = 0; i < ChessboardData.CELLS_TOTAL_COUNT; i++)
        {
            if (rows[i / rows.Length][i % rows.Length] is not (not '.' and var color)) continue;
            board.CellsData[i].OriginalColorID = color - '0';
            board.CellsData[i].SetState(CellState.Filled);
        }
        return board;
    }

    /// <summary>From which part of the way on the pieces turn hard, in percent.</summary>
    private static int Time(double hardness) => 100 - (int)(hardness * 80);
}

/// <summary>A level of the blocks, as it ships.</summary>
/// <param name="time">From which part of the way on the pieces turn hard, in percent.</param>
internal sealed class BlockBoard(BlockFiles files, BlockJourneyLevel_Data row, string text, int time) : PuzzleBoard
{
    private readonly BlockTables tables = files.CreateTables([row], _ => text);

    public BlockJourneyLevel_Data Row => row;
    public string Text => text;
    public int HardFromPercent => time;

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
        var game = new GameManager(tables, chance) { HardFromProgress = time / 100.0 };
        if (!game.StartNewGame(row, BlockLessons.FirstPieces(row.ID, tables.Puzzles)))
            throw new FormatException($"Level {row.ID} of the blocks can't be played");
        return game;
    }

    /// <summary>Where pieces are fixed, a way to win is found, and played by the rules.</summary>
    public override IEnumerable<string> FindErrors(int level)
    {
        if (row.target != (int)GameModeType.Journey_EraseCellsCount || FixedPieces.PlayBest(StartGame(new Random(1)))) yield break;
        yield return $"level {level} can't be won with its pieces";
    }

    public override string Describe() => (GameModeType)row.target switch
    {
        GameModeType.Journey_AchieveScore => $"score {row.targetParams}",
        GameModeType.Journey_CollectProp => $"gems {row.targetParams}",
        _ => $"squares {row.targetParams.Split('_')[0]} with {row.targetParams.Split(',').Length} pieces",
    };

    public override void Fill(TileLevelConfig_Data level) => (level.Time1, level.ReplayCoin) = (time, 0);
}
