namespace Quillet.Game.Tiles;

// The helpers of the game of pairs: flashlight, magnet and hint.
public sealed partial class TileGameMajiangRule
{
    /// <summary>The magnet pulls equal tiles together. They disappear after this time in seconds.</summary>
    private const float MagnetDelay = 0.65f;

    private const float RestoreDuration = 0.25f;

    /// <summary>Whether the player is choosing a tile for the magnet.</summary>
    private bool isChoosingMagnetTarget;

    /// <summary>Whether the magnet is pulling equal tiles together.</summary>
    private bool isMagnetRunning;

    /// <summary>The face of the pair that the last hint showed. Null before the first hint.</summary>
    private int? lastHintedFace;

    public override bool IsUsingProp => isChoosingMagnetTarget || isMagnetRunning;

    public override IReadOnlyList<TileGamePropItem> Props => field ??= [FlashlightButton, MagnetButton, HintButton];

    private TileGamePropItem FlashlightButton => field ??= new(TileGamePropId.TILE_RESTORE_ID)
    {
        CanUse = () => CanUseProps,
        HasEffect = static () => !IsFlashlightInUse,
        Use = UseFlashlight,
    };

    private TileGamePropItem MagnetButton => field ??= new(TileGamePropId.TILE_MAGNETNEW_ID)
    {
        CanUse = () => LevelRun.IsPlaying && !isLost && !isMagnetRunning,
        Aim = () => SetMagnetMode(!isChoosingMagnetTarget),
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
        var tileCounts = game.FreeTiles.CountBy(static tile => tile.Face);
        return [.. tileCounts.Where(static face => face.Value > 1).Select(static face => face.Key)];
    }

    /// <summary>Darkens all tiles that the player can't take, until the end of the level.</summary>
    private void UseFlashlight()
    {
        IsFlashlightInUse = true;
        Page.SetBlockMask();
        foreach (var tile in game.FreeTiles) Page.Glow(Page.Blocks[tile]);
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
        foreach (var tile in game.FreeTiles)
            if (tile.Face == hintedFace) Page.Blocks[tile].IsHinted = true;
    }

    /// <summary>Puts the last pair back on the board, for the price of one flashlight. No button calls this at present.</summary>
    public bool TryReturnLastPair()
    {
        if (!CanUseProps || !game.CanUndo) return false;
        if (!FlashlightButton.TrySpend()) return false;
        SelectBlock(null);
        HideHint();
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        foreach (var tile in game.Undo()) Page.ReturnToBoard(Page.CreateBlock(tile), RestoreDuration);
        FinishMove();
        return true;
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
        isChoosingMagnetTarget = isActive;
        Page.SetAimMode(isActive);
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
        isMagnetRunning = true;
        var removedTiles = game.UseMagnet(block.Tile, GetRandomIndex);
        Page.PullTogether([.. removedTiles.Select(tile => Page.Blocks[tile])], MagnetDelay, () => isMagnetRunning = false);
    }
}
