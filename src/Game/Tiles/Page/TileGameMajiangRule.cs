namespace Quillet.Game.Tiles;

/// <summary>The game of pairs on its page. The rules themselves are in <see cref="MajiangGame"/>.</summary>
public sealed partial class TileGameMajiangRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    /// <summary>The two tiles of a pair first move apart, and then together.</summary>
    private const float MoveApartDuration = 0.35f, MoveTogetherDuration = 0.2f;
    /// <summary>How long the page waits for the last pair before the remaining tiles disappear, and between two of these.</summary>
    private const float LastPairDuration = 0.7f, RemainingTileInterval = 0.5f;
    private const float DelayAfterLevel = 1;

    private MajiangGame game = null!;
    private BaseBlock? selectedBlock;
    private bool failed;
    /// <summary>Whether no pair can be taken.</summary>
    private bool isStuck;

    public override TileBoard Board => game;
    public override Vec2 BlockSize => (128.8f, 142);
    public override float FloorOffset => 13;

    private bool NewReDealCard => Run.LevelConfig is { ReDealCardNew: 1 };

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var stored = isNewLevel ? null : ReadStoredPairs(layout);
        if (stored is null && ((TileSideGame)Run.Game!).HasRandomFaces(Run.LevelConfig!))
        {
            game = new(layout, FaceDealer.DealPairs(layout.Places.Count, Run.LevelConfig!.IconNumber, UITileGameMain2.GetRandomIndex));
            game.DealFaces(NewReDealCard, UITileGameMain2.GetRandomIndex);
        }
        else game = new(layout, stored ?? layout.Asset.Faces);
        selectedBlock = null;
        failed = false;
        if (stored is null) IsFlashlightInUse = false;
    }

    public override void Init(bool isNewLevel)
    {
        isStuck = !game.CanContinue;
        if (isNewLevel) TryShowGuide();
    }

    /// <summary>
    /// Returns the shade of a tile. Normally covered tiles are slightly darker. The flashlight darkens all tiles that the player can't
    /// take, and the magnet all that can't be chosen for it.
    /// </summary>
    public override float GetShade(Tile tile)
    {
        if (!isUsingMagnetProp && !IsFlashlightInUse) return game.IsOpen(tile) ? 0 : BaseBlock.MASK_COVERED;
        var isBright = isUsingMagnetProp ? game.IsOpen(tile) : game.IsFree(tile);
        return isBright ? 0 : BaseBlock.MASK_FLASHLIGHT;
    }

    public override bool CanTap(Tile tile) => Run.IsPlaying && !failed && game.IsOpen(tile);

    public override void BlockTap(BaseBlock block)
    {
        if (!CanTap(block.Tile)) return;
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        if (isUsingMagnetProp)
        {
            UseMagnet(block);
            return;
        }
        TileGameArchive.AddClickNum();
        if (!game.HasFreeSide(block.Tile)) block.Shake();
        else if (selectedBlock == block) SelectBlock(null);
        else if (selectedBlock is { } first && first.Tile.Face == block.Tile.Face) Take(first, block);
        else SelectBlock(block);
    }

    public override void Update()
    {
        if (isStuck && Run.IsPlaying && !failed && !isMagnetEliminating && Page.IsInForeground) Page.StartCoroutine(Fail());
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
        HideHint(first.Tile.Face);
        game.RemovePair(first.Tile, second.Tile);
        Page.StartCoroutine(AnimatePair(first, second));
        FinishMove();
    }

    /// <summary>Moves two tiles apart sideways, then together halfway between their places, where they disappear.</summary>
    private IEnumerator<Wait> AnimatePair(BaseBlock first, BaseBlock second)
    {
        first.IsHighlighted = second.IsHighlighted = true;
        Page.RaiseBlock(first);
        Page.RaiseBlock(second);
        var middle = (first.Position + second.Position) / 2;
        var scale = first.Scale.X;
        // If one tile is above the other, the upper one moves to the left.
        var isInSameColumn = Math.Abs(first.Position.X - second.Position.X) < 1;
        var movesFirstLeft = first.Position.X < second.Position.X || (isInSameColumn && first.Position.Y > second.Position.Y);
        // The first tile moves by this distance, the second one in the opposite direction.
        var offset = new Vec2(BlockSize.X * scale, 0) * (movesFirstLeft ? -1 : 1);
        first.GlideTo(Page.ClampToScreen((first.Position.X + offset.X, middle.Y), first), scale, MoveApartDuration).Ease(Ease.CubicOut);
        second.GlideTo(Page.ClampToScreen((second.Position.X - offset.X, middle.Y), second), scale, MoveApartDuration).Ease(Ease.CubicOut);
        yield return Wait.Seconds(MoveApartDuration);
        first.GlideTo(middle + offset / 2, scale, MoveTogetherDuration).Ease(Ease.CubicIn);
        second.GlideTo(middle - offset / 2, scale, MoveTogetherDuration).Ease(Ease.CubicIn);
        yield return Wait.Seconds(MoveTogetherDuration);
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        Page.RemoveBlock(first);
        Page.RemoveBlock(second);
    }

    /// <summary>Updates and stores the board after a move, and checks whether the level is won.</summary>
    private void FinishMove()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        isStuck = !game.CanContinue;
        var canAutoFinish = isStuck && game.Tiles.Count <= MajiangGame.MaxAutoFinishTiles && Hub.AutoFinish;
        if (game.IsWon || canAutoFinish) Run.Win(ClearRemaining([.. game.Tiles.Select(tile => Page.Blocks[tile])]));
    }

    private IEnumerator<Wait> ClearRemaining(BaseBlock[] remainingBlocks)
    {
        yield return Wait.Seconds(LastPairDuration);
        foreach (var block in remainingBlocks)
        {
            Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
            Page.RemoveBlock(block);
            yield return Wait.Seconds(RemainingTileInterval);
        }
        yield return Wait.Seconds(DelayAfterLevel);
    }

    private IEnumerator<Wait> Fail()
    {
        failed = true;
        if (isUsingMagnetProp) SetProp3UseState(false);
        SelectBlock(null);
        using (UITileGameMain2.LockPointer()) yield return Wait.Seconds(DelayAfterLevel);
        // With a single free tile, new faces can't make a pair.
        var needsMagnet = Hub.UseProp || game.FreeTiles.Count() == 1;
        var question = needsMagnet ? SlotFullPageMode.UseMagnet : SlotFullPageMode.Failed;
        Run.Lose(question, game.Tiles.Count, () => PlayOn(needsMagnet), CreateLossSummary(game.Tiles));
    }

    /// <summary>Continues a lost level: the magnet removes a pair, or all tiles get new faces.</summary>
    private void PlayOn(bool useMagnet)
    {
        failed = false;
        if (useMagnet) RemoveWithMagnet(Page.Blocks[game.Tiles.First(game.IsOpen)]);
        else RedealFaces();
        FinishMove();
    }

    private void RedealFaces()
    {
        game.DealFaces(inWaves: true, UITileGameMain2.GetRandomIndex);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        Page.StartCoroutine(Page.GatherAndReturn());
    }
}
