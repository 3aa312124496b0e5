namespace Quillet.Game.Tiles;

// Undo, magnet and shuffle.
public sealed partial class TileGameNormalRule
{
    private const float RecallTime = 0.5f, RecallStep = 12, MagnetDelay = 0.65f;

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
        new(TileGamePropId.TILE_SHUFFLE_ID) { CanUse = () => IsIdle && !game.IsFull, Use = () => Page.StartCoroutine(Shuffle()) },
    ];

    private bool IsIdle => Run.IsPlaying && !failed && !IsUsingProp;

    /// <summary>A full tray can still be saved while its last tile flies, but not by what has to be bought first.</summary>
    private bool IsInTime(int prop) => !game.IsFull || TilePropManager.Instance.GetPropCount(prop) > 0;

    private void Undo()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        game.Undo();
        ShowRecalled();
        Finish();
    }

    private Vec2 RecallPlace(int column, int row) => ((column - NormalGame.ColumnCount / 2) * BlockSize.X * BaseBlock.recallScale, RecallStep * (row - 1));

    /// <summary>Lets those fly to their places in the columns that aren't there yet, and closes the gaps of the tray.</summary>
    private void ShowRecalled()
    {
        foreach (var (column, tiles) in game.Recall.Index())
            foreach (var (row, tile) in tiles.Index())
            {
                var block = Page.Blocks[tile];
                Page.moveRoot.RemoveBlock(block);
                if (block.Parent != Page.RecallArea) block.SetParent(Page.RecallArea, keepPlace: true);
                else block.ToFront();
                if (block.Destination != RecallPlace(column, row)) block.Glide(RecallPlace(column, row), BaseBlock.recallScale, RecallTime);
            }
        Page.moveRoot.Refresh();
    }

    /// <summary>In magnet mode the next tap says what the magnet pulls.</summary>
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
        var pulled = game.Magnet(block.Tile, UITileGameMain2.GetRandomIndex).Select(tile => Page.Blocks[tile]).ToArray();
        foreach (var one in pulled) Page.moveRoot.RemoveBlock(one);
        ShowRecalled();
        Page.PullTogether(pulled, MagnetDelay, () => isMagnetEliminating = false);
        Finish();
    }

    private IEnumerator<Wait> Shuffle()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        game.Shuffle(UITileGameMain2.GetRandomIndex);
        Finish();
        var recalled = game.Recall.SelectMany(static (tiles, column) => tiles.Select((tile, row) => (Tile: tile, Column: column, Row: row)));
        var columns = recalled.ToDictionary(static one => one.Tile, one => (Page.RecallArea, RecallPlace(one.Column, one.Row), BaseBlock.recallScale));
        yield return Wait.For(Page.Whirl([.. game.Tiles.Concat(columns.Keys).Select(tile => Page.Blocks[tile])],
            tile => columns.TryGetValue(tile, out var place) ? place : Page.GetHome(tile)));
    }
}
