namespace Quillet.Game.Tiles;

// The helpers of the tile game: undo, magnet and shuffle.
public sealed partial class TileGameNormalRule
{
    private const float RecallDuration = 0.5f;

    /// <summary>Tiles that the player has taken out of the tray lie above it in piles. Each tile is shifted up by this distance.</summary>
    private const float RecallStep = 12;

    private readonly Magnet magnet = new(page);

    public override bool IsUsingProp => magnet.IsInUse;

    public override IReadOnlyList<TileGamePropItem> Props => field ??= [UndoButton, MagnetButton, ShuffleButton];

    private TileGamePropItem UndoButton => field ??= new(TileGamePropId.TILE_REVOCATION_ID)
    {
        CanUse = () => CanUseProps && IsInTime(TileGamePropId.TILE_REVOCATION_ID),
        HasEffect = () => board.Tray.Count > 0,
        Use = Undo,
    };

    private TileGamePropItem MagnetButton => field ??= new(TileGamePropId.TILE_MAGNETITE_ID)
    {
        CanUse = () => LevelRun.IsPlaying && !isLost && !magnet.IsPulling && IsInTime(TileGamePropId.TILE_MAGNETITE_ID),
        Aim = () => magnet.SetAiming(!magnet.IsAiming),
    };

    private TileGamePropItem ShuffleButton => field ??= new(TileGamePropId.TILE_SHUFFLE_ID)
    {
        CanUse = () => CanUseProps && !board.IsTrayFull,
        Use = () => Page.StartCoroutine(Shuffle()),
    };

    private bool CanUseProps => LevelRun.IsPlaying && !isLost && !IsUsingProp;

    /// <summary>
    /// Returns whether it isn't too late for this helper. While a tile flies into the last slot of the tray, a helper can still prevent the loss.
    /// But the player has to own it already, and can't buy one then.
    /// </summary>
    private bool IsInTime(int propId) => !board.IsTrayFull || TilePropManager.Instance.GetPropCount(propId) > 0;

    private void Undo()
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        board.Undo();
        MoveRecalledTiles();
        FinishMove();
    }

    /// <summary>Returns the tiles that the player has taken out of the tray, with their positions above it.</summary>
    private IEnumerable<(Tile Tile, Vec2 Position)> GetRecalledTiles()
    {
        foreach (var (column, tiles) in board.RecallColumns.Index())
        {
            var x = (column - TrayBoard.ColumnCount / 2) * BlockSize.X * BaseBlock.recallScale;
            // The second tile of each pile is at the height of the area's middle.
            foreach (var (row, tile) in tiles.Index()) yield return (tile, (x, RecallStep * (row - 1)));
        }
    }

    /// <summary>Moves the tiles that the player has taken out of the tray to their positions above it, and closes the gaps in the tray.</summary>
    private void MoveRecalledTiles()
    {
        foreach (var (tile, position) in GetRecalledTiles())
        {
            var block = Page.Blocks[tile];
            Tray.RemoveBlock(block);
            if (block.Parent != Page.RecallArea) block.SetParent(Page.RecallArea, keepWorldPosition: true);
            else block.MoveToFront();
            if (block.Destination != position) block.GlideTo(position, BaseBlock.recallScale, RecallDuration);
        }
        Tray.ArrangeBlocks();
    }

    private void UseMagnet(BaseBlock block)
    {
        magnet.SetAiming(false);
        if (!board.HasMatch(block.Tile)) return;
        if (!MagnetButton.TrySpend()) return;
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        var removedTiles = board.UseMagnet(block.Tile, GetRandomIndex);
        var removedBlocks = removedTiles.Select(tile => Page.Blocks[tile]).ToArray();
        foreach (var removedBlock in removedBlocks) Tray.RemoveBlock(removedBlock);
        MoveRecalledTiles();
        magnet.Pull(removedBlocks);
        FinishMove();
    }

    private IEnumerator<Wait> Shuffle()
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        board.Shuffle(GetRandomIndex);
        FinishMove();
        var recallPositions = GetRecalledTiles().ToDictionary();
        var blocks = board.Tiles.Concat(recallPositions.Keys).Select(tile => Page.Blocks[tile]);
        yield return Wait.For(CircleAnimation.Play(Page, [.. blocks], GetPlacement));

        BlockPlacement GetPlacement(Tile tile) => recallPositions.TryGetValue(tile, out var position)
            ? new(Page.RecallArea, position, BaseBlock.recallScale)
            : Page.GetBoardPlacement(tile);
    }
}
