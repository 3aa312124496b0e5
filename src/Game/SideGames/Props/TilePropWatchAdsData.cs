namespace Quillet.Game.SideGames;

/// <summary>Stores for which props the player has watched a video today. Each prop is available for a video once a day.</summary>
public sealed class TilePropWatchAdsData
{
    /// <summary>The last video for a prop. The property names are stored.</summary>
    /// <param name="getTimes">How often the player got the prop on that day: 0 or 1.</param>
    public sealed record TileGamePropData(int id, int getTimes, DateTime getDateTime);

    /// <summary>The stored object. Its property name is stored too.</summary>
    private sealed record WatchedVideos(List<TileGamePropData> tilePropDatas);

    private readonly ObjectPrefData<WatchedVideos> watchedVideos = new(PrefKeys.TileGameAdVideoGetProp, new([]));

    public int GetCurrentPropWatchTime(int propId) => FindVideoOfToday(propId)?.getTimes ?? 0;

    /// <summary>Returns null if the player hasn't watched a video for the prop today.</summary>
    public TileGamePropData? FindVideoOfToday(int propId) =>
        watchedVideos.Value.tilePropDatas.Find(data => data.id == propId && data.getDateTime.Date == Stage.Clock.Now.Date);

    public void SetNewWatchDateTimeAndGetTime(int propId) =>
        watchedVideos.Value = new([.. watchedVideos.Value.tilePropDatas.Where(data => data.id != propId), new(propId, 1, Stage.Clock.Now)]);
}
