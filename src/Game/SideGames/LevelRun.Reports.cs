namespace Quillet.Game.SideGames;

// What a studio is told of a level. Each game counts a little differently what it calls a replay.
public sealed partial class LevelRun
{
    private const int Tiles = 0, Pairs = 2, Heap = 3;
    private const int GivenUp = 0, Again = 1, PlayOn = 2, Declined = 3, MoreTime = 4;
    private const int ByProp = 3;

    private static int PlayOns => TileGameArchive.GetPlayonTimes();
    private static int WentOn => PlayOns > 0 ? 1 : 0;

    private void ReportEntry() => BQAnalyReport.PutTileLevelEntry(IsReplay ? 1 : 0);

    private void ReportWin(IReadOnlyList<Prize> prizes)
    {
        BQAnalyReport.PutTileLevelPass(game?.PlayMode is Tiles or Pairs ? WentOn : 0, (int)PlayTime, Hub.NeedRollBack ? 0 : PlayOns,
            TileGameArchive.GetClickNum());
        BQAnalyReport.PutTilePrizes(prizes, "TileGameSuccess", "TileLevel", $"Tile-{Hub.EventId}-{Level}");
    }

    private void ReportLoss(int left) =>
        BQAnalyReport.PutTileLevelLosePopup(game?.PlayMode == Heap ? 0 : WentOn, (int)PlayTime, Level, TileGameArchive.GetClickNum(), left);

    private void ReportGiveUp()
    {
        var choice = question == SlotFullPageMode.RepeatPlay && game?.PlayMode != Pairs ? Declined : GivenUp;
        var counts = question is SlotFullPageMode.Failed or SlotFullPageMode.BlockFailed or SlotFullPageMode.Jam3DFailed;
        BQAnalyReport.PutTileLevelChoose(choice, counts ? WentOn : 0, 0, Level);
    }

    /// <summary>What coins for going on are called.</summary>
    private string Spending => question switch
    {
        SlotFullPageMode.Tile3DTimeup => "Tile_PlayOnTimes",
        SlotFullPageMode.RepeatPlay => "Tile_Replay",
        SlotFullPageMode.Failed when Hub.NeedRollBack => "Tile_Replay",
        _ => "Tile_PlayOn",
    };

    private void ReportGoOn(int prop, int count)
    {
        var coins = prop == TileGamePropId.Quillet_Coin ? count : 0;
        var (choice, replay) = question switch
        {
            SlotFullPageMode.RepeatPlay => (Again, coins > 0 ? 1 : 0),
            _ when coins == 0 => (PlayOn, ByProp),
            SlotFullPageMode.Tile3DTimeup => (MoreTime, 1),
            SlotFullPageMode.Failed when game?.PlayMode == Pairs => (Again, 2),
            SlotFullPageMode.Failed => (Hub.NeedRollBack ? Again : PlayOn, WentOn),
            _ => (PlayOn, 1),
        };
        BQAnalyReport.PutTileLevelChoose(choice, replay, coins, Level);
        if (coins > 0) BQAnalyReport.CoinConsumeNew(coins, Spending);
        else if (prop != TileGamePropId.TILE_HEART_ID) BQAnalyReport.PutTileHintConsume(prop);
    }
}
