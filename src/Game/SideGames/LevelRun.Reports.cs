namespace Quillet.Game.SideGames;

// Sends reports about a level. In spite of its name, the column "isReplay" says in most games whether the player continued the level after a loss.
public sealed partial class LevelRun
{
    // The numbers that reports use for the player's decision after a loss.
    private const int ChoseGiveUp = 0, ChoseRestart = 1, ChosePlayOn = 2, DeclinedRestart = 3, ChoseMoreTime = 4;

    /// <summary>The number in reports for a player who paid with a helper such as undo to continue a lost level.</summary>
    private const int PaidWithProp = 3;

    private static int PlayOnCount => TileGameArchive.GetPlayonTimes();

    /// <summary>1 if the player has continued this level after a loss, otherwise 0.</summary>
    private static int PlayedOnFlag => PlayOnCount > 0 ? 1 : 0;

    /// <summary>Whether the level belongs to tiles, memory or pairs. Reports about the bowl and the blocks contain other values.</summary>
    private bool HasFlatTiles => Game?.PlayMode is SideGameId.Tiles or SideGameId.Memory or SideGameId.Pairs;

    private void ReportEntry() => BQAnalyReport.PutTileLevelEntry(IsReplay && HasFlatTiles ? 1 : 0);

    private void ReportWin(IReadOnlyList<Prize> prizes)
    {
        var isReplay = Game?.PlayMode is SideGameId.Tiles or SideGameId.Pairs ? PlayedOnFlag : 0;
        var playOnCount = Hub.NeedRollBack && HasFlatTiles ? 0 : PlayOnCount;
        BQAnalyReport.PutTileLevelPass(isReplay, (int)PlayTime, playOnCount, TileGameArchive.GetClickNum());
        BQAnalyReport.PutTileRewards(prizes, "TileGameSuccess", "TileLevel", $"Tile-{Hub.EventId}-{Level}");
    }

    private void ReportLoss(int tilesLeft)
    {
        var isReplay = Game?.PlayMode == SideGameId.Bowl ? 0 : PlayedOnFlag;
        BQAnalyReport.PutTileLevelLosePopup(isReplay, (int)PlayTime, Level, TileGameArchive.GetClickNum(), tilesLeft);
    }

    private void ReportGiveUp()
    {
        var choice = question == SlotFullPageMode.RepeatPlay && Game?.PlayMode != SideGameId.Pairs ? DeclinedRestart : ChoseGiveUp;
        var reportsPlayOn = question is SlotFullPageMode.Failed or SlotFullPageMode.BlockFailed or SlotFullPageMode.Jam3DFailed;
        BQAnalyReport.PutTileLevelChoose(choice, reportsPlayOn ? PlayedOnFlag : 0, price: 0, Level);
    }

    /// <summary>The name that reports use when the player pays coins to continue a lost level.</summary>
    private string CoinPurpose => question switch
    {
        SlotFullPageMode.Tile3DTimeup => "Tile_PlayOnTimes",
        SlotFullPageMode.RepeatPlay => "Tile_Replay",
        SlotFullPageMode.Failed when Hub.NeedRollBack => "Tile_Replay",
        _ => "Tile_PlayOn",
    };

    /// <param name="propId">The id of what the player paid with: coins, a heart, or a helper such as undo.</param>
    private void ReportPlayOn(int propId, int count)
    {
        var coins = propId == TileGamePropId.Quillet_Coin ? count : 0;
        var (choice, isReplay) = question switch
        {
            SlotFullPageMode.RepeatPlay => (ChoseRestart, coins > 0 ? 1 : 0),
            _ when coins == 0 => (ChosePlayOn, PaidWithProp),
            SlotFullPageMode.Tile3DTimeup => (ChoseMoreTime, 1),
            SlotFullPageMode.Failed when Game?.PlayMode == SideGameId.Pairs => (ChoseRestart, 2),
            SlotFullPageMode.Failed => (Hub.NeedRollBack ? ChoseRestart : ChosePlayOn, PlayedOnFlag),
            _ => (ChosePlayOn, 1),
        };
        BQAnalyReport.PutTileLevelChoose(choice, isReplay, coins, Level);
        if (coins > 0) BQAnalyReport.CoinConsumeNew(coins, CoinPurpose);
        else if (propId != TileGamePropId.TILE_HEART_ID) BQAnalyReport.PutTileHintConsume(propId);
    }
}
