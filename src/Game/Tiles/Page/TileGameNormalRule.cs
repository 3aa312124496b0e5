namespace Quillet.Game.Tiles;

/// <summary>Three equal tiles in the tray are gone; a full tray is lost.</summary>
public sealed partial class TileGameNormalRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float Pause = 1;

    /// <summary>Threes that are gone by the rules, and still have to land and shrink.</summary>
    private readonly Queue<BaseBlock[]> needDestroyBlock = [];
    private NormalGame game = null!;
    private bool failed;

    public override TileBoard Board => game;
    public override bool HasTray => true;

    public override void CreateBoard(BoardLayout heap, bool isNewLevel)
    {
        game = (isNewLevel ? null : Restore(heap)) ?? new(heap, heap.Asset.Faces);
        failed = false;
    }

    public override void Init(bool isNewLevel)
    {
        foreach (var (column, tiles) in game.Recall.Index())
            foreach (var (row, tile) in tiles.Index()) Page.RecallArea.Add(Page.AddBlock(tile)).Glide(RecallPlace(column, row), BaseBlock.recallScale, 0);
        foreach (var tile in game.Tray) Page.moveRoot.AddImmediately(Page.AddBlock(tile));
        if (isNewLevel) TryShowGuide();
    }

    public override float GetShade(Tile tile) => game.IsCovered(tile) ? BaseBlock.MASK_A : 0;

    public override bool CanTap(Tile tile) =>
        Run.IsPlaying && !isMagnetEliminating && (isUsingMagnetProp ? game.IsFree(tile) || game.Tray.Contains(tile) : !game.IsFull && game.IsFree(tile));

    public override void BlockTap(BaseBlock block)
    {
        if (!CanTap(block.Tile)) return;
        if (isUsingMagnetProp) UseMagnet(block);
        else Take(block);
    }

    public override void Update()
    {
        if (needDestroyBlock.TryPeek(out var group) && Array.TrueForAll(group, static block => !block.IsFlying)) Clear(needDestroyBlock.Dequeue());
        if (game.IsFull && !failed && Page.IsInForeground && Page.moveRoot.IsAtRest) Page.StartCoroutine(Fail());
    }

    public override void SaveArchive()
    {
        TileGameArchive.SetSelectBlockData(game.Tray.Select(static tile => tile.Card));
        TileGameArchive.SetWithdrawBlockData(
            game.Recall.SelectMany(static (tiles, column) => tiles.Select(tile => new CacheWithdrawBlockData(column, 0, tile.Card))));
        base.SaveArchive();
    }

    private void Take(BaseBlock block)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        var gone = game.MoveToTray(block.Tile);
        Page.moveRoot.AddWithFlight(block);
        if (gone.Count > 0) needDestroyBlock.Enqueue([.. gone.Select(tile => Page.Blocks[tile])]);
        Finish();
    }

    /// <summary>A step is done: the win is one from here on, whatever is still to be seen.</summary>
    private void Finish()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        if (game.IsWon) Run.Win(Celebrate());
    }

    private IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Until(() => !Page.ActiveInHierarchy || (needDestroyBlock.Count == 0 && !isMagnetEliminating));
        yield return Wait.Seconds(Pause);
    }

    private void Clear(BaseBlock[] group)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in group)
        {
            Page.moveRoot.RemoveBlock(block);
            Page.Clear(block);
        }
        Page.moveRoot.Refresh();
    }

    private IEnumerator<Wait> Fail()
    {
        failed = true;
        if (isUsingMagnetProp) SetProp3UseState(false);
        foreach (var tile in game.Tray) Page.Blocks[tile].ShadeTo(BaseBlock.MASK_A / 2);
        using (UITileGameMain2.LockPointer()) yield return Wait.Seconds(Pause);
        Run.Lose(Hub.UseProp ? SlotFullPageMode.NormalFailed : SlotFullPageMode.Failed, game.RemainingCount, GoOn, CreateLossSummary(Page.Blocks.Keys));
    }

    private void GoOn()
    {
        failed = false;
        if (Hub.NeedRollBack) Page.Restart();
        else if (Hub.UseProp) Undo();
        else
        {
            game.PlayOn();
            foreach (var tile in game.Tiles) Page.ReturnToBoard(Page.Blocks[tile]);
            ShowRecalled();
            Finish();
        }
    }

    private static NormalGame? Restore(BoardLayout heap)
    {
        if (ReadStoredCards(heap) is not { } cards
            || TileGameArchive.GetSelectBlockData() is not { Count: <= NormalGame.SlotCount } tray
            || TileGameArchive.GetWithdrawBlockData() is not { } recalled
            || recalled.Exists(static tile => tile is null || tile.col is < 0 or >= NormalGame.ColumnCount)) return null;
        var all = cards.Where(static card => card >= 0).Concat(tray).Concat(recalled.Select(static tile => tile.card));
        if (all.CountBy(static card => card).Any(static face => face.Key < 0 || face.Value % NormalGame.MatchSize != 0)) return null;
        var game = new NormalGame(heap, cards);
        game.Restore(recalled.Select(static tile => (tile.col, tile.card)), tray);
        return game;
    }
}
