namespace Quillet.Game.Tiles;

// Flashlight, magnet and hint.
public sealed partial class TileGameMajiangRule
{
    private const float MagnetDelay = 0.65f, RestoreTime = 0.25f;

    private bool isUsingMagnetProp, isMagnetEliminating;
    /// <summary>The face that the last hint pointed at.</summary>
    private int lastColorIndex = -1;

    public override bool IsUsingProp => isUsingMagnetProp || isMagnetEliminating;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_RESTORE_ID) { CanUse = () => IsIdle, HasEffect = static () => !IsFlashlightInUse, Use = UseFlashlight },
        new(TileGamePropId.TILE_MAGNETNEW_ID)
        {
            CanUse = () => Run.IsPlaying && !failed && !isMagnetEliminating, Aim = () => SetProp3UseState(!isUsingMagnetProp),
        },
        new(TileGamePropId.TILE_HINTNEW_ID) { CanUse = () => IsIdle, HasEffect = () => Pairs.Count > 0, Use = Hint },
    ];

    private bool IsIdle => Run.IsPlaying && !failed && !IsUsingProp;
    /// <summary>The faces of which there is a pair to take.</summary>
    private List<int> Pairs => [.. game.FreeTiles.GroupBy(static tile => tile.Card).Where(static face => face.Count() > 1).Select(static face => face.Key)];

    /// <summary>From now on only what can be taken lies in the light.</summary>
    private void UseFlashlight()
    {
        IsFlashlightInUse = true;
        Page.SetBlockMask();
        foreach (var tile in game.FreeTiles) Page.Glow(Page.Blocks[tile]);
    }

    private void Hint()
    {
        Select(null);
        HideHint(lastColorIndex);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        var faces = Pairs;
        if (faces.Count > 1) faces.Remove(lastColorIndex);
        lastColorIndex = faces[UITileGameMain2.GetRandomIndex(faces.Count)];
        foreach (var tile in game.FreeTiles.Where(tile => tile.Card == lastColorIndex)) Page.Blocks[tile].Hinted = true;
    }

    /// <summary>Brings the last pair back. No button offers it; whoever does spends the flashlight's prop for it.</summary>
    public bool Restore()
    {
        if (!IsIdle || !game.CanUndo || !Props[0].TrySpend()) return false;
        Select(null);
        HideHint(lastColorIndex);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        foreach (var tile in game.Undo()) Page.ReturnToBoard(Page.AddBlock(tile), RestoreTime);
        Finish();
        return true;
    }

    private void HideHint(int card)
    {
        if (card != lastColorIndex) return;
        foreach (var block in Page.Blocks.Values) block.Hinted = false;
    }

    private void SetProp3UseState(bool on)
    {
        Select(null);
        isUsingMagnetProp = on;
        Page.SetAimMode(on);
        Page.SetBlockMask();
    }

    private void UseMagnet(BaseBlock block)
    {
        SetProp3UseState(false);
        if (!Props[1].TrySpend()) return;
        Pull(block);
        Finish();
    }

    private void Pull(BaseBlock block)
    {
        HideHint(block.Tile.Card);
        Sound.instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        isMagnetEliminating = true;
        Page.PullTogether([.. game.Magnet(block.Tile, UITileGameMain2.GetRandomIndex).Select(tile => Page.Blocks[tile])], MagnetDelay, () => isMagnetEliminating = false);
    }
}
