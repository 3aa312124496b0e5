namespace Quillet.Game.SideGames;

/// <summary>Each prop can be had for a video once a day.</summary>
public sealed class TilePropWatchAdsData
{
    /// <summary>How often a prop was earned on that day: 0 or 1.</summary>
    public sealed record TileGamePropData(int id, int getTimes, DateTime getDateTime);

    private sealed record Stored(List<TileGamePropData> tilePropDatas);

    private readonly ObjectPrefData<Stored> stored = new(PrefKeys.TileGameAdVideoGetProp, new([]));

    public int GetCurrentPropWatchTime(int pPropId) => GetCurrentPropWatchDate(pPropId)?.getTimes ?? 0;

    /// <summary>None if it wasn't earned today.</summary>
    public TileGamePropData? GetCurrentPropWatchDate(int pPropId) =>
        stored.Value.tilePropDatas.Find(data => data.id == pPropId && data.getDateTime.Date == Stage.Clock.Now.Date);

    public void SetNewWatchDateTimeAndGetTime(int tilepropId) =>
        stored.Value = new([.. stored.Value.tilePropDatas.Where(data => data.id != tilepropId), new(tilepropId, 1, Stage.Clock.Now)]);
}
