namespace Quillet.Game.Tiles;

// The helpers (props) of the memory game: a hint, a frozen clock, and a look at all faces. After using any of them, the clock runs more slowly
// for the rest of the level.
public sealed partial class TileGameFlipRule
{
    /// <summary>The speed of the clock after the player has used a helper such as a hint. Normal speed is 1.</summary>
    private const float SlowTimeScale = 0.8f;

    /// <summary>The <see cref="BaseBlock.FaceVisibility"/> of hinted tiles.</summary>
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
    private IEnumerable<Tile> HiddenTiles => game.Tiles.Where(tile => !faceUpTiles.Contains(tile) && !hintedTiles.Contains(tile));

    /// <summary>Lets the faces of some random tiles shine through their backs.</summary>
    private void ShowHint()
    {
        TileGameArchive.SetTimeScale(SlowTimeScale);
        foreach (var tile in FaceDealer.Shuffle(HiddenTiles, GetRandomIndex).Take(TilesPerHint))
        {
            hintedTiles.Add(tile);
            Page.Blocks[tile].FlipTo(HintVisibility);
        }
        Page.SaveArchive();
    }

    private void FreezeClock()
    {
        TileGameArchive.SetTimeScale(SlowTimeScale);
        Sound.Instance?.Play(Sound.Tile.Time_Freezer, 1);
        timerDisplay.StartFreezeCountDown(FreezeDuration);
    }

    private IEnumerator<Wait> ShowAllFaces()
    {
        TileGameArchive.SetTimeScale(SlowTimeScale);
        isShowingAll = true;
        timerDisplay.StartFreezeCountDown(ShowAllDuration + 2 * BaseBlock.FlipDuration);
        yield return Wait.For(TurnAllUp());
        isShowingAll = false;
    }
}
