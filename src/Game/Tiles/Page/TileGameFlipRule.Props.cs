namespace Quillet.Game.Tiles;

// The helpers of the memory game: a hint, a frozen clock, and a look at all tiles. After the player has used one of them, the clock runs more slowly for
// the rest of the level.
public sealed partial class TileGameFlipRule
{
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

    /// <summary>Whether the player can use a helper now. Also true while two different tiles wait to be turned back.</summary>
    private bool CanUseProps => LevelRun.IsPlaying && !isLost && !isShowingStart && !IsUsingProp;

    private IEnumerable<Tile> HiddenTiles =>
        board.Tiles.Where(tile => !faces.IsFaceUp(tile) && !faces.IsHinted(tile));

    /// <summary>Shows the faces of some random tiles faintly through their backs.</summary>
    private void ShowHint()
    {
        TileGameArchive.SetTimeScale(MemoryClockSpeed.Slow);
        foreach (var tile in FaceDealer.Shuffle(HiddenTiles, GetRandomIndex).Take(TilesPerHint)) faces.ShowHint(tile);
        Page.SaveArchive();
    }

    private void FreezeClock()
    {
        TileGameArchive.SetTimeScale(MemoryClockSpeed.Slow);
        Sound.Instance?.Play(Sound.Tile.Time_Freezer, 1);
        timerDisplay.StartFreezeCountDown(FreezeDuration);
    }

    private IEnumerator<Wait> ShowAllFaces()
    {
        TileGameArchive.SetTimeScale(MemoryClockSpeed.Slow);
        isShowingAll = true;
        timerDisplay.StartFreezeCountDown(ShowAllDuration + 2 * BaseBlock.FlipDuration);
        yield return Wait.For(faces.ShowAll(ShowAllDuration));
        isShowingAll = false;
    }
}
