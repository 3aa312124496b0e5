namespace Quillet.Game.Tiles;

/// <summary>
/// The memory game: all faces are shown and mixed, then turned two at a time while the clock runs. The sooner the board is empty,
/// the more of the level's rewards are won.
/// </summary>
public sealed partial class TileGameFlipRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float LookTime = 0.6333333f, PairTime = 0.3333333f, ShowTime = 2, SettleTime = 0.3f, Pause = 1;
    private static readonly float[] slower = [0.97f, 0.93f, 0.9f];

    /// <summary>Those whose face is up, or on its way.</summary>
    private readonly HashSet<Tile> shown = [];
    /// <summary>Those whose face shines through the back until they are gone.</summary>
    private readonly HashSet<Tile> hinted = [];
    private readonly TimerComponent timerComponent = new();
    private readonly IReadOnlyList<Prize> rewards = TileRewardItemData.ParsePrizes(page.LevelRun.LevelConfig!.LevelReward);
    private FlipGame game = null!;
    private FlipClock clock = null!;
    private int turns, storedSecond;
    private float timeScale;
    private bool inStartAnim, failed;
    /// <summary>Whether all faces shine through their backs, for whoever works on the game.</summary>
    private bool isShow;

    public override TileBoard Board => game;
    /// <summary>What the clock shows, in seconds.</summary>
    public float TimeLeft => clock.TimeLeft;
    public override float TopBarHeight => 230;
    public override float MaxScale => 1.6f;
    public override bool HasQuilt => true;
    public override Node? TopBar => field ??= WithTest(timerComponent);

    private static int Level => Hub.PlayingLevel;
    private static int Paid => Hub.RewardsAlreadyGet.GetValueOrDefault(Level);
    /// <summary>Nobody plays while the board shows itself, a prop holds the clock, or something lies over the page.</summary>
    private bool IsRunning => Run.IsPlaying && !inStartAnim && !IsUsingProp && Page.IsInForeground;

    public override void CreateBoard(BoardLayout heap, bool isNewLevel)
    {
        var row = Run.LevelConfig!;
        var stored = isNewLevel ? null : ReadStoredPairs(heap);
        var cards = stored ?? (((TileSideGame)Run.Game!).HasRandomFaces(row)
            ? CardDeal.DealPairs(heap.Places.Count, row.IconNumber, UITileGameMain2.GetRandomIndex)
            : heap.Asset.Faces);
        game = new(heap, cards);
        clock = new(new[] { row.Time1, row.Time2, row.Time3 }[..Math.Clamp(rewards.Count, 1, 3)]);
        shown.Clear();
        hinted.Clear();
        (failed, turns, storedSecond) = (false, 0, -1);
        if (stored is null) return;
        clock.SetTimeLeft(TileGameArchive.GetRemainingTime());
        turns = TileGameArchive.GetClickNum();
        foreach (var tile in TileGameArchive.GetCreateBlockData()!.Where(static tile => tile.isPropShow)) hinted.Add(game.FindTile(heap.Places[tile.index])!);
        var selected = heap.Places.ElementAtOrDefault(TileGameArchive.GetSelectedBlock());
        if (selected is not null && game.FindTile(selected) is { } first)
        {
            game.Select(first);
            shown.Add(first);
        }
    }

    public override void Init(bool isNewLevel)
    {
        if (isNewLevel) SetTimeScale();
        timeScale = TileGameArchive.GetTimeScale();
        timerComponent.Init(clock, rewards, Paid);
        timerComponent.ShowTurns(turns);
        foreach (var (tile, block) in Page.Blocks) block.FaceVisibility = isNewLevel ? 0 : FaceOf(tile);
        if (isNewLevel) Page.StartCoroutine(StartShuffle());
    }

    public override float GetShade(Tile tile) => 0;

    public override bool CanTap(Tile tile) => Run.IsPlaying && !failed && !inStartAnim && !showing && !shown.Contains(tile);

    public override void BlockTap(BaseBlock block)
    {
        var tile = block.Tile;
        if (!CanTap(tile)) return;
        shown.Add(tile);
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        TileGameArchive.AddClickNum();
        hinted.Remove(tile);
        block.FlipTo(1);
        timerComponent.ShowTurns(++turns);
        var first = game.Selected;
        switch (game.Flip(tile))
        {
            case FlipResult.Pair:
                timerComponent.ShowPair();
                var pair = new[] { Page.Blocks[first!], block };
                foreach (var one in pair) one.Highlighted = true;
                if (game.IsWon) Win(pair);
                else Page.After(PairTime, () => Clear(pair));
                break;
            case FlipResult.Different:
                Page.After(LookTime, () => TurnBack(first!, tile));
                break;
        }
        Page.SaveArchive();
    }

    public override void Update()
    {
        if (IsRunning) clock.Advance(Stage.Clock.Delta * timeScale);
        timerComponent.UpdateCurrentTime(clock);
        if ((int)MathF.Ceiling(clock.TimeLeft) is var second && second != storedSecond && Run.IsPlaying)
        {
            storedSecond = second;
            timeScale = TileGameArchive.GetTimeScale();
            TileGameArchive.SetRemainingTime(clock.TimeLeft);
        }
        if (clock.IsOver && Run.IsPlaying && !failed) Page.StartCoroutine(Fail());
    }

    public override void SaveArchive()
    {
        TileGameArchive.SetCreateBlockData(game.Tiles.Select(tile => CacheBlockData.From(tile, hinted.Contains(tile))));
        TileGameArchive.SetRemainingTime(clock.TimeLeft);
        TileGameArchive.SetSelectedBlock(game.Selected?.Place!.Index ?? -1);
    }

    private float FaceOf(Tile tile) => shown.Contains(tile) ? 1 : isShow || hinted.Contains(tile) ? Faint : 0;

    public void LevelTest()
    {
        isShow = !isShow;
        foreach (var (tile, block) in Page.Blocks) block.FaceVisibility = FaceOf(tile);
    }

    /// <summary>Players have no such button.</summary>
    private TimerComponent WithTest(TimerComponent bar)
    {
        if (!PlatformUtil.GetAppIsRelease(true))
            bar.Add(new ScaledWidgets(new Button
            {
                Name = "GMShowCardBtn", Picture = Theme.Blue.Round, Icon = "ui/eye", IconSize = 30, Size = (60, 60), Position = (264, -66),
                Click = LevelTest,
            }));
        return bar;
    }

    /// <summary>All faces are shown, turned down and mixed; then play begins.</summary>
    private IEnumerator<Wait> StartShuffle()
    {
        inStartAnim = true;
        using (UITileGameMain2.LockPointer())
        {
            yield return Wait.For(ShowAll());
            game.ShuffleFaces(UITileGameMain2.GetRandomIndex);
            Page.SaveArchive();
            Sound.instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
            yield return Wait.For(Page.Gather());
            yield return Wait.Seconds(SettleTime);
        }
        inStartAnim = false;
        TryShowGuide();
    }

    private IEnumerator<Wait> ShowAll()
    {
        foreach (var (tile, block) in Page.Blocks)
            if (!shown.Contains(tile)) block.FlipTo(1);
        yield return Wait.Seconds(BaseBlock.FlipDuration);
        // Who is at another window sees nothing.
        for (var left = ShowTime; left > 0; left -= Stage.IsInForeground ? Stage.Clock.Delta : 0) yield return Wait.Frame;
        foreach (var (tile, block) in Page.Blocks)
            if (!shown.Contains(tile)) block.FlipTo(FaceOf(tile));
        yield return Wait.Seconds(BaseBlock.FlipDuration);
    }

    private void TurnBack(params Tile[] tiles)
    {
        foreach (var tile in tiles)
        {
            shown.Remove(tile);
            if (Page.Blocks.TryGetValue(tile, out var block)) block.FlipTo(FaceOf(tile));
        }
    }

    private void Clear(BaseBlock[] pair)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in pair) Page.Clear(block);
    }

    /// <summary>Pays the stages that are held now and weren't paid before.</summary>
    private void Win(BaseBlock[] last)
    {
        var (paid, table) = (Paid, Hub.RewardsAlreadyGet);
        table[Level] = Math.Max(paid, clock.Stage + 1);
        Hub.RewardsAlreadyGet = table;
        TileGameArchive.SetTimeScale(1);
        var won = rewards.Take(clock.Stage + 1).Skip(paid).GroupBy(static prize => prize.Kind);
        Run.Win(Celebrate(last), [.. won.Select(static kind => new Prize(kind.Key, kind.Sum(static prize => prize.Count)))]);
    }

    private IEnumerator<Wait> Celebrate(BaseBlock[] last)
    {
        yield return Wait.Seconds(PairTime);
        Clear(last);
        yield return Wait.Seconds(Pause);
    }

    private IEnumerator<Wait> Fail()
    {
        failed = true;
        using (UITileGameMain2.LockPointer()) yield return Wait.Seconds(Pause);
        Run.Lose(SlotFullPageMode.RepeatPlay, game.Tiles.Count, Page.Restart, CreateLossSummary(game.Tiles));
    }

    /// <summary>Who has lost the level before has more time for it, and so has who bought some levels with a slower clock.</summary>
    private void SetTimeScale()
    {
        var lost = Run.IsReplay ? 0 : TileGameArchive.GetPlayonTimes();
        var bought = UPlayerPrefs.GetInt(PrefKeys.TileGameTimeScaleRemaining);
        if (bought > 0) UPlayerPrefs.SetInt(PrefKeys.TileGameTimeScaleRemaining, bought - 1);
        TileGameArchive.SetTimeScale(bought > 0 ? usePropTimeScale : lost > 0 ? slower[Math.Min(lost, slower.Length) - 1] : 1);
    }
}
