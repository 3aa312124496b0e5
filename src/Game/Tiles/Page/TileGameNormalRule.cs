namespace Quillet.Game.Tiles;

/// <summary>The tile game on its page. The rules themselves are in <see cref="NormalGame"/>.</summary>
public sealed partial class TileGameNormalRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float DelayAfterLevel = 1;

    /// <summary>Matches that are already cleared by the rules, but still visible until their last tile has landed in the tray.</summary>
    private readonly Queue<BaseBlock[]> needDestroyBlock = [];
    private NormalGame game = null!;
    private bool failed;

    public override TileBoard Board => game;
    public override bool HasTray => true;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        game = (isNewLevel ? null : Restore(layout)) ?? new(layout, layout.Asset.Faces);
        failed = false;
    }

    public override void Init(bool isNewLevel)
    {
        foreach (var (column, tiles) in game.RecallColumns.Index())
            foreach (var (row, tile) in tiles.Index()) Page.RecallArea.Add(Page.CreateBlock(tile)).GlideTo(GetRecallPosition(column, row), BaseBlock.recallScale, 0);
        foreach (var tile in game.Tray) Page.moveRoot.AddImmediately(Page.CreateBlock(tile));
        if (isNewLevel) TryShowGuide();
    }

    public override float GetShade(Tile tile) => game.IsCovered(tile) ? BaseBlock.MASK_A : 0;

    public override bool CanTap(Tile tile)
    {
        if (!Run.IsPlaying || isMagnetEliminating) return false;
        // The magnet can also be used on tiles in the tray, and while the tray is full.
        return isUsingMagnetProp ? game.IsFree(tile) || game.Tray.Contains(tile) : !game.IsTrayFull && game.IsFree(tile);
    }

    public override void BlockTap(BaseBlock block)
    {
        if (!CanTap(block.Tile)) return;
        if (isUsingMagnetProp) UseMagnet(block);
        else Take(block);
    }

    public override void Update()
    {
        if (needDestroyBlock.TryPeek(out var group) && Array.TrueForAll(group, static block => !block.IsFlying)) Clear(needDestroyBlock.Dequeue());
        if (game.IsTrayFull && !failed && Page.IsInForeground && Page.moveRoot.IsAtRest) Page.StartCoroutine(Fail());
    }

    public override void SaveArchive()
    {
        TileGameArchive.SetSelectBlockData(game.Tray.Select(static tile => tile.Face));
        TileGameArchive.SetWithdrawBlockData(
            game.RecallColumns.SelectMany(static (tiles, column) => tiles.Select(tile => new CacheWithdrawBlockData(column, 0, tile.Face))));
        base.SaveArchive();
    }

    private void Take(BaseBlock block)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        var match = game.MoveToTray(block.Tile);
        Page.moveRoot.AddWithFlight(block);
        if (match.Count > 0) needDestroyBlock.Enqueue([.. match.Select(tile => Page.Blocks[tile])]);
        FinishMove();
    }

    /// <summary>Updates and stores the board after a move. If the level is won, this is recorded at once, while animations are still running.</summary>
    private void FinishMove()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        if (game.IsWon) Run.Win(WaitForAnimations());
    }

    private IEnumerator<Wait> WaitForAnimations()
    {
        yield return Wait.Until(() => !Page.ActiveInHierarchy || (needDestroyBlock.Count == 0 && !isMagnetEliminating));
        yield return Wait.Seconds(DelayAfterLevel);
    }

    private void Clear(BaseBlock[] group)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in group)
        {
            Page.moveRoot.RemoveBlock(block);
            Page.RemoveBlock(block);
        }
        Page.moveRoot.ArrangeBlocks();
    }

    private IEnumerator<Wait> Fail()
    {
        failed = true;
        if (isUsingMagnetProp) SetProp3UseState(false);
        foreach (var tile in game.Tray) Page.Blocks[tile].ShadeTo(BaseBlock.MASK_A / 2);
        using (UITileGameMain2.LockPointer()) yield return Wait.Seconds(DelayAfterLevel);
        var question = Hub.UseProp ? SlotFullPageMode.NormalFailed : SlotFullPageMode.Failed;
        Run.Lose(question, game.RemainingCount, PlayOn, CreateLossSummary(Page.Blocks.Keys));
    }

    /// <summary>Continues a lost level: from its start, with an undo, or with an empty tray, depending on the week's settings.</summary>
    private void PlayOn()
    {
        failed = false;
        if (Hub.NeedRollBack) Page.Restart();
        else if (Hub.UseProp) Undo();
        else
        {
            game.PlayOn();
            foreach (var tile in game.Tiles) Page.ReturnToBoard(Page.Blocks[tile]);
            ShowRecalled();
            FinishMove();
        }
    }

    /// <summary>Restores the stored board, recall area and tray. Returns null if they are missing or don't make a valid game.</summary>
    private static NormalGame? Restore(BoardLayout layout)
    {
        if (ReadStoredFaces(layout) is not { } cards
            || TileGameArchive.GetSelectBlockData() is not { Count: <= NormalGame.SlotCount } tray
            || TileGameArchive.GetWithdrawBlockData() is not { } recalled
            || recalled.Exists(static tile => tile is null || tile.col is < 0 or >= NormalGame.ColumnCount)) return null;
        var allCards = cards.Where(static card => card >= 0).Concat(tray).Concat(recalled.Select(static tile => tile.card));
        if (allCards.CountBy(static card => card).Any(static face => face.Key < 0 || face.Value % NormalGame.MatchSize != 0)) return null;
        var game = new NormalGame(layout, cards);
        game.Restore(recalled.Select(static tile => (tile.col, tile.card)), tray);
        return game;
    }
}
