namespace Quillet.Game.Tiles;

/// <summary>Two equal tiles go when nothing lies on them and each has a free side.</summary>
public sealed partial class TileGameMajiangRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float PartTime = 0.35f, MeetTime = 0.2f, PairTime = 0.7f, FinishStep = 0.5f, Pause = 1;

    private MajiangGame game = null!;
    private BaseBlock? selectedBlock;
    private bool failed, isStuck;

    public override TileBoard Board => game;
    public override Vec2 BlockSize => (128.8f, 142);
    public override float FloorOffset => 13;

    private bool NewReDealCard => Run.LevelConfig is { ReDealCardNew: 1 };

    public override void CreateBoard(BoardLayout heap, bool isNewLevel)
    {
        var stored = isNewLevel ? null : ReadStoredPairs(heap);
        var dealt = stored is null && ((TileSideGame)Run.Game!).HasRandomFaces(Run.LevelConfig!);
        game = new(heap, stored ?? (dealt ? CardDeal.DealPairs(heap.Places.Count, Run.LevelConfig!.IconNumber, UITileGameMain2.GetRandomIndex) : heap.Asset.Faces));
        if (dealt) game.DealFaces(NewReDealCard, UITileGameMain2.GetRandomIndex);
        (selectedBlock, failed) = (null, false);
        if (stored is null) IsFlashlightInUse = false;
    }

    public override void Init(bool isNewLevel)
    {
        isStuck = !game.CanGoOn;
        if (isNewLevel) TryShowGuide();
    }

    /// <summary>What is covered lies a little darker. The flashlight shows what can be taken, and the magnet what it can take.</summary>
    public override float GetShade(Tile tile)
    {
        if (!isUsingMagnetProp && !IsFlashlightInUse) return game.IsOpen(tile) ? 0 : BaseBlock.MASK_COVERED;
        return (isUsingMagnetProp ? game.IsOpen(tile) : game.IsFree(tile)) ? 0 : BaseBlock.MASK_FLASHLIGHT;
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
        else if (selectedBlock == block) Select(null);
        else if (selectedBlock is { } first && first.Tile.Card == block.Tile.Card) Take(first, block);
        else Select(block);
    }

    public override void Update()
    {
        if (isStuck && Run.IsPlaying && !failed && !isMagnetEliminating && Page.IsInForeground) Page.StartCoroutine(Fail());
    }

    private void Select(BaseBlock? block)
    {
        selectedBlock?.Highlighted = false;
        selectedBlock = block;
        block?.Highlighted = true;
    }

    private void Take(BaseBlock first, BaseBlock second)
    {
        Select(null);
        HideHint(first.Tile.Card);
        game.RemovePair(first.Tile, second.Tile);
        Page.StartCoroutine(Meet(first, second));
        Finish();
    }

    /// <summary>The two part sideways, meet in their middle, and are gone.</summary>
    private IEnumerator<Wait> Meet(BaseBlock first, BaseBlock second)
    {
        first.Highlighted = second.Highlighted = true;
        Page.RaiseBlock(first);
        Page.RaiseBlock(second);
        var (middle, side, scale) = ((first.Position + second.Position) / 2, new Vec2(BlockSize.X * first.Scale.X, 0), first.Scale.X);
        var isLeft = first.Position.X < second.Position.X || (Math.Abs(first.Position.X - second.Position.X) < 1 && first.Position.Y > second.Position.Y);
        var aside = side * (isLeft ? -1 : 1);
        first.Glide(Page.ClampToScreen((first.Position.X + aside.X, middle.Y), first), scale, PartTime).Ease(Ease.CubicOut);
        second.Glide(Page.ClampToScreen((second.Position.X - aside.X, middle.Y), second), scale, PartTime).Ease(Ease.CubicOut);
        yield return Wait.Seconds(PartTime);
        first.Glide(middle + aside / 2, scale, MeetTime).Ease(Ease.CubicIn);
        second.Glide(middle - aside / 2, scale, MeetTime).Ease(Ease.CubicIn);
        yield return Wait.Seconds(MeetTime);
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        Page.Clear(first);
        Page.Clear(second);
    }

    /// <summary>A step is done: the board is won, finishes itself, or goes on.</summary>
    private void Finish()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        isStuck = !game.CanGoOn;
        if (game.IsWon) Run.Win(Celebrate([]));
        else if (isStuck && game.Tiles.Count <= MajiangGame.MaxAutoFinishTiles && Hub.AutoFinish) Run.Win(Celebrate([.. game.Tiles.Select(tile => Page.Blocks[tile])]));
    }

    private IEnumerator<Wait> Celebrate(BaseBlock[] left)
    {
        yield return Wait.Seconds(PairTime);
        foreach (var block in left)
        {
            Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
            Page.Clear(block);
            yield return Wait.Seconds(FinishStep);
        }
        yield return Wait.Seconds(Pause);
    }

    private IEnumerator<Wait> Fail()
    {
        failed = true;
        if (isUsingMagnetProp) SetProp3UseState(false);
        Select(null);
        using (UITileGameMain2.LockPointer()) yield return Wait.Seconds(Pause);
        var needsMagnet = Hub.UseProp || game.FreeTiles.Count() == 1;
        Run.Lose(needsMagnet ? SlotFullPageMode.UseMagnet : SlotFullPageMode.Failed, game.Tiles.Count,
            needsMagnet ? () => GoOn(PullFirst) : () => GoOn(DealAnew), CreateLossSummary(game.Tiles));
    }

    private void GoOn(Action how)
    {
        failed = false;
        how();
        Finish();
    }

    private void PullFirst() => Pull(Page.Blocks[game.Tiles.First(game.IsOpen)]);

    private void DealAnew()
    {
        game.DealFaces(waves: true, UITileGameMain2.GetRandomIndex);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        Page.StartCoroutine(Page.Gather());
    }
}
