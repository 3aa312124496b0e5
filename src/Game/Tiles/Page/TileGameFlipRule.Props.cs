namespace Quillet.Game.Tiles;

// The helpers of the memory game: a hint, a frozen clock, and a look at all tiles. After the player has used one of them, the clock runs more slowly for
// the rest of the level.
public sealed partial class TileGameFlipRule
{
    /// <summary>How clearly a hint shows the face of a tile that lies face down: 0 is invisible, 1 is completely visible.</summary>
    private const float HintVisibility = 0.5f;

    private const float FreezeDuration = 5;

    private const int TilesPerHint = 3;

    private bool isShowingAll;

    public override bool IsUsingProp => timerDisplay.IsFrozen || isShowingAll;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_FLIPHINT_ID) { CanUse = () => CanUseProps, HasEffect = () => HiddenTiles.Any(), Use = ShowHint },
        new(TileGamePropId.TILE_TIMEFREEZE_ID) { CanUse = () => CanUseProps, Use = FreezeClock },
        new(TileGamePropId.TILE_FLIPSHOWBLOCK_ID) { CanUse = () => CanUseProps, Use = () => Page.StartCoroutine(ShowAllFaces()) },
    ];

    private bool CanUseProps => LevelRun.IsPlaying && !isLost && !isShowingStart && !IsUsingProp;

    private IEnumerable<Tile> HiddenTiles =>
        game.Tiles.Where(tile => !faceUpTiles.Contains(tile) && !hintedTiles.Contains(tile));

    /// <summary>Shows the faces of some random tiles faintly through their backs.</summary>
    private void ShowHint()
    {
        TileGameArchive.SetTimeScale(FlipClockSpeed.Slow);
        foreach (var tile in FaceDealer.Shuffle(HiddenTiles, GetRandomIndex).Take(TilesPerHint))
        {
            hintedTiles.Add(tile);
            Page.Blocks[tile].FlipTo(HintVisibility);
        }
        Page.SaveArchive();
    }

    private void FreezeClock()
    {
        TileGameArchive.SetTimeScale(FlipClockSpeed.Slow);
        Sound.Instance?.Play(Sound.Tile.Time_Freezer, 1);
        timerDisplay.StartFreezeCountDown(FreezeDuration);
    }

    private IEnumerator<Wait> ShowAllFaces()
    {
        TileGameArchive.SetTimeScale(FlipClockSpeed.Slow);
        isShowingAll = true;
        timerDisplay.StartFreezeCountDown(ShowAllDuration + 2 * BaseBlock.FlipDuration);
        yield return Wait.For(TurnAllUp());
        isShowingAll = false;
    }
}
