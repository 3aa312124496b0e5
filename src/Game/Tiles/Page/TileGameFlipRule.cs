namespace Quillet.Game.Tiles;

/// <summary>
/// The memory game. The player first sees all tiles, and then has to find pairs among the face-down tiles. A faster player gets more rewards.
/// </summary>
public sealed partial class TileGameFlipRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    /// <summary>How long two tiles stay visible if they are different, in seconds.</summary>
    private const float MismatchDuration = 0.6333333f;

    /// <summary>How long two tiles stay visible if they are equal, in seconds.</summary>
    private const float PairDuration = 0.3333333f;

    /// <summary>How long the player sees all tiles at the start of the level, in seconds.</summary>
    private const float ShowAllDuration = 2;

    private const float DelayAfterShuffle = 0.3f, DelayAfterLevel = 1;

    private readonly VisibleFaces faces = new(page);
    private MemoryBoard board = null!;

    /// <summary>How many tiles the player has turned over in this level.</summary>
    private int turnCount;

    /// <summary>Whether the player sees all tiles at the start of the level, and can't turn any yet.</summary>
    private bool isShowingStart;

    private bool isLost;

    public override TileBoard Board => board;
    public override float MaxScale => 1.6f;
    public override bool HasQuilt => true;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var row = LevelRun.LevelConfig!;
        var stored = isNewLevel ? null : SavedBoard.ReadPairs(layout);
        board = new(layout, stored ?? GetNewFaces(layout, row));
        clock = CreateClock(row);
        faces.Clear();
        isLost = false;
        turnCount = 0;
        lastStoredSecond = -1;
        if (stored is not null) RestoreProgress(layout);
    }

    private IReadOnlyList<int> GetNewFaces(BoardLayout layout, TileLevelConfig_Data row)
    {
        if (!HasRandomFaces(row)) return layout.Asset.Faces;
        return FaceDealer.DealPairs(layout.Places.Count, row.IconNumber, GetRandomIndex);
    }

    /// <summary>Restores the clock, the hints and the face-up tile when the player returns to an unfinished level.</summary>
    private void RestoreProgress(BoardLayout layout)
    {
        clock.SetTimeLeft(TileGameArchive.GetRemainingTime());
        turnCount = TileGameArchive.GetClickNum();
        foreach (var tile in TileGameArchive.GetCreateBlockData()!.Where(static tile => tile.isPropShow))
            faces.RestoreHint(board.FindTile(layout.Places[tile.index])!);
        var turnedPlace = layout.Places.ElementAtOrDefault(TileGameArchive.GetSelectedBlock());
        if (turnedPlace is null || board.FindTile(turnedPlace) is not { } turnedTile) return;
        board.RestoreTurnedTile(turnedTile);
        faces.RestoreFaceUp(turnedTile);
    }

    public override void Init(bool isNewLevel)
    {
        if (isNewLevel) MemoryClockSpeed.SetForNewAttempt(LevelRun);
        timeScale = TileGameArchive.GetTimeScale();
        timerDisplay.Init(clock, rewards, PaidRewardCount);
        timerDisplay.ShowTurnCount(turnCount);
        foreach (var (tile, block) in Page.Blocks) block.FaceVisibility = isNewLevel ? 0 : faces.GetVisibility(tile);
        if (isNewLevel) Page.StartCoroutine(ShowAndShuffle());
    }

    /// <summary>Shows all tiles, turns them face down and shuffles them. Then the player can begin.</summary>
    private IEnumerator<Wait> ShowAndShuffle()
    {
        isShowingStart = true;
        using (LockPointer())
        {
            yield return Wait.For(faces.ShowAll(ShowAllDuration));
            board.ShuffleFaces(GetRandomIndex);
            Page.SaveArchive();
            Sound.Instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
            yield return Wait.For(Page.GatherAndReturn());
            yield return Wait.Seconds(DelayAfterShuffle);
        }
        isShowingStart = false;
        TryShowGuide();
    }

    public override void Update()
    {
        UpdateClock();
        if (clock.IsOver && LevelRun.IsPlaying && !isLost) Page.StartCoroutine(Lose());
    }

    public override void SaveArchive()
    {
        TileGameArchive.SetCreateBlockData(board.Tiles.Select(tile => CacheBlockData.From(tile, faces.IsHinted(tile))));
        TileGameArchive.SetRemainingTime(clock.TimeLeft);
        TileGameArchive.SetSelectedBlock(board.TurnedTile?.Place!.Index ?? -1);
    }

    public override float GetShade(Tile tile) => 0;

    public override bool CanTap(Tile tile)
    {
        var canTurnTiles = LevelRun.IsPlaying && !isLost && !isShowingStart && !isShowingAll;
        return canTurnTiles && !faces.IsFaceUp(tile);
    }

    public override void BlockTap(BaseBlock block)
    {
        var tile = block.Tile;
        if (!CanTap(tile)) return;
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        TileGameArchive.AddClickNum();
        faces.TurnUp(block);
        turnCount++;
        timerDisplay.ShowTurnCount(turnCount);
        var first = board.TurnedTile;
        var result = board.Flip(tile);
        if (result == FlipResult.Pair) FinishPair(Page.Blocks[first!], block);
        else if (result == FlipResult.Different) Page.After(MismatchDuration, () => TurnBack(first!, tile));
        Page.SaveArchive();
    }

    private void FinishPair(BaseBlock first, BaseBlock second)
    {
        timerDisplay.HighlightTurnCount();
        BaseBlock[] pair = [first, second];
        foreach (var block in pair) block.IsHighlighted = true;
        if (board.IsWon) LevelRun.Win(ClearLastPair(pair), ClaimRewards());
        else Page.After(PairDuration, () => Clear(pair));
    }

    private void TurnBack(Tile first, Tile second)
    {
        faces.TurnDown(first);
        faces.TurnDown(second);
    }

    private void Clear(BaseBlock[] pair)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in pair) Page.RemoveBlock(block);
    }

    private IEnumerator<Wait> ClearLastPair(BaseBlock[] lastPair)
    {
        yield return Wait.Seconds(PairDuration);
        Clear(lastPair);
        yield return Wait.Seconds(DelayAfterLevel);
    }

    private IEnumerator<Wait> Lose()
    {
        isLost = true;
        using (LockPointer()) yield return Wait.Seconds(DelayAfterLevel);
        LevelRun.Lose(SlotFullPageMode.RepeatPlay, board.Tiles.Count, Page.Restart, CreateLossSummary(board.Tiles));
    }

    /// <summary>Shows or hides the faces of all tiles. Only for testing.</summary>
    public void ToggleFaceVisibility() => faces.ToggleAll();
}
