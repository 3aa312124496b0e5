namespace Quillet.Game.Tiles;

// The props of the tile game: undo, magnet and shuffle.
public sealed partial class TileGameNormalRule
{
    private const float RecallDuration = 0.5f;
    /// <summary>How far each tile in a column of the recall area is shifted up, compared with the one below.</summary>
    private const float RecallStep = 12;
    /// <summary>Seconds until tiles that the magnet has pulled together disappear.</summary>
    private const float MagnetDelay = 0.65f;

    private bool isUsingMagnetProp, isMagnetEliminating;

    public override bool IsUsingProp => isUsingMagnetProp || isMagnetEliminating;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_REVOCATION_ID)
        {
            CanUse = () => IsIdle && IsInTime(TileGamePropId.TILE_REVOCATION_ID), HasEffect = () => game.Tray.Count > 0, Use = Undo,
        },
        new(TileGamePropId.TILE_MAGNETITE_ID)
        {
            CanUse = () => Run.IsPlaying && !failed && !isMagnetEliminating && IsInTime(TileGamePropId.TILE_MAGNETITE_ID),
            Aim = () => SetProp3UseState(!isUsingMagnetProp),
        },
        new(TileGamePropId.TILE_SHUFFLE_ID) { CanUse = () => IsIdle && !game.IsTrayFull, Use = () => Page.StartCoroutine(Shuffle()) },
    ];

    private bool IsIdle => Run.IsPlaying && !failed && !IsUsingProp;

    /// <summary>
    /// Returns whether a prop can still be used. While the last tile is flying into a full tray, the player can prevent the loss with a
    /// prop, but not buy one.
    /// </summary>
    private bool IsInTime(int propId) => !game.IsTrayFull || TilePropManager.Instance.GetPropCount(propId) > 0;

    private void Undo()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        game.Undo();
        ShowRecalled();
        FinishMove();
    }

    private Vec2 GetRecallPosition(int column, int row) =>
        ((column - NormalGame.ColumnCount / 2) * BlockSize.X * BaseBlock.recallScale, RecallStep * (row - 1));

    /// <summary>Moves all tiles of the recall area to their positions, and closes the gaps in the tray.</summary>
    private void ShowRecalled()
    {
        foreach (var (column, tiles) in game.RecallColumns.Index())
            foreach (var (row, tile) in tiles.Index())
            {
                var block = Page.Blocks[tile];
                Page.moveRoot.RemoveBlock(block);
                if (block.Parent != Page.RecallArea) block.SetParent(Page.RecallArea, keepWorldPosition: true);
                else block.MoveToFront();
                var position = GetRecallPosition(column, row);
                if (block.Destination != position) block.GlideTo(position, BaseBlock.recallScale, RecallDuration);
            }
        Page.moveRoot.ArrangeBlocks();
    }

    /// <summary>Starts or ends the mode in which the player chooses a tile for the magnet.</summary>
    private void SetProp3UseState(bool on)
    {
        isUsingMagnetProp = on;
        Page.SetAimMode(on);
    }

    private void UseMagnet(BaseBlock block)
    {
        SetProp3UseState(false);
        if (!game.HasMatch(block.Tile) || !Props[1].TrySpend()) return;
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        isMagnetEliminating = true;
        var removedBlocks = game.UseMagnet(block.Tile, UITileGameMain2.GetRandomIndex).Select(tile => Page.Blocks[tile]).ToArray();
        foreach (var removedBlock in removedBlocks) Page.moveRoot.RemoveBlock(removedBlock);
        ShowRecalled();
        Page.PullTogether(removedBlocks, MagnetDelay, () => isMagnetEliminating = false);
        FinishMove();
    }

    private IEnumerator<Wait> Shuffle()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        game.Shuffle(UITileGameMain2.GetRandomIndex);
        FinishMove();
        var recalled = game.RecallColumns.SelectMany(static (tiles, column) => tiles.Select((tile, row) => (Tile: tile, Column: column, Row: row)));
        var recallTargets = recalled.ToDictionary(
            static entry => entry.Tile, entry => (Page.RecallArea, GetRecallPosition(entry.Column, entry.Row), BaseBlock.recallScale));
        yield return Wait.For(Page.MoveInCircle([.. game.Tiles.Concat(recallTargets.Keys).Select(tile => Page.Blocks[tile])],
            tile => recallTargets.TryGetValue(tile, out var target) ? target : Page.GetBoardPlacement(tile)));
    }
}
