namespace Quillet.Game.Tiles;

// A hint, a clock that stands, and a look at all faces. Whoever uses one has more time from then on.
public sealed partial class TileGameFlipRule
{
    private const float usePropTimeScale = 0.8f, Faint = 0.5f, FreezeTime = 5;
    private const int Hints = 3;

    private bool showing;

    public override bool IsUsingProp => timerComponent.IsFrozen || showing;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_FLIPHINT_ID) { CanUse = () => IsIdle, HasEffect = () => Hidden.Any(), Use = Hint },
        new(TileGamePropId.TILE_TIMEFREEZE_ID) { CanUse = () => IsIdle, Use = Freeze },
        new(TileGamePropId.TILE_FLIPSHOWBLOCK_ID) { CanUse = () => IsIdle, Use = () => Page.StartCoroutine(Show()) },
    ];

    private bool IsIdle => Run.IsPlaying && !failed && !inStartAnim && !IsUsingProp;
    private IEnumerable<Tile> Hidden => game.Tiles.Where(tile => !shown.Contains(tile) && !hinted.Contains(tile));

    private void Hint()
    {
        TileGameArchive.SetTimeScale(usePropTimeScale);
        foreach (var tile in CardDeal.Shuffled(Hidden, UITileGameMain2.GetRandomIndex).Take(Hints))
        {
            hinted.Add(tile);
            Page.Blocks[tile].FlipTo(Faint);
        }
        Page.SaveArchive();
    }

    private void Freeze()
    {
        TileGameArchive.SetTimeScale(usePropTimeScale);
        Sound.instance?.Play(Sound.Tile.Time_Freezer, 1);
        timerComponent.StartFreezeCountDown(FreezeTime);
    }

    private IEnumerator<Wait> Show()
    {
        TileGameArchive.SetTimeScale(usePropTimeScale);
        showing = true;
        timerComponent.StartFreezeCountDown(ShowTime + 2 * BaseBlock.FlipDuration);
        yield return Wait.For(ShowAll());
        showing = false;
    }
}
