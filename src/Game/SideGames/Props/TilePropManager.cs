namespace Quillet.Game.SideGames;

/// <summary>What the player has for the puzzle games, by the ids of <see cref="TileGamePropId"/>: props, hearts and coins.</summary>
public sealed class TilePropManager : Singleton<TilePropManager>
{
    /// <summary>How often each pack can be bought while one game is open.</summary>
    public const int MaxPackNum = 99;

    /// <summary>Which props a video has brought today.</summary>
    public TilePropWatchAdsData TileWatchData { get; } = new();

    public int GetPropCount(int PropId)
    {
        switch (PropId)
        {
            case TileGamePropId.Quillet_Coin: return Data.CurrencyData.CurrentBalance;
            case TileGamePropId.TILE_HEART_ID: return HeartManager.Instance.Count;
        }
        if (TileProp.Find(PropId) is { } prop) return prop.Count;
        KeelLog.Log.Error($"{PropId} is not tile prop");
        return 0;
    }

    public void AddProp(int propId, int count = 1) => AddProp($"{propId},{count};");
    /// <summary>"19002,1;10000,20;"</summary>
    public void AddProp(string rewards) => AddProp(TileRewardItemData.ParsePrizes(rewards));

    public void AddProp(IReadOnlyList<Prize> prizes)
    {
        Prize.Give(PropStatisticsData.RewardLocation.Tile, [.. prizes]);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
    }

    /// <summary>Answers false, and takes nothing, when there are too few.</summary>
    public bool UseProp(int InPropId, int InUseValue)
    {
        if (GetPropCount(InPropId) < InUseValue) return false;
        if (InUseValue <= 0) return true;
        if (InPropId == TileGamePropId.Quillet_Coin) Data.CurrencyData.DebitBalance(InUseValue);
        else if (InPropId == TileGamePropId.TILE_HEART_ID) HeartManager.Instance.Consume();
        else TileProp.Find(InPropId)!.Count -= InUseValue;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
        return true;
    }
}
