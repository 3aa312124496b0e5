namespace Quillet.Game.Tiles;

// A hint, a clock that stands, and a look at all faces. Whoever uses one has more time from then on.
public sealed partial class TileGameFlipRule
{
    private const float usePropTimeScale = 0.8f, Faint = 0.5f, FreezeTime = 5;
    private const int Hints = 3;

    private bool isFreeze, showing;

    public override bool IsUsingProp => isFreeze || showing;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_FLIPHINT_ID) { CanUse = () => IsIdle, Helps = () => Hidden.Any(), Use = Hint },
        new(TileGamePropId.TILE_TIMEFREEZE_ID) { CanUse = () => IsIdle, Use = () => Page.Run(Freeze()) },
        new(TileGamePropId.TILE_FLIPSHOWBLOCK_ID) { CanUse = () => IsIdle, Use = () => Page.Run(Show()) },
    ];

    private bool IsIdle => Run.IsPlaying && !failed && !inStartAnim && !IsUsingProp;
    private IEnumerable<Tile> Hidden => game.Tiles.Where(tile => !shown.Contains(tile) && !hinted.Contains(tile));

    private void Hint()
    {
        TileGameArchive.SetTimeScale(usePropTimeScale);
        foreach (var tile in CardDeal.Shuffled(Hidden, UITileGameMain2.Draw).Take(Hints))
        {
            hinted.Add(tile);
            Page.Blocks[tile].TurnTo(Faint);
        }
        Page.SaveArchive();
    }

    private IEnumerator<Wait> Freeze()
    {
        TileGameArchive.SetTimeScale(usePropTimeScale);
        Sound.instance?.Play(Sound.Tile.Time_Freezer, 1);
        isFreeze = true;
        timerComponent.StartFreezeCountDown(FreezeTime);
        yield return Wait.Seconds(FreezeTime);
        isFreeze = false;
    }

    private IEnumerator<Wait> Show()
    {
        TileGameArchive.SetTimeScale(usePropTimeScale);
        isFreeze = showing = true;
        timerComponent.StartFreezeCountDown(ShowTime + 2 * BaseBlock.TurnTime);
        yield return Wait.For(ShowAll());
        isFreeze = showing = false;
    }
}
