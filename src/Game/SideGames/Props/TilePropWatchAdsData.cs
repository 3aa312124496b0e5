namespace Quillet.Game.SideGames;

/// <summary>Stores for which helpers the player has watched a video today. Each helper is available for a video once a day.</summary>
public sealed class TilePropWatchAdsData
{
    /// <summary>The last video that the player watched to get a helper. The property names are stored.</summary>
    /// <param name="getTimes">How often the player got the helper on that day: 0 or 1.</param>
    public sealed record TileGamePropData(int id, int getTimes, DateTime getDateTime);

    /// <summary>The stored object. Its property name is stored too.</summary>
    private sealed record WatchedVideos(List<TileGamePropData> tilePropDatas);

    private readonly ObjectPrefData<WatchedVideos> watchedVideos = new(PrefKeys.TileGameAdVideoGetProp, new([]));

    /// <summary>Returns how many videos the player has watched for the helper today: 0 or 1.</summary>
    public int GetCurrentPropWatchTime(int propId) => FindVideoOfToday(propId)?.getTimes ?? 0;

    /// <summary>Returns null if the player hasn't watched a video for the helper today.</summary>
    private TileGamePropData? FindVideoOfToday(int propId) =>
        watchedVideos.Value.tilePropDatas.Find(data => data.id == propId && data.getDateTime.Date == Stage.Clock.Now.Date);

    /// <summary>Records that the player has watched a video for the helper today.</summary>
    public void SetNewWatchDateTimeAndGetTime(int propId)
    {
        var otherVideos = watchedVideos.Value.tilePropDatas.Where(data => data.id != propId);
        watchedVideos.Value = new([.. otherVideos, new(propId, getTimes: 1, Stage.Clock.Now)]);
    }
}
