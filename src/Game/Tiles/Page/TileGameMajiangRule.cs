namespace Quillet.Game.Tiles;

/// <summary>Controls the page of the game of pairs. The rules of the game are in <see cref="PairsBoard"/>.</summary>
public sealed partial class TileGameMajiangRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    /// <summary>How long the last pair takes to disappear, in seconds.</summary>
    private const float LastPairDuration = 0.7f;

    /// <summary>A level can be won with a few tiles left. They disappear one by one, at this interval in seconds.</summary>
    private const float RemainingTileInterval = 0.5f;

    private const float DelayAfterLevel = 1;

    private PairsBoard board = null!;
    private BaseBlock? selectedBlock;
    private bool isLost;

    /// <summary>Whether no pair is left that the player can take.</summary>
    private bool isStuck;

    public override TileBoard Board => board;
    public override Vec2 BlockSize => (128.8f, 142);
    public override float FloorOffset => 13;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var storedFaces = isNewLevel ? null : SavedBoard.ReadPairs(layout);
        board = storedFaces is null ? CreateNewBoard(layout) : new(layout, storedFaces);
        selectedBlock = null;
        isLost = false;
        if (storedFaces is null) IsFlashlightInUse = false;
    }

    private PairsBoard CreateNewBoard(BoardLayout layout)
    {
        var row = LevelRun.LevelConfig!;
        if (HasRandomFaces(row)) return PairsBoard.CreateRandom(layout, row.IconNumber, row.DealsFacesInWaves, GetRandomIndex);
        var newBoard = new PairsBoard(layout, layout.Asset.Faces);
        // With the faces where the file has them, it may be impossible to clear the board. Only the first level keeps them, because its tutorial needs them.
        if (row.Id != Hub.BeginLevelId || !newBoard.CanContinue) newBoard.DealFaces(row.DealsFacesInWaves, GetRandomIndex);
        return newBoard;
    }

    public override void Init(bool isNewLevel)
    {
        isStuck = !board.CanContinue;
        if (isNewLevel) TryShowGuide();
    }

    /// <summary>
    /// Returns how dark a tile is. Normally, only covered tiles are slightly darker. With the flashlight, all tiles that the player can't take are dark.
    /// While the player chooses a tile for the magnet, the tiles that can't be chosen are dark.
    /// </summary>
    public override float GetShade(Tile tile)
    {
        if (magnet.IsAiming) return board.IsOpen(tile) ? 0 : BaseBlock.MASK_FLASHLIGHT;
        if (IsFlashlightInUse) return board.IsFree(tile) ? 0 : BaseBlock.MASK_FLASHLIGHT;
        return board.IsOpen(tile) ? 0 : BaseBlock.SlightShade;
    }

    public override bool CanTap(Tile tile) => LevelRun.IsPlaying && !isLost && board.IsOpen(tile);

    public override void BlockTap(BaseBlock block)
    {
        if (!CanTap(block.Tile)) return;
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        if (magnet.IsAiming)
        {
            UseMagnet(block);
            return;
        }
        TileGameArchive.AddClickNum();
        if (!board.HasFreeSide(block.Tile)) block.Shake();
        else if (selectedBlock == block) SelectBlock(null);
        else if (selectedBlock is { } first && first.Tile.Face == block.Tile.Face) Take(first, block);
        else SelectBlock(block);
    }

    public override void Update()
    {
        var isPlaying = LevelRun.IsPlaying && !isLost && !magnet.IsPulling;
        if (isStuck && isPlaying && Page.IsInForeground) Page.StartCoroutine(Lose());
    }

    private void SelectBlock(BaseBlock? block)
    {
        selectedBlock?.IsHighlighted = false;
        selectedBlock = block;
        block?.IsHighlighted = true;
    }

    private void Take(BaseBlock first, BaseBlock second)
    {
        SelectBlock(null);
        HideHintOfTakenFace(first.Tile.Face);
        board.RemovePair(first.Tile, second.Tile);
        Page.StartCoroutine(PairAnimation.Play(Page, first, second));
        FinishMove();
    }

    /// <summary>Updates and saves the board after a move, and checks whether the level is won.</summary>
    private void FinishMove()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        isStuck = !board.CanContinue;
        var canAutoFinish = isStuck && Hub.AutoFinish && board.Tiles.Count <= PairsBoard.MaxAutoFinishTiles;
        if (board.IsWon || canAutoFinish) LevelRun.Win(ClearRemaining([.. board.Tiles.Select(tile => Page.Blocks[tile])]));
    }

    /// <summary>Waits until the last pair has disappeared, and then removes any other tiles that are left.</summary>
    private IEnumerator<Wait> ClearRemaining(BaseBlock[] remainingBlocks)
    {
        yield return Wait.Seconds(LastPairDuration);
        foreach (var block in remainingBlocks)
        {
            Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
            Page.RemoveBlock(block);
            yield return Wait.Seconds(RemainingTileInterval);
        }
        yield return Wait.Seconds(DelayAfterLevel);
    }

    private IEnumerator<Wait> Lose()
    {
        isLost = true;
        if (magnet.IsAiming) SetMagnetMode(isActive: false);
        SelectBlock(null);
        using (LockPointer()) yield return Wait.Seconds(DelayAfterLevel);
        // To continue a lost level, the player gets either new faces on all tiles or a magnet. If only one tile can be taken, new faces can't make a
        // pair, so only a magnet helps.
        var needsMagnet = Hub.UseProp || board.FreeTiles.Count() == 1;
        var question = needsMagnet ? SlotFullPageMode.UseMagnet : SlotFullPageMode.Failed;
        LevelRun.Lose(question, board.Tiles.Count, () => PlayOn(needsMagnet), CreateLossSummary(board.Tiles));
    }

    /// <summary>Continues a lost level. Either the magnet removes a pair, or all tiles get new faces.</summary>
    private void PlayOn(bool useMagnet)
    {
        isLost = false;
        if (useMagnet) RemoveWithMagnet(Page.Blocks[board.Tiles.First(board.IsOpen)]);
        else RedealFaces();
        FinishMove();
    }

    private void RedealFaces()
    {
        board.DealFaces(inWaves: true, GetRandomIndex);
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        Page.StartCoroutine(Page.GatherAndReturn());
    }
}
