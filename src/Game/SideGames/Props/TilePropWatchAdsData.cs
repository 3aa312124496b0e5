namespace Quillet.Game.SideGames;

/// <summary>Remembers for which helpers the player has watched a video today. The player can do this once a day for each helper.</summary>
public sealed class TilePropWatchAdsData
{
    /// <summary>When the player last watched a video for a helper. The names of the properties are part of the saved data.</summary>
    /// <param name="getTimes">How often the player got the helper on that day: 0 or 1.</param>
    public sealed record TileGamePropData(int id, int getTimes, DateTime getDateTime);

    /// <summary>All saved videos. The name of the property is part of the saved data.</summary>
    private sealed record WatchedVideos(List<TileGamePropData> tilePropDatas);

    private readonly ObjectPrefData<WatchedVideos> watchedVideos = new(PrefKeys.TileGameAdVideoGetProp, new([]));

    /// <summary>Returns how often the player has watched a video for this helper today: 0 or 1.</summary>
    public int GetCurrentPropWatchTime(int propId) => FindVideoOfToday(propId)?.getTimes ?? 0;

    /// <summary>Returns the video that the player has watched for this helper today, or null.</summary>
    private TileGamePropData? FindVideoOfToday(int propId) =>
        watchedVideos.Value.tilePropDatas.Find(data => data.id == propId && data.getDateTime.Date == Stage.Clock.Now.Date);

    /// <summary>Saves that the player has watched a video for this helper today.</summary>
    public void SetNewWatchDateTimeAndGetTime(int propId)
    {
        var otherVideos = watchedVideos.Value.tilePropDatas.Where(data => data.id != propId);
        watchedVideos.Value = new([.. otherVideos, new(propId, getTimes: 1, Stage.Clock.Now)]);
    }
}
