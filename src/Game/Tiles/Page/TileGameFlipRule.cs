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

    private const float DelayAfterLevel = 1;

    /// <summary>The tiles that lie face up or are turning face up.</summary>
    private readonly HashSet<Tile> faceUpTiles = [];

    /// <summary>The tiles that a hint has shown to the player.</summary>
    private readonly HashSet<Tile> hintedTiles = [];

    private readonly TimerComponent timerDisplay = new();
    private readonly IReadOnlyList<Prize> rewards = TileRewardItemData.ParsePrizes(page.LevelRun.LevelConfig!.LevelReward);
    private FlipGame game = null!;
    private FlipClock clock = null!;

    /// <summary>How many tiles the player has turned over in this level.</summary>
    private int turnCount;

    /// <summary>The time left in seconds, as it was last saved.</summary>
    private int lastStoredSecond;

    /// <summary>The speed of the clock. 1 is the normal speed.</summary>
    private float timeScale;

    private bool isLost;

    public override TileBoard Board => game;

    public override float TopBarHeight => 230;
    public override float MaxScale => 1.6f;
    public override bool HasQuilt => true;
    public override Node? TopBar => field ??= AddTestButton(timerDisplay);

    /// <summary>The time left to win the level, in seconds.</summary>
    public float TimeLeft => clock.TimeLeft;

    private static int Level => Hub.PlayingLevel;

    /// <summary>How many of the level's rewards the player already received in earlier attempts.</summary>
    private static int PaidRewardCount => Hub.RewardsAlreadyGet.GetValueOrDefault(Level);

    private bool IsClockRunning => LevelRun.IsPlaying && !isShowingStart && !IsUsingProp && Page.IsInForeground;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var row = LevelRun.LevelConfig!;
        var stored = isNewLevel ? null : SavedBoard.ReadPairs(layout);
        game = new(layout, stored ?? GetNewFaces(layout, row));
        // The level's time is divided into one part for each reward.
        int[] stageDurations = [row.Time1, row.Time2, row.Time3];
        clock = new(stageDurations[..Math.Clamp(rewards.Count, 1, stageDurations.Length)]);
        faceUpTiles.Clear();
        hintedTiles.Clear();
        isLost = false;
        turnCount = 0;
        lastStoredSecond = -1;
        if (stored is not null) RestoreProgress(layout);
    }

    private IReadOnlyList<int> GetNewFaces(BoardLayout layout, TileLevelConfig_Data row)
    {
        var hasRandomFaces = ((TileSideGame)LevelRun.Game!).HasRandomFaces(row);
        if (!hasRandomFaces) return layout.Asset.Faces;
        return FaceDealer.DealPairs(layout.Places.Count, row.IconNumber, GetRandomIndex);
    }

    /// <summary>Restores the clock, the hints and the face-up tile when the player returns to an unfinished level.</summary>
    private void RestoreProgress(BoardLayout layout)
    {
        clock.SetTimeLeft(TileGameArchive.GetRemainingTime());
        turnCount = TileGameArchive.GetClickNum();
        foreach (var tile in TileGameArchive.GetCreateBlockData()!.Where(static tile => tile.isPropShow))
            hintedTiles.Add(game.FindTile(layout.Places[tile.index])!);
        var turnedPlace = layout.Places.ElementAtOrDefault(TileGameArchive.GetSelectedBlock());
        if (turnedPlace is null || game.FindTile(turnedPlace) is not { } turnedTile) return;
        game.RestoreTurnedTile(turnedTile);
        faceUpTiles.Add(turnedTile);
    }

    public override void Init(bool isNewLevel)
    {
        if (isNewLevel) FlipClockSpeed.SetForNewAttempt(LevelRun);
        timeScale = TileGameArchive.GetTimeScale();
        timerDisplay.Init(clock, rewards, PaidRewardCount);
        timerDisplay.ShowTurnCount(turnCount);
        foreach (var (tile, block) in Page.Blocks) block.FaceVisibility = isNewLevel ? 0 : GetFaceVisibility(tile);
        if (isNewLevel) Page.StartCoroutine(ShowAndShuffle());
    }

    public override void Update()
    {
        if (IsClockRunning) clock.Advance(Stage.Clock.Delta * timeScale);
        timerDisplay.UpdateCurrentTime(clock);
        if (LevelRun.IsPlaying) SaveTimeOncePerSecond();
        if (clock.IsOver && LevelRun.IsPlaying && !isLost) Page.StartCoroutine(Lose());
    }

    /// <summary>Saves the time left, and reads the speed of the clock again, because a helper may have changed it.</summary>
    private void SaveTimeOncePerSecond()
    {
        var second = (int)MathF.Ceiling(clock.TimeLeft);
        if (second == lastStoredSecond) return;
        lastStoredSecond = second;
        timeScale = TileGameArchive.GetTimeScale();
        TileGameArchive.SetRemainingTime(clock.TimeLeft);
    }

    public override void SaveArchive()
    {
        TileGameArchive.SetCreateBlockData(game.Tiles.Select(tile => CacheBlockData.From(tile, hintedTiles.Contains(tile))));
        TileGameArchive.SetRemainingTime(clock.TimeLeft);
        TileGameArchive.SetSelectedBlock(game.TurnedTile?.Place!.Index ?? -1);
    }

    public override float GetShade(Tile tile) => 0;

    public override bool CanTap(Tile tile)
    {
        var canTurnTiles = LevelRun.IsPlaying && !isLost && !isShowingStart && !isShowingAll;
        return canTurnTiles && !faceUpTiles.Contains(tile);
    }

    public override void BlockTap(BaseBlock block)
    {
        var tile = block.Tile;
        if (!CanTap(tile)) return;
        faceUpTiles.Add(tile);
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        TileGameArchive.AddClickNum();
        hintedTiles.Remove(tile);
        block.FlipTo(1);
        turnCount++;
        timerDisplay.ShowTurnCount(turnCount);
        var first = game.TurnedTile;
        var result = game.Flip(tile);
        if (result == FlipResult.Pair) FinishPair(Page.Blocks[first!], block);
        else if (result == FlipResult.Different) Page.After(MismatchDuration, () => TurnBack(first!, tile));
        Page.SaveArchive();
    }

    private void FinishPair(BaseBlock first, BaseBlock second)
    {
        timerDisplay.HighlightTurnCount();
        BaseBlock[] pair = [first, second];
        foreach (var block in pair) block.IsHighlighted = true;
        if (game.IsWon) Win(pair);
        else Page.After(PairDuration, () => Clear(pair));
    }

    private void TurnBack(params Tile[] tiles)
    {
        foreach (var tile in tiles)
        {
            faceUpTiles.Remove(tile);
            if (Page.Blocks.TryGetValue(tile, out var block)) block.FlipTo(GetFaceVisibility(tile));
        }
    }

    private void Clear(BaseBlock[] pair)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in pair) Page.RemoveBlock(block);
    }

    /// <summary>Ends the level, and gives the player the rewards that they were fast enough for. Each reward is only given once.</summary>
    private void Win(BaseBlock[] lastPair)
    {
        var paidCount = PaidRewardCount;
        var reachedCount = clock.ReachedStage + 1;
        var paidRewards = Hub.RewardsAlreadyGet;
        paidRewards[Level] = Math.Max(paidCount, reachedCount);
        Hub.RewardsAlreadyGet = paidRewards;
        TileGameArchive.SetTimeScale(1);
        LevelRun.Win(ClearLastPair(lastPair), TileRewardItemData.AddUp(rewards.Take(reachedCount).Skip(paidCount)));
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
        LevelRun.Lose(SlotFullPageMode.RepeatPlay, game.Tiles.Count, Page.Restart, CreateLossSummary(game.Tiles));
    }
}
