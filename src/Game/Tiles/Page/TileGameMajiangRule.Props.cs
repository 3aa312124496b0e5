namespace Quillet.Game.Tiles;

// The helpers of the game of pairs: flashlight, magnet and hint.
public sealed partial class TileGameMajiangRule
{
    private readonly Magnet magnet = new(page);

    /// <summary>The face of the pair that the last hint showed. Null before the first hint.</summary>
    private int? lastHintedFace;

    public override bool IsUsingProp => magnet.IsInUse;

    public override IReadOnlyList<TileGamePropItem> Props => field ??= [FlashlightButton, MagnetButton, HintButton];

    private TileGamePropItem FlashlightButton => field ??= new(TileGamePropId.TILE_RESTORE_ID)
    {
        CanUse = () => CanUseProps,
        HasEffect = static () => !IsFlashlightInUse,
        Use = UseFlashlight,
    };

    private TileGamePropItem MagnetButton => field ??= new(TileGamePropId.TILE_MAGNETNEW_ID)
    {
        CanUse = () => LevelRun.IsPlaying && !isLost && !magnet.IsPulling,
        Aim = () => SetMagnetMode(!magnet.IsAiming),
    };

    private TileGamePropItem HintButton => field ??= new(TileGamePropId.TILE_HINTNEW_ID)
    {
        CanUse = () => CanUseProps,
        HasEffect = () => GetFacesOfFreePairs().Count > 0,
        Use = ShowHint,
    };

    private bool CanUseProps => LevelRun.IsPlaying && !isLost && !IsUsingProp;

    /// <summary>Returns the faces of all pairs that the player can take now.</summary>
    private List<int> GetFacesOfFreePairs()
    {
        var tileCounts = board.FreeTiles.CountBy(static tile => tile.Face);
        return [.. tileCounts.Where(static face => face.Value > 1).Select(static face => face.Key)];
    }

    /// <summary>Darkens all tiles that the player can't take, until the end of the level.</summary>
    private void UseFlashlight()
    {
        IsFlashlightInUse = true;
        Page.SetBlockMask();
        foreach (var tile in board.FreeTiles) Page.Glow(Page.Blocks[tile]);
    }

    /// <summary>Shows the player a random pair that can be taken.</summary>
    private void ShowHint()
    {
        SelectBlock(null);
        HideHint();
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        var faces = GetFacesOfFreePairs();
        // Don't show the same pair as the last hint if there is another one.
        if (faces.Count > 1 && lastHintedFace is { } lastFace) faces.Remove(lastFace);
        var hintedFace = faces[GetRandomIndex(faces.Count)];
        lastHintedFace = hintedFace;
        foreach (var tile in board.FreeTiles)
            if (tile.Face == hintedFace) Page.Blocks[tile].IsHinted = true;
    }

    /// <summary>Hides the hint if the player has taken a pair with the hinted face.</summary>
    private void HideHintOfTakenFace(int takenFace)
    {
        if (takenFace == lastHintedFace) HideHint();
    }

    private void HideHint()
    {
        foreach (var block in Page.Blocks.Values) block.IsHinted = false;
    }

    /// <summary>Starts or ends the mode in which the player chooses a tile for the magnet.</summary>
    private void SetMagnetMode(bool isActive)
    {
        SelectBlock(null);
        magnet.SetAiming(isActive);
        Page.SetBlockMask();
    }

    private void UseMagnet(BaseBlock block)
    {
        SetMagnetMode(isActive: false);
        if (!MagnetButton.TrySpend()) return;
        RemoveWithMagnet(block);
        FinishMove();
    }

    private void RemoveWithMagnet(BaseBlock block)
    {
        HideHintOfTakenFace(block.Tile.Face);
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        var removedTiles = board.UseMagnet(block.Tile, GetRandomIndex);
        magnet.Pull([.. removedTiles.Select(tile => Page.Blocks[tile])]);
    }
}
