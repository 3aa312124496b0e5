namespace Quillet.Game.Tiles;

/// <summary>Controls the page of the tile game. The rules of the game are in <see cref="TrayBoard"/>.</summary>
public sealed partial class TileGameNormalRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float DelayAfterLevel = 1;

    /// <summary>
    /// Groups of three equal tiles that disappear when the last one has landed in the tray. The rules have already removed these tiles from the game.
    /// </summary>
    private readonly Queue<BaseBlock[]> landingMatches = [];

    private TrayBoard board = null!;
    private bool isLost;

    public override TileBoard Board => board;
    public override bool HasTray => true;
    private MoveRoot Tray => Page.moveRoot;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var storedGame = isNewLevel ? null : Restore(layout);
        board = storedGame ?? new(layout, layout.Asset.Faces);
        isLost = false;
    }

    public override void Init(bool isNewLevel)
    {
        foreach (var (tile, position) in GetRecalledTiles())
        {
            var block = Page.RecallArea.Add(Page.CreateBlock(tile));
            block.GlideTo(position, BaseBlock.recallScale, seconds: 0);
        }
        foreach (var tile in board.Tray) Tray.AddImmediately(Page.CreateBlock(tile));
        if (isNewLevel) TryShowGuide();
    }

    public override void Update()
    {
        if (landingMatches.TryPeek(out var match) && HasLanded(match))
        {
            landingMatches.Dequeue();
            Clear(match);
        }
        if (board.IsTrayFull && !isLost && Page.IsInForeground && Tray.IsAtRest) Page.StartCoroutine(Lose());
    }

    public override float GetShade(Tile tile) => board.IsCovered(tile) ? BaseBlock.MASK_A : 0;

    public override bool CanTap(Tile tile)
    {
        if (!LevelRun.IsPlaying || magnet.IsPulling) return false;
        // The magnet also works on tiles in the tray, even if the tray is full.
        if (magnet.IsAiming) return board.IsFree(tile) || board.Tray.Contains(tile);
        return !board.IsTrayFull && board.IsFree(tile);
    }

    public override void BlockTap(BaseBlock block)
    {
        if (!CanTap(block.Tile)) return;
        if (magnet.IsAiming) UseMagnet(block);
        else Take(block);
    }

    private void Take(BaseBlock block)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        var match = board.MoveToTray(block.Tile);
        Tray.AddWithFlight(block);
        if (match.Count > 0) landingMatches.Enqueue([.. match.Select(tile => Page.Blocks[tile])]);
        FinishMove();
    }

    /// <summary>
    /// Updates and saves the board after a move, and checks whether the level is won. A win is recorded at once, while animations are still running.
    /// </summary>
    private void FinishMove()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        if (board.IsWon) LevelRun.Win(WaitForAnimations());
    }

    private static bool HasLanded(BaseBlock[] match) => Array.TrueForAll(match, static block => !block.IsFlying);

    private void Clear(BaseBlock[] match)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in match)
        {
            Tray.RemoveBlock(block);
            Page.RemoveBlock(block);
        }
        Tray.ArrangeBlocks();
    }

    private IEnumerator<Wait> WaitForAnimations()
    {
        yield return Wait.Until(() => !Page.ActiveInHierarchy || (landingMatches.Count == 0 && !magnet.IsPulling));
        yield return Wait.Seconds(DelayAfterLevel);
    }

    private IEnumerator<Wait> Lose()
    {
        isLost = true;
        if (magnet.IsAiming) magnet.SetAiming(false);
        foreach (var tile in board.Tray) Page.Blocks[tile].ShadeTo(BaseBlock.MASK_A / 2);
        using (LockPointer()) yield return Wait.Seconds(DelayAfterLevel);
        var question = Hub.UseProp ? SlotFullPageMode.NormalFailed : SlotFullPageMode.Failed;
        LevelRun.Lose(question, board.RemainingCount, PlayOn, CreateLossSummary(Page.Blocks.Keys));
    }

    /// <summary>Continues a lost level. Depending on the settings, the level starts again, some tiles leave the tray, or all tiles leave it.</summary>
    private void PlayOn()
    {
        isLost = false;
        if (Hub.NeedRollBack) Page.Restart();
        else if (Hub.UseProp) Undo();
        else EmptyTray();
    }

    private void EmptyTray()
    {
        board.EmptyTray();
        foreach (var tile in board.Tiles) Page.ReturnToBoard(Page.Blocks[tile]);
        MoveRecalledTiles();
        FinishMove();
    }
}
