namespace Quillet.Game.Tiles;

// The props of the game of pairs: flashlight, magnet and hint.
public sealed partial class TileGameMajiangRule
{
    /// <summary>Seconds until tiles that the magnet has pulled together disappear.</summary>
    private const float MagnetDelay = 0.65f;
    private const float RestoreDuration = 0.25f;

    private bool isUsingMagnetProp, isMagnetEliminating;
    /// <summary>The face to which the last hint pointed; -1 before the first hint.</summary>
    private int lastColorIndex = -1;

    public override bool IsUsingProp => isUsingMagnetProp || isMagnetEliminating;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_RESTORE_ID) { CanUse = () => IsIdle, HasEffect = static () => !IsFlashlightInUse, Use = UseFlashlight },
        new(TileGamePropId.TILE_MAGNETNEW_ID)
        {
            CanUse = () => Run.IsPlaying && !failed && !isMagnetEliminating, Aim = () => SetProp3UseState(!isUsingMagnetProp),
        },
        new(TileGamePropId.TILE_HINTNEW_ID) { CanUse = () => IsIdle, HasEffect = () => AvailablePairs.Count > 0, Use = Hint },
    ];

    private bool IsIdle => Run.IsPlaying && !failed && !IsUsingProp;
    /// <summary>The faces of all pairs that the player can take.</summary>
    private List<int> AvailablePairs =>
        [.. game.FreeTiles.GroupBy(static tile => tile.Face).Where(static face => face.Count() > 1).Select(static face => face.Key)];

    /// <summary>For the rest of the level, darkens all tiles except those that the player can take.</summary>
    private void UseFlashlight()
    {
        IsFlashlightInUse = true;
        Page.SetBlockMask();
        foreach (var tile in game.FreeTiles) Page.Glow(Page.Blocks[tile]);
    }

    private void Hint()
    {
        SelectBlock(null);
        HideHint(lastColorIndex);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        var faces = AvailablePairs;
        // Don't show the same pair twice in a row, if there is another one.
        if (faces.Count > 1) faces.Remove(lastColorIndex);
        lastColorIndex = faces[UITileGameMain2.GetRandomIndex(faces.Count)];
        foreach (var tile in game.FreeTiles.Where(tile => tile.Face == lastColorIndex)) Page.Blocks[tile].IsHinted = true;
    }

    /// <summary>Returns the last pair to the board for one flashlight. No button uses this at present.</summary>
    public bool Restore()
    {
        if (!IsIdle || !game.CanUndo || !Props[0].TrySpend()) return false;
        SelectBlock(null);
        HideHint(lastColorIndex);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        foreach (var tile in game.Undo()) Page.ReturnToBoard(Page.CreateBlock(tile), RestoreDuration);
        FinishMove();
        return true;
    }

    private void HideHint(int card)
    {
        if (card != lastColorIndex) return;
        foreach (var block in Page.Blocks.Values) block.IsHinted = false;
    }

    /// <summary>Starts or ends the mode in which the player chooses a tile for the magnet.</summary>
    private void SetProp3UseState(bool on)
    {
        SelectBlock(null);
        isUsingMagnetProp = on;
        Page.SetAimMode(on);
        Page.SetBlockMask();
    }

    private void UseMagnet(BaseBlock block)
    {
        SetProp3UseState(false);
        if (!Props[1].TrySpend()) return;
        RemoveWithMagnet(block);
        FinishMove();
    }

    private void RemoveWithMagnet(BaseBlock block)
    {
        HideHint(block.Tile.Face);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        isMagnetEliminating = true;
        var removedBlocks = game.UseMagnet(block.Tile, UITileGameMain2.GetRandomIndex).Select(tile => Page.Blocks[tile]);
        Page.PullTogether([.. removedBlocks], MagnetDelay, () => isMagnetEliminating = false);
    }
}
